/*
 * Moves the player's armies through the stages of their marches. A march is a JSON record in the
 * player's hidden data; sendOut creates it, and the stage tables say what its type becomes when
 * its time is up or when it is called home. settleMarches must run for time to have an effect: it
 * passes each due event to arrive, which fights, gathers or scouts and then starts the next stage
 * or the way home. Events count from the time at which they were due, so a late call catches up on
 * several at once. resultOf answers from the booked battles or, while a fight is still shown, from
 * a trial run on a copy.
 */
#include "standin/marches.h"

#include <cmath>
#include <limits>

#include "data/settings.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/contests.h"
#include "standin/encounters.h"
#include "standin/lords.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "standin/throne.h"

namespace standin {
namespace {

// The two zeros differ in meaning: home is a type that ends the chain of stages, never is a
// duration without an end.
constexpr int secondsPerTile = 12, shortest = 5, home = 0, never = 0;

// The type that a march turns into at its end, and the type of its way back when it is called home.
struct Stage {
    int type, next, back;
};
// A gathering army goes from 101 to 102 to 103 and is then home; called back during 101, it goes
// straight to 103. Where next equals back, the army heads home after the event. Where next is the
// type itself, as for 402, it stays until it is sent home. A type may stand in only one of the
// three tables, since stageOf takes the first match.
constexpr Stage stages[] = {
    {1, home, home},   {101, 102, 103},   {102, 103, 103},   {103, home, home}, {201, 203, 203},   {203, home, home},
    {301, 303, 303},   {303, home, home}, {401, 402, 403},   {402, 402, 403},   {403, home, home}, {601, 602, 602},
    {602, home, home}, {701, 705, 704},   {704, home, home}, {705, 705, 704},   {501, 501, 1},     {503, 504, 507},
    {504, 504, 507},   {507, home, home}, {506, home, home}, {603, 604, 604},   {604, home, home},
};
// Marches to the alliance's buildings. How long the work there lasts is decided in guild_territory.cpp.
constexpr Stage territoryStages[] = {
    {702, 705, 704}, {703, 705, 704},   {706, 708, 707}, {707, home, home}, {708, 707, 707},
    {709, 711, 710}, {710, home, home}, {711, 710, 710}, {712, 714, 713},   {713, home, home},
    {714, 713, 713}, {715, 713, 713},   {729, 730, 730}, {730, home, home},
};

// Rallies that have set off, and marches to the towns of the war for the throne.
constexpr Stage warStages[] = {{502, 506, 506},   {505, 505, 506}, {720, 721, 722}, {721, 721, 722},
                               {722, home, home}, {725, 726, 722}, {726, 726, 722}};

// Null for a type in none of the tables; such a march is never due and can't be turned back.
const Stage* stageOf(const Json& march) {
    for (const std::span<const Stage> table :
         {std::span<const Stage>(stages), std::span<const Stage>(territoryStages), std::span<const Stage>(warStages)})
        if (const auto stage = std::ranges::find(table, numberIn(march, "type"), &Stage::type); stage != table.end())
            return &*stage;
    return nullptr;
}

// arrive sets the start to the target for an army that stays, which is what this recognises.
bool stands(const Json& march) { return march["from_x"] == march["to_x"] && march["from_y"] == march["to_y"]; }

// Takes the type as an argument because goHome asks before the record has its new type.
std::int64_t travel(const Player& player, const Json& march, int type) {
    constexpr int toMonsters = 201, fromMonsters = 203;
    return secondsFor(player, march, type == toMonsters || type == fromMonsters || goesForBeast(march));
}

// A stage that never ends gets the end time 0, which dueTime reads as the far future.
void begin(Json& march, int type, std::int64_t now, std::int64_t lasts) {
    march["type"] = type;
    march["create_time"] = now;
    march["end_time"] = lasts == never ? 0 : now + lasts;
    march["accelerate_info"] = {{"second", lasts}};
    march["rowversion"] = numberIn(march, "rowversion") + 1;
}

// The count is stored and only grows, so a player's later march doesn't take the id of an earlier
// one. Player 12 gets 12005 for the fifth march.
long long nextId(Player& player) {
    const long long number = numberIn(player.hidden, "lastMarch") + 1;
    player.hidden["lastMarch"] = number;
    return player.id * 1000 + number;
}

// The generals of an army, each with the type of soldiers that they lead.
Json troopsOf(Player& player, long long army) {
    // Units whose soldier isn't in the table are left out.
    Json troops = Json::object();
    for (const Json& unit : player["PlayerArmyUnit"]) {
        const data::Soldier* soldier = g_data->soldier.find(static_cast<int>(numberIn(unit, "soldier_id")));
        if (soldier && numberIn(unit, "army_id") == army)
            troops[std::to_string(numberIn(unit, "general_id"))] = soldier->soldier_type;
    }
    return troops;
}

// The way home is a march of its own.
void goHome(Player& player, Json& march, int type, std::int64_t now, std::int64_t lasts = never) {
    const Json& lord = player["Player"];
    // The new id parts the way home from the march out, whose battle stays booked under the old
    // id. Whoever needs the old id or target must use them before this call.
    march["id"] = nextId(player);
    march["parent_queue_id"] = 0;
    // The start must be taken over from the target before the castle becomes the target.
    for (const char* end : {"x", "y", "map_id"}) march["from_" + std::string(end)] = march["to_" + std::string(end)];
    march["to_x"] = lord["x"];
    march["to_y"] = lord["y"];
    march["to_map_id"] = player.id;
    begin(march, type, now, lasts == never ? travel(player, march, type) : lasts);
}

enum Errands { hunts = 201, storms = 301, scouts = 601, fetches = 603 };

bool harvests(const Stage& stage) { return stage.type == gathersInField || stage.type == gathersInMine; }

void tell(Call& call, const char* news) { call.world.push(call.player.id, {{"type", "queue"}, {"msg", news}}); }

bool goesForTown(const Json& march) {
    return numberIn(march, "type") == goesToTown || numberIn(march, "type") == ralliesToTown;
}
// A march to a town is a fight only as long as the player's side doesn't hold that town; otherwise
// the army just moves in, without the delay of a fight.
bool fights(const Player& player, const Json& march) {
    const long long type = numberIn(march, "type");
    if (goesForTown(march)) return !holdsTown(player, numberIn(march, "to_map_id"));
    return type == hunts || type == storms || type == ralliesOut;
}

// The time of a march's next event. A fight changes things only after it has been shown.
std::int64_t dueTime(const Player& player, const Json& march) {
    // A fight that begins at 1000 is due at 1006.
    const long long end = numberIn(march, "end_time");
    return end == 0 ? std::numeric_limits<std::int64_t>::max() : end + (fights(player, march) ? fightLasts : 0);
}

// Tells everybody on the march why they come home without a fight.
void tellOfLostTarget(Call& call, const Json& march) {
    const auto tellRider = [&](Call& theirs) {
        const std::string place =
            "（X:" + std::to_string(numberIn(march, "to_x")) + " Y:" + std::to_string(numberIn(march, "to_y")) + "）";
        const std::string text = "目标" + place + "已不在，或已受庇护，我军不战而返。";
        proclaim(theirs, text);
        sendNote(theirs, text);
    };
    tellRider(call);
    // The others on a rally have marches of their own that name this one as their parent, so this
    // must run before goHome changes the id.
    for (auto& [uuid, rider] : call.world.players)
        if (findBy(marchesOf(rider), "parent_queue_id", numberIn(march, "id"))) atAccount(call, rider, tellRider);
}

// Handles the end of a march's present stage.
void arrive(Call& call, Json& march, const Stage& stage) {
    Player& player = call.player;
    // The time of the event, not of the request. If an arrival at 1000 is settled at 1100 and the
    // way home takes 60 seconds, the army is home at 1060 and is settled in the same pass.
    const std::int64_t now = numberIn(march, "end_time");
    tell(call, "arriveDest");
    if (harvests(stage) && !leaveStronghold(call, march)) packUp(player, march, now);
    if (stage.type == scouts) scout(call, march);
    if (stage.type == fetches) fetchJade(call, march);
    if (stage.type == goesToHelp) tellOfAid(call, march);
    const bool toTown = goesForTown(march);
    // Asked anew at each use, because stormTown can change who holds the town.
    const auto keepsTown = [&] { return kingWarRuns(player, now) && holdsTown(player, numberIn(march, "to_map_id")); };
    if (stage.type == hunts || stage.type == storms || stage.type == ralliesOut || toTown) {
        const bool onMonsters = stage.type == hunts || (stage.type == ralliesOut && goesForBeast(march));
        const std::optional<bool> outcome = toTown       ? stormTown(call, march)
                                            : onMonsters ? hunt(call, march)
                                                         : storm(call, march);
        // Booked under the id of the march out, for which the map asks, and therefore before
        // goHome replaces it.
        player.hidden["battles"][std::to_string(numberIn(march, "id"))] = !outcome ? noBattle : *outcome ? won : lost;
        if (outcome) tell(call, *outcome ? "battleWin" : "battleLose");
        // No outcome at a town that the player's side holds means that the army has joined it, so
        // there is no lost target to report.
        if (!outcome && !(toTown && keepsTown())) tellOfLostTarget(call, march);
    }
    // A way_home of 0 leaves the duration to travel().
    if (stage.next == stage.back || (toTown && !keepsTown()))
        return goHome(player, march, stage.back, now, numberIn(march, "way_home"));
    for (const char* end : {"x", "y", "map_id"}) march["from_" + std::string(end)] = march["to_" + std::string(end)];
    // Gathering in a field ends after the time that unpack returns. The other stays have no end of
    // their own.
    begin(march, stage.next, now, stage.next == gathersInField ? unpack(player, march, now) : never);
}

BattleResult bookedResult(const Player& player, long long march) {
    const Json battles = player.hidden.value("battles", Json::object());
    return static_cast<BattleResult>(battles.value(std::to_string(march), static_cast<int>(unknown)));
}

// The result of a fight that is still being shown. It is fought out on a copy of the world.
BattleResult foreseenResult(const World& world, const Player& player, long long march, std::int64_t now) {
    // The copy takes the losses, loot and messages of the trial, so the real world changes only
    // when the fight is settled. The clock is set ahead by fightLasts because the fight isn't due
    // before then.
    World ahead;
    ahead.players = world.players;
    ahead.shared = world.shared;
    const Json noFields = Json::object();
    Call call{ahead, *ahead.findPlayer(player.id), noFields, now + fightLasts};
    settleMarches(call);
    return bookedResult(call.player, march);
}

}  // namespace

// Creates the list where it is missing, so even a lookup can write to the hidden data. References
// to marches in it become invalid when one is added or erased.
Json& marchesOf(Player& player) {
    Json& marches = player.hidden["marches"];
    if (!marches.is_array()) marches = Json::array();
    return marches;
}

bool goesForBeast(const Json& march) {
    const auto foe = march.find("foe");
    return foe != march.end() && foe->value("type", "") == "attackBoss";
}

std::int64_t secondsFor(const Player& player, const Json& way, bool hunting) {
    const long long fromX = numberIn(way, "from_x"), fromY = numberIn(way, "from_y"), toX = numberIn(way, "to_x"),
                    toY = numberIn(way, "to_y");
    // Without buffs, a target 3 tiles away in x and 4 in y takes 5 * 12 = 60 seconds. The
    // reductions that follow each apply to what the previous one left.
    double seconds = buff(player, "march_speed").shortened(std::hypot(toX - fromX, toY - fromY) * secondsPerTile);
    // One end on the alliance's land is enough for the shorter time.
    if (isTerritory(player, fromX, fromY) || isTerritory(player, toX, toY))
        seconds = buff(player, "guild_march_speed").shortened(onOwnLand.shortened(seconds));
    if (hunting) seconds = buff(player, "move_to_npc_speed").shortened(seconds);
    constexpr double toStronghold = 45;  // at most: strongholds are few and far away
    // The cap comes after the buffs, so they still count where they bring the time below 45
    // seconds.
    if (const Landmark* site = siteAt(toX, toY); site && site->element == data::kStrongholdElement)
        seconds = std::min(seconds, toStronghold);
    return std::max(shortest, static_cast<int>(seconds));
}

void dropShield(Call& call) { call.change("Player").update({{"avoid_battle", 0}, {"avoid_battle_time", 0}}); }

Json& sendOut(Player& player, long long army, int type, int x, int y, long long element, std::int64_t now) {
    const Json& lord = player["Player"];
    // Marks the army as away until settleMarches sets it back to 0.
    if (Json* record = findBy(player["PlayerArmy"], "id", army)) (*record)["status"] = 1;
    Json& marches = marchesOf(player);
    marches.push_back({{"id", nextId(player)},
                       {"player_id", player.id},
                       {"guild_id", player.blocks.contains("Guild") ? numberIn(player["Guild"], "id") : 0},
                       {"army_id", army},
                       {"parent_queue_id", 0},
                       {"from_x", lord["x"]},
                       {"from_y", lord["y"]},
                       {"from_map_id", player.id},
                       {"to_x", x},
                       {"to_y", y},
                       {"to_map_id", element},
                       {"army_type", troopsOf(player, army)},
                       {"target_info", {{"speed", plainHarvest}}}});
    // The record must hold both ends before travel() can measure the way. The reference returned
    // is valid only until the list of marches changes.
    begin(marches.back(), type, now, travel(player, marches.back(), type));
    return marches.back();
}

int staminaToForce(Call& call, int x, int y) {
    constexpr int usual = 5;
    const Json& lord = call.player["Player"];
    const Json way = {{"from_x", lord["x"]}, {"from_y", lord["y"]}, {"to_x", x}, {"to_y", y}};
    const std::int64_t there = call.now + secondsFor(call.player, way, false);
    // True for a rally that still gathers on that tile but sets off before the army would arrive
    // at its normal speed.
    const auto leavesBefore = [&](const Json* rally) {
        const Json& leader = (*rally)[0];
        return isGathering(*rally) && leader["from_x"] == x && leader["from_y"] == y &&
               numberIn(leader, "end_time") < there;
    };
    if (std::ranges::none_of(ralliesFor(call), leavesBefore)) return usual;
    // An army that would be late for a rally may arrive in time, at a price for the whole way.
    const double tiles = std::hypot(numberIn(lord, "x") - x, numberIn(lord, "y") - y);
    // The usual price of joining is subtracted because payForMarch adds the price of the march
    // itself.
    return data::finishMarchStamina(tiles, false) - data::marchStamina(Consts::FightCostPowerType::CostNpcTeamAid);
}

// The march must already have been sent out, since forcing it shortens its end time.
void payForMarch(Call& call, Json& march, int costKey) {
    constexpr int gemsPerPoint = 40;  // price of a point of stamina that a forced march lacks
    const bool forced = call.number("useMove") != 0;
    const int more = forced ? staminaToForce(call, march["to_x"], march["to_y"]) : 0;
    const long long cost = data::marchStamina(costKey) + more;
    // Stamina pays as much as it can and gems the rest: a cost of 15 with 10 points left takes 10
    // points and 5 * 40 = 200 gems. A march that isn't forced costs stamina alone.
    const long long points = forced ? std::min(cost, restoreStamina(call)) : cost;
    pay(call, Consts::AllCurrencyType::Move, points);
    pay(call, Consts::AllCurrencyType::Gem, (cost - points) * gemsPerPoint);
    if (!forced) return;
    // Halves the time that is left; an odd second is dropped, so 61 become 30.
    const long long seconds = (numberIn(march, "end_time") - call.now) / 2;
    march.update({{"end_time", call.now + seconds}, {"accelerate_info", {{"second", seconds}}}});
}

bool turnBack(Player& player, Json& march, std::int64_t now) {
    const Stage* stage = stageOf(march);
    if (!stage || stage->back == home) return false;
    // Between its arrival and the end of the fight shown, an army can't be called away.
    const bool isFighting = fights(player, march) && numberIn(march, "end_time") <= now;
    if (isFighting) return false;
    if (stands(march)) {
        // The harvest is packed up while the record still names the field; goHome overwrites it.
        if (harvests(*stage)) packUp(player, march, now);
        goHome(player, march, stage->back, now);
        return true;
    }
    // The way back takes as long as the army has been on its way.
    const std::int64_t gone = std::max<std::int64_t>(shortest, now - numberIn(march, "create_time"));
    // An army that has marched 30 of 100 seconds, from x 10 towards x 60, turns at x 25 and is
    // back in 30 seconds. The share is computed first, because the loop overwrites the target that
    // travel() measures.
    const double share =
        std::min(1.0, static_cast<double>(gone) / static_cast<double>(travel(player, march, stage->type)));
    for (const char* axis : {"x", "y"}) {
        const double from = static_cast<double>(numberIn(march, ("from_" + std::string(axis)).c_str()));
        const double to = static_cast<double>(numberIn(march, ("to_" + std::string(axis)).c_str()));
        march["to_" + std::string(axis)] = std::llround(from + (to - from) * share);
    }
    // The turning point is open ground, with no element that the way home could start from.
    march["to_map_id"] = 0;
    goHome(player, march, stage->back, now, gone);
    return true;
}

// Covers the armies of all players. Those that fight or are already on their way home are left
// alone by turnBack.
void turnBackFrom(Call& call, const Json& building) {
    for (auto& [uuid, player] : call.world.players)
        for (Json& march : marchesOf(player))
            if (march["to_map_id"] == building["id"]) turnBack(player, march, call.now);
}

void settleMarches(Call& call) {
    Json& marches = marchesOf(call.player);
    // From the back, since armies that are home are erased from the list.
    for (std::size_t i = marches.size(); i-- > 0;) {
        Json& march = marches[i];
        // Looks at the record anew each time, because arrive changes its type and end time. The
        // loop stops at a stage that isn't due yet or whose next step is home.
        const auto due = [&] { return stageOf(march) && dueTime(call.player, march) <= call.now; };
        while (due() && stageOf(march)->next != home) arrive(call, march, *stageOf(march));
        reportHarvest(call, march);
        reportStronghold(call, march);
        if (!due()) continue;
        // Here the way home itself is over. unload needs the record, so it is erased only
        // afterwards.
        if (Json* army = findBy(call.change("PlayerArmy"), "id", numberIn(march, "army_id"))) (*army)["status"] = 0;
        unload(call, march);
        marches.erase(i);
        tell(call, "backHome");
    }
}

void settleMarches(Player& player, std::int64_t now) {
    // An empty world, so that messages reach nobody and no other account takes part.
    World nobodyListens;
    const Json noFields = Json::object();
    Call call{nobodyListens, player, noFields, now};
    settleMarches(call);
}

BattleResult resultOf(const World& world, Player& player, long long march, std::int64_t now) {
    // The marches of other lords are recognised by their ids and need no record: the outcome was
    // fixed when the errand was computed.
    if (const auto errand = errandOfMarch(march)) {
        if (now < errand->there) return notHandled;
        return !errand->fights ? noBattle : errand->won ? BattleResult::won : lost;
    }
    const Json* own = findBy(marchesOf(player), "id", march);
    // A march that is no longer listed has ended or got a new id for the way home, so the booked
    // result counts, or unknown if there is none.
    if (!own) return bookedResult(player, march);
    if (numberIn(*own, "end_time") > now) return notHandled;
    // The fight is already shown but not yet settled, so its outcome has to be worked out ahead.
    return fights(player, *own) ? foreseenResult(world, player, march, now) : noBattle;
}

}  // namespace standin
