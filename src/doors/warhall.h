#pragma once
#include <functional>
#include <optional>

// The war hall: the rallies of the alliance and the log of its battles.
//
// - `BattleHallData` (src/state/) holds the list of rallies and marches. rallies.h sends the orders about them.
// - The battle log shows its battles with the rows of mail reports (src/game/mail/reportRows.h).

// The alliance's rallies.
namespace BattleHallView {
void open();
}

using GotoPos = std::function<void(int x, int y)>;  // shows that tile of the world map

// The log of the alliance's battles.
namespace BattleRecordView {
enum Kind { stronghold = 9, invasion };
// Fetches the log first; without a kind it lists all battles.
void open(std::optional<Kind> kind = {}, GotoPos gotoPos = {});
}  // namespace BattleRecordView

// The details of one battle of the war hall's log, also of a battle that was shared in the chat.
namespace BattleRecordInfoView {
void open(long long battleLogId, GotoPos gotoPos = {});
}

// Asks how long a rally shall wait for its members. `waitType` is 1 for the shortest time, up to 4 for the longest.
namespace BattleCollectTimeView {
void open(std::function<void(int waitType)> chosen);
}

namespace rallyList {
void open();  // only the rallies; fetches the list first, and opens nothing without one
}
