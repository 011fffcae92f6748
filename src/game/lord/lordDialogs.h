#pragma once
#include <functional>

// Windows that the lord's page opens. `changed` runs after a change.
namespace MasterCHeadView {  // changes the portrait, for gems
void createLayer(std::function<void()> changed);
}
namespace MasterCNameView {  // changes the name; the first change is free
void createLayer(std::function<void()> changed);
}
namespace VIPActiveExpUp {  // offers items that give VIP points
void showAdvancePop(std::function<void()> changed = {});
}
namespace MasterInfoView {                 // shows all figures of a lord
void createLayer(long long playerId = 0);  // 0: the player's own
}
