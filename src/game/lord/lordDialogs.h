#pragma once
#include <functional>

// What the lord's page opens to change him or to tell more of him. `changed` runs after a change.
namespace MasterCHeadView {  // another portrait, for gems
void createLayer(std::function<void()> changed);
}
namespace MasterCNameView {  // another name: the first is free
void createLayer(std::function<void()> changed);
}
namespace VIPActiveExpUp {  // items that bring VIP points
void showAdvancePop(std::function<void()> changed = {});
}
namespace MasterInfoView {                 // everything that the server counts about a lord
void createLayer(long long playerId = 0);  // 0: the player himself
}
