#pragma once
#include "standin/land.h"
#include "standin/server.h"

// The contests that run by the clock. They take turns within minutes. The alliances' missions run alike for all on a
// server, and members share their points; the others begin when an account first looks.
namespace standin {

enum Mission { noMission, donations, jadeHunt, invasion, strongholds };
Mission runningMission(const Player& player, std::int64_t now);

const Landmark* siteAt(long long x, long long y);  // of jade or a stronghold, whether its mission runs or not
// Whether that jade or stronghold is on the map for this player now.
bool isContested(const Player& player, const Landmark& site, std::int64_t now);
void fetchJade(Call& call, const Json& march);  // it has arrived
// An army's time in a stronghold is over: it has scored until then, and carries nothing. False for one that stands
// elsewhere.
bool leaveStronghold(Call& call, Json& march);
void reportStronghold(Call& call, Json& march);  // what it has found there, once it is on its way home

// Those of an archery turn that was paid and never shot: a device knows of it only until the game is closed.
void returnArrows(Player& player);

// The wave that is on its way, as the map shows it; null for none.
Json rebelMarch(Player& player, std::int64_t now);

void settleAllianceMissions(Call& call);
void settleArchery(Call& call);
void settleMatch(Call& call);

// What a lord does is worth points in the time-limited match: an action by its name in Time_Limit_Match_Type.
void scoreInMatch(Player& player, std::string_view action, double times);

// A number below `sides`; an account's throws repeat from run to run.
int throwDie(Player& player, int sides);

// Who the player competes with.
inline constexpr const char* rivals[] = {"韩破虏", "楚长歌", "赵无忌", "燕归鸿", "秦牧野", "魏子房",
                                         "齐云起", "吴听雨", "宋怀瑾", "越千里", "鲁伯约", "郑望舒"};

}  // namespace standin
