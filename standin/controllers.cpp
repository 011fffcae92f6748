// The two lists that every feature adds to, one name a line.
#include "standin/controllers.h"

#include "standin/activities.h"
#include "standin/alliances.h"
#include "standin/bonuses.h"
#include "standin/contests.h"
#include "standin/encounters.h"
#include "standin/marches.h"
#include "standin/morning.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "standin/siege/schedule.h"
#include "standin/throne.h"

namespace standin {

// Each of these is defined next to its feature and declared here rather than in a header. A new
// feature needs a line here and a call in `addControllers`; with the declaration alone its methods
// would never be registered.
void addActivity(Methods&);
void addActivityFair(Methods&);
void addActivityLadders(Methods&);
void addArmy(Methods&);
void addAward(Methods&);
void addBattleLog(Methods&);
void addBuild(Methods&);
void addChat(Methods&);
void addCommon(Methods&);
void addContestArchery(Methods&);
void addContestMatch(Methods&);
void addContestMissions(Methods&);
void addData(Methods&);
void addGeneral(Methods&);
void addGods(Methods&);
void addGuild(Methods&);
void addGuildMembers(Methods&);
void addGuildScience(Methods&);
void addGuildTerritory(Methods&);
void addItems(Methods&);
void addKing(Methods&);
void addLookouts(Methods&);
void addLottery(Methods&);
void addMail(Methods&);
void addMailTalks(Methods&);
void addMap(Methods&);
void addMarket(Methods&);
void addMaster(Methods&);
void addMill(Methods&);
void addMission(Methods&);
void addObservatory(Methods&);
void addOrders(Methods&);
void addPk(Methods&);
void addPlayer(Methods&);
void addPlayerHelp(Methods&);
void addPub(Methods&);
void addRankings(Methods&);
void addRallies(Methods&);
void addScience(Methods&);
void addSiege(Methods&);
void addSmithy(Methods&);
void addSoldier(Methods&);
void addSpeedUps(Methods&);
void addStudy(Methods&);
void addTrap(Methods&);
void addTutorial(Methods&);
void addWall(Methods&);

void settleArena(Call&);

// Each call enters its handlers under names such as "common/combo". The names must be in lower
// case, because batched requests lower the url before they look it up. The order of the calls
// doesn't matter as long as no two features use the same name; otherwise the later one would
// replace the earlier.
void addControllers(Methods& methods) {
    addActivity(methods);
    addActivityFair(methods);
    addActivityLadders(methods);
    addArmy(methods);
    addAward(methods);
    addBattleLog(methods);
    addBuild(methods);
    addChat(methods);
    addCommon(methods);
    addContestArchery(methods);
    addContestMatch(methods);
    addContestMissions(methods);
    addData(methods);
    addGeneral(methods);
    addGods(methods);
    addGuild(methods);
    addGuildMembers(methods);
    addGuildScience(methods);
    addGuildTerritory(methods);
    addItems(methods);
    addKing(methods);
    addLookouts(methods);
    addLottery(methods);
    addMail(methods);
    addMailTalks(methods);
    addMap(methods);
    addMarket(methods);
    addMaster(methods);
    addMill(methods);
    addMission(methods);
    addObservatory(methods);
    addOrders(methods);
    addPk(methods);
    addPlayer(methods);
    addPlayerHelp(methods);
    addPub(methods);
    addRankings(methods);
    addRallies(methods);
    addScience(methods);
    addSiege(methods);
    addSmithy(methods);
    addSoldier(methods);
    addSpeedUps(methods);
    addStudy(methods);
    addTrap(methods);
    addTutorial(methods);
    addWall(methods);
}

void passTime(Call& call) {
    // These run in the order in which things happen.
    settleArchery(call);  // ends a round of archery before the next one replaces it
    renewDay(call);
    // Comes early so that the steps below count with the buffs that hold now, without those of a
    // VIP that has run out. A technology, post or treasure that changes further down reaches the
    // buffs at the next pass, or where `settleLentBuffs` is called.
    settleBonuses(call);
    raiseArmies(call);
    settleAlliance(call);
    settleResearch(call);
    settleHelp(call);
    settleRallies(call);
    settleMarches(call);
    settleRiders(call);
    settleKingWar(call);
    settleTerritory(call);
    settleVisitors(call);
    settleConversations(call);
    settleActivities(call);
    // Follows the marches, as an army fetches its jade when it arrives.
    settleAllianceMissions(call);
    // Points that the steps above give through `scoreInMatch` are in by now.
    settleMatch(call);
    settleArena(call);
    // The namespace is needed: a plain `passTime(call)` would call this very function again
    // without end.
    siege::passTime(call);
    cryOut(call);
}

}  // namespace standin
