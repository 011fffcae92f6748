#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "core/vhHttpEx.h"
#include "state/BattleHallData.h"

// Requests about rallies, and functions that the windows with rallies share.
using Rally = std::vector<RallyEntry>;  // the leader's army comes first

namespace Arrived {
enum { onTheWay, waits, hasLeft };
}
inline bool isElement(const RallyTarget& target) { return target.type == "attackBoss" || target.type == "attackTown"; }

inline std::string tileText(int x, int y) { return "x:" + std::to_string(x) + " y:" + std::to_string(y); }

// Callbacks for the rows of a list of rallies and for the details of one.
struct RallyActions {
    std::function<void(const Rally&)> showInfo, inviteInfo;
    std::function<void(int x, int y)> gotoPos;  // shows a tile of the world map
    // Sends an army to join. `time` is the number of seconds until the rally sets off.
    std::function<void(long long time, const Rally&, long long armyId, bool isUseMove)> enterCallback;
    // The first dissolves the player's rally. The second calls the player's army home from a rally.
    std::function<void(long long queueId)> cancelGather, callbackStayQueue;
    std::function<void()> updateList, closeWin;
};

// Each of these waits for the answer. Requests that change the player's part return the new list; they aren't ok when
// nothing was changed.
namespace BattleHallMode {

Reply warArmyInfo();
Reply cancelGather(long long queueId);
Reply callbackStayQueue(long long queueId);
Reply gotoGather(const RallyEntry& leader, long long armyId, bool useMove);
Reply kickGather(long long targetPlayerId, long long parentQueueId);
Reply sendGatherMail(const std::vector<long long>& playerIds, long long queueId);
// Seconds that the army needs to the rally point, or nothing.
std::optional<long long> getGotoTime(const RallyEntry& leader, long long armyId);

}  // namespace BattleHallMode

// Called when the player taps "join": warns a player who would lose a shield, then lets the player choose an army.
void chooseArmyForRally(const Rally& rally, const RallyActions& actions);

// Joins a rally. An army that would come too late can march faster for stamina, and for gems when stamina is short.
// `joined` gets the new list.
void joinRally(long long time, const Rally& rally, long long armyId, bool isUseMove, Answered joined);
