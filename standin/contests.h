#pragma once
#include "standin/land.h"
#include "standin/server.h"

// The contests that run by the clock. The four missions of the alliances run together, alike for all on a server, and
// members share their points. The other contests begin when an account first looks at them.
namespace standin {

enum Mission { donations = 1, jadeHunt, invasion, strongholds };
bool missionsRun(const Player& player, std::int64_t now);

const Landmark* siteAt(long long x, long long y);  // a place of jade or a stronghold, whether the missions run or not
// Whether that jade or stronghold is on the map for this player now.
bool isContested(const Player& player, const Landmark& site, std::int64_t now);
void fetchJade(Call& call, const Json& march);  // called when the march arrives at the jade
// Ends an army's time in a stronghold: it has scored until then, and carries nothing. False for an army that stands
// elsewhere.
bool leaveStronghold(Call& call, Json& march);
// Sends the report of what an army has found in a stronghold, once it is on its way home.
void reportStronghold(Call& call, Json& march);

// Returns the arrows of an archery turn that was paid and never shot. The device remembers such a turn only until the
// game is closed.
void returnArrows(Player& player);

// The wave of rebels that is on its way, as the map shows it; null without any.
Json rebelMarch(Player& player, std::int64_t now);

void settleAllianceMissions(Call& call);
void settleArchery(Call& call);
void settleMatch(Call& call);

// Gives points in the time-limited match for an action of the lord, by its name in Time_Limit_Match_Type.
void scoreInMatch(Player& player, std::string_view action, double times);

// A number from 0 to below `sides`. An account's throws repeat from run to run.
int throwDie(Player& player, int sides);

// The made-up lords against whom the player competes.
inline constexpr const char* rivals[] = {"韩破虏", "楚长歌", "赵无忌", "燕归鸿", "秦牧野", "魏子房",
                                         "齐云起", "吴听雨", "宋怀瑾", "越千里", "鲁伯约", "郑望舒"};

}  // namespace standin
