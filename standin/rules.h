#pragma once
#include <vector>

#include "core/Consts.h"
#include "data/buffs.h"
#include "data/values.h"
#include "standin/records.h"

namespace data {
struct Mission;
}

// Rules that many methods share: prices, rewards, buffs, timers, and the reasons for a refusal.
namespace standin {

using Consts::AllCurrencyType::Gem;
constexpr int hour = 3600, day = 24 * hour;  // in seconds
constexpr int offering = 52005;              // an item, burnt at sacrifices

// Codes of the error_code table.
enum Refusal {
    badRequest = 10000,
    notLoggedIn = 10001,
    notOpenYet = 10005,
    nickTaken = 10009,
    noCurrency = 10010,  // for gold; the codes for food to gems follow in order
    noStamina = 10017,
    noHonour = 10018,
    noItem = 10019,
    noBuilding = 10020,
    conditionMissing = 10021,
    queueFull = 10022,
    alreadyRaising = 10023,
    topLevel = 10024,
    wrongPlace = 10025,
    tooBusyToRaise = 10026,
    nothingRuns = 10028,
    nothingToTake = 10029,
    researchMissing = 10030,
    alreadyResearching = 10031,
    topResearch = 10032,
    atWork = 10033,
    tooMany = 10040,
    tooFewSoldiers = 10042,
    noWounded = 10043,
    nobodyIdle = 10044,
    noGeneral = 10050,
    generalMarches = 10051,
    tooFewPieces = 10053,
    generalStationed = 10055,
    lineupMissing = 10056,
    noEquipment = 10060,
    targetGone = 10070,
    targetShielded = 10071,
    noRoomForCastle = 10076,
    hasAlliance = 10080,
    noAlliance = 10081,
    unknownAlliance = 10082,
    noRight = 10084,
    targetHasAlliance = 10088,
    notDone = 10090,
    alreadyTaken = 10091,
    requirementMissing = 10093,
    soldOut = 10100,
    badGiftCode = 10103,
};

// Stamina comes back with time, up to the most that the lord holds. Stamina that is given beyond that stays. The lord's
// record is written only when some is spent or given. Returns the present amount.
long long restoreStamina(Call& call);
long long mostStamina(Player& player);

// Takes an amount of a currency (Consts::AllCurrencyType), or refuses.
void pay(Call& call, int currency, long long amount);
void refund(Call& call, int currency, long long amount);
void payAll(Call& call, const std::vector<data::Pair>& costs, data::BuffValue reduction = {});
// Takes the price of the n-th purchase.
void payByCount(Call& call, int costId, int count = 1);
// Takes what a shop asks for `count` of a good.
void payGood(Call& call, int costId, long long count = 1);
void takeItem(Call& call, int item, long long num);

// Hands a reward over: currencies, items, equipment, generals, soldiers.
void give(Call& call, const data::DropTriple& reward);
std::vector<data::DropTriple> giveDrops(Call& call, const std::vector<int>& drops);
Json asRecords(const std::vector<data::DropTriple>& rewards);  // {type, id, num} each

// Notes a reward in a list of claimed ones. Refuses one that is already listed.
void claimOnce(Json& claimed, long long reward);
bool isClaimed(const Json& claimed, long long reward);

// Adds `num` to the record of a list that has `value` in `field`. A missing record is made, and one with nothing left
// is removed.
void addCount(Json& list, const char* field, long long value, long long num);

void teach(Json& general, long long exp);  // up to the highest level

data::BuffValue buff(const Player& player, const char* name);
int levelOf(const Player& player, int kind);  // the highest building of that kind; 0 without one
Json& buildingAt(Call& call, long long place);

// The price in gems for the seconds that a timer still runs.
long long gemsFor(std::int64_t seconds);
// Uses up the items of a request ("itemList") and returns the seconds that they take off a timer. Each item serves one
// kind of job (Consts::UseItemType), but for the common ones.
std::int64_t useSpeedUps(Call& call, int job = Consts::UseItemType::Build);

// A task's `status`. Once the reward of a main task is taken, the next one begins; the last one stays.
namespace taskStatus {
enum { started, complete, finished, allFinished };
}
// The deeds that daily tasks ask for, by their mission_type. Only the targets of a new account ask for the last two.
namespace deed {
enum { train = 2, beatMonsters, gather, heal, makeTraps, helpAllies, collect, donate, buyInStore, advance };
}
// Counts a deed towards the daily tasks that ask for it, and towards a main task by its mission_target2.
void countDeed(Call& call, int deed, long long num = 1);
// The number of soldiers that a main task wants to be trained. 0 for the other tasks, which are done or not.
int soldiersWanted(const data::Mission& task);

// Ends upgrades, buffs and tasks whose time has come. Returns the blocks that changed.
std::vector<std::string> settle(Player& player, std::int64_t now);
void settle(Call& call);

// Writes into each army's record what the client shows of it: its leader, its load and the power of its units.
void tallyArmies(Json& armies, Json& units);

}  // namespace standin
