#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "core/vhHttpEx.h"
#include "state/BattleHallData.h"

// The alliance's rallies: what can be asked of the server and what the windows that list them share.
using Rally = std::vector<RallyEntry>;  // the leader's army first

namespace Arrived {
enum { onTheWay, waits, hasLeft };
}
inline bool isElement(const RallyTarget& target) { return target.type == "attackBoss" || target.type == "attackTown"; }

inline std::string tileText(int x, int y) { return "x:" + std::to_string(x) + " y:" + std::to_string(y); }

// What a list of rallies does for its rows and for the window with a rally's details.
struct RallyActions {
    std::function<void(const Rally&)> showInfo, inviteInfo;
    std::function<void(int x, int y)> gotoPos;  // on the world map
    // An army sets out to join; `time` is left until the rally sets off.
    std::function<void(long long time, const Rally&, long long armyId, bool isUseMove)> enterCallback;
    std::function<void(long long queueId)> cancelGather, callbackStayQueue;  // dissolve it; take the own army home
    std::function<void()> updateList, closeWin;
};

// Each waits. What changes the player's own part answers with the fresh list, and not ok where nothing was changed.
namespace BattleHallMode {

Reply warArmyInfo();
Reply cancelGather(long long queueId);
Reply callbackStayQueue(long long queueId);
Reply gotoGather(const RallyEntry& leader, long long armyId, bool useMove);
Reply kickGather(long long targetPlayerId, long long parentQueueId);
Reply sendGatherMail(const std::vector<long long>& playerIds, long long queueId);
// Seconds that the army takes to the rally point, or nothing.
std::optional<long long> getGotoTime(const RallyEntry& leader, long long armyId);

}  // namespace BattleHallMode

// The player taps "join": warns him who would lose his shield, and lets him choose an army.
void chooseArmyForRally(const Rally& rally, const RallyActions& actions);

// Joins. An army that would come too late may march faster for stamina, and gems where that is short; `joined` gets the
// fresh list.
void joinRally(long long time, const Rally& rally, long long armyId, bool isUseMove, Answered joined);
