#pragma once
#include <functional>
#include <optional>

// The alliance's rallies.
namespace BattleHallView {
void open();
}

using GotoPos = std::function<void(int x, int y)>;  // shows that tile of the world map

// The battles that the alliance has fought.
namespace BattleRecordView {
enum Kind { stronghold = 9, invasion };
void open(std::optional<Kind> kind = {}, GotoPos gotoPos = {});  // asks for them first; without a kind for all
}  // namespace BattleRecordView

// One battle of the war hall's log in full; also one that was shared in the chat.
namespace BattleRecordInfoView {
void open(long long battleLogId, GotoPos gotoPos = {});
}

// Asks how long a rally shall wait for its members: 1 to 4, the shortest to the longest.
namespace BattleCollectTimeView {
void open(std::function<void(int waitType)> chosen);
}

namespace rallyList {
void open();  // the rallies alone; fetches the list first, and without one nothing opens
}
