/*
 * Plays out what marches meet on the map: fights with monsters, castles and towns, scouting,
 * gathering, and attacks on the player's own city. The target tile is looked up as the map shows
 * it at a given moment and turned into a Party, which fights the army; losses are booked before
 * the mails are written. A gathering march carries its state in its own record: unpack sets the
 * speed, packUp writes "carried" and "field", reportHarvest uses up "field" and unload pays out
 * "carried". A failed attack on a lord queues scouts and attackers in the player's hidden data,
 * and settleVisitors lets them arrive once their time has come.
 */
#include "standin/encounters.h"

#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/bonuses.h"
#include "standin/city.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/siege/spoils.h"
#include "standin/throne.h"

namespace standin {
namespace {

using Kind = data::m_MapOriginType;

// The order matters beyond this list: unload gives currency index + 1, yieldOf counts from the
// first kind of field, stockOf makes later ones rarer, and beSacked steps through the warehouse
// outputs alongside.
constexpr const char* resources[] = {"gold", "food", "wood", "stone", "iron"};  // currencies 1 to 5
// madeUpHall serves as the hall level where the map gives none: for fortresses, and for foes that
// are described only in the march.
constexpr int watchtower = 12, madeUpHall = 18;
constexpr int burns = 1800;  // seconds for which a castle burns that was taken

bool isTown(const data::Map_Element& row) {
    return row.origin_id == Kind::camp_middle || row.origin_id == Kind::camp_low;
}

// Whether soldiers of a lord stand there: in a castle, or in the fortress of another alliance.
bool isManned(const data::Map_Element& row) {
    return row.origin_id == Kind::player_home || row.origin_id == Kind::guild_fort;
}
int hallLevelOf(const data::Map_Element& row) { return row.origin_id == Kind::player_home ? row.level : madeUpHall; }

int intIn(const Json& record, const char* field) { return static_cast<int>(numberIn(record, field)); }

// The element that a march has reached, as the map shows it at that moment.
struct Target {
    const data::Map_Element* row;
    long long id;
    int x, y;
    Json lord, guild;
};
// An area holds many elements, so the exact tile decides; no value means that nothing stands
// there. The map keeps lords and alliances in lists of their own, keyed by id as text. A missing
// one becomes an empty object, which the users of Target read with defaults. Both are copied,
// because the block is gone after the return.
std::optional<Target> targetOf(Player& player, const Json& march, std::int64_t now) {
    const int x = intIn(march, "to_x"), y = intIn(march, "to_y");
    const Json block = seenIn(areaAt(x, y), player, now);
    for (const Json& thing : block["Map"]) {
        const data::Map_Element* row = g_data->map_element.find(numberIn(thing, "map_element_id"));
        if (!row || intIn(thing, "x") != x || intIn(thing, "y") != y) continue;
        const auto of = [&](const char* list, const char* field) {
            return block[list].value(std::to_string(numberIn(thing, field)), Json::object());
        };
        return Target{row, numberIn(thing, "id"), x, y, of("Player", "id"), of("Guild", "guild_id")};
    }
    return {};
}

// A tile without an element counts as a plain field, so gathering there has a row to work with.
// The result is dereferenced unchecked, which needs row 1001 in the table.
const data::Map_Element& fieldOf(Player& player, const Json& march, std::int64_t now) {
    constexpr int plainField = 1001;
    const auto target = targetOf(player, march, now);
    return target ? *target->row : *g_data->map_element.find(plainField);
}

// The kinds of fields stand in the order of the resources, and so do those of the alliances' mines.
const char* yieldOf(const data::Map_Element& field) {
    // World fields and alliance mines are two runs of consecutive kinds, and world fields have the
    // higher numbers. Kind::world_gold + 2 gives 2, which is wood. An offset outside 0 to 4 gives
    // null, which callers take as "nothing to gather here".
    const int resource = field.origin_id - (field.origin_id >= Kind::world_gold ? Kind::world_gold : Kind::guild_gold);
    return resource >= 0 && resource < std::ssize(resources) ? resources[resource] : nullptr;
}

// The chance is drawn from the castle's id and not from the time, so that a scout report, a rally
// and the battle can describe the same garrison. The default avatar lies between 1 and 16: a
// chance of 42 gives 42 / 5 % 16 = 8, so avatar 9.
Party garrisonOf(const Target& castle) {
    const unsigned chance = mixed(static_cast<unsigned>(castle.id));
    const std::string guild = castle.guild.value("short_name", "");
    const Fighter lord{castle.id, castle.lord.value("nick", guild + "守军"),
                       castle.lord.value("avatar_id", 1 + static_cast<int>(chance / 5 % 16)),
                       madeUpTroops(hallLevelOf(*castle.row), chance)};
    return {{lord}, castle.x, castle.y, guild.empty() ? "" : guild + "盟", guild};
}

// Power in a Troop is that of one soldier, in ten-thousandths. A horde of 100 with a power of 5000
// gets 5000 * 10,000 / 100 = 500,000, which is 50 each. The maximum keeps a row with number 0 from
// dividing by zero.
Party hordeOf(const Target& lair, const data::Npc& npc) {
    const Troop horde{.num = npc.number, .power = npc.power * 10'000LL / std::max(npc.number, 1)};
    return {{{0, "", lair.row->id, {horde}}}, lair.x, lair.y};
}

// A beast pays everybody for the damage that was done to it, also when it survives.
data::Ints prizeFor(const data::Npc& beast, long long harm) {
    // The lower bound belongs to the band and the upper one doesn't, so neighbours that share a
    // bound don't both match. Damage outside the bands earns nothing.
    for (const data::Boss_npc_drop& band : g_data->boss_npc_drop)
        if (band.npc_id == beast.id && band.damage_min <= harm && harm < band.damage_max) return band.boss_drop;
    return {};
}

// The resources that a made-up lord keeps outside the warehouse.
Json stockOf(int hall) {
    // With hall 18 the gold is 18 * 18 * 120 = 38,880, the food half of that, the wood a third,
    // and so on down to 7776 iron.
    Json stock;
    for (int rarity = 1; const char* name : resources) stock[name] = hall * hall * 120 / rarity++;
    return stock;
}

// Only those who are still on their feet carry something. Troops without a soldier row add
// nothing.
long long loadOf(const std::vector<Troop>& troops) {
    long long load = 0;
    for (const Troop& troop : troops)
        if (const data::Soldier* row = g_data->soldier.find(troop.soldier))
            load += troop.load.raised(static_cast<int>((troop.num - troop.dead - troop.wounded) * row->weight));
    return load;
}

// The most that an army can bring home from a field.
long long mostFrom(const data::Map_Element& field, Player& player, const Json& march) {
    // A max_res of 0 means that the field sets no limit and the load alone decides.
    const long long load = loadOf(partyOf(player, troopsIn(player, numberIn(march, "army_id"))).fighters[0].troops);
    return field.max_res > 0 ? std::min<long long>(load, field.max_res) : load;
}

// Takes from a stock as much as the troops can carry, the same amount of each resource.
Json plunder(Json stock, const std::vector<Troop>& troops) {
    // The load is split evenly and room left by a scarce resource isn't filled with another: a
    // load of 1000 allows 200 of each, and a stock of 50 iron yields just 50. The stock comes by
    // value, so the caller can use the same one for several lords.
    for (Json& amount : stock) amount = std::min(amount.get<long long>(), loadOf(troops) / std::ssize(resources));
    return stock;
}

// Takes the fallen out of their units, or out of the idle soldiers when they had no general. The wounded go to the
// hospital and die when it has no bed for them. A city without a hospital nurses a few in its houses.
void bearLosses(Call& call, std::vector<Troop>& troops) {
    constexpr int inHouses = 200;
    // Beds that are already taken count against the capacity, so this may be negative; the clamp
    // below then treats it as no free bed.
    long long beds =
        std::max(capacity(call.player, Output::beds), inHouses) - countOf(call.player["PlayerSoldierInjured"]);
    for (Troop& troop : troops) {
        const long long fallen = troop.dead + troop.wounded;
        if (fallen == 0) continue;
        // Broken traps take no bed and go straight out of their own list.
        if (troop.kind == Troop::traps) {
            addCount(call.change("PlayerTrap"), "trap_id", troop.soldier, -fallen);
            continue;
        }
        if (Json* unit = troop.general ? findBy(call.change("PlayerArmyUnit"), "general_id", troop.general) : nullptr)
            (*unit)["soldier_num"] = numberIn(*unit, "soldier_num") - fallen;
        else
            addCount(call.change("PlayerSoldier"), "soldier_id", troop.soldier, -fallen);
        // The assignment comes first, then the beds shrink by it. With 50 beds, 80 wounded and 20
        // dead, 50 stay wounded, no bed is left and the dead become 100 - 50 = 50. The new numbers
        // are written back into the troops, so reports made afterwards can show them.
        beds -= troop.wounded = std::clamp(beds, 0LL, troop.wounded);
        troop.dead = fallen - troop.wounded;
        addCount(call.change("PlayerSoldierInjured"), "soldier_id", troop.soldier, troop.wounded);
    }
    // One recount is enough, but it has to follow the changes to the units.
    recountArmies(call);
}

void countKills(Call& call, const std::vector<Troop>& troops) {
    Json& lord = call.change("Player");
    for (const Troop& troop : troops) lord["kill_soldier_num"] = numberIn(lord, "kill_soldier_num") + troop.kills;
}

// Generals who win a battle gain experience, and more from stronger robbers.
void teachLeaders(Call& call, const std::vector<Troop>& troops, int level) {
    // Each leader gets the whole lesson, however many there are. Robbers of level 5 teach 20 * 5 =
    // 100 before the bonus.
    constexpr int eachLevel = 20;
    const int lesson = buff(call.player, "general_exp_plus").raised(eachLevel * level);
    for (const Troop& troop : troops)
        if (Json* leader = findBy(call.change("PlayerGeneral"), "general_id", troop.general)) teach(*leader, lesson);
}

// Losses are borne in any case, but only soldiers of lords count as kills, not monsters.
void comeOut(Call& call, std::vector<Troop>& troops, const Party& foe) {
    bearLosses(call, troops);
    if (!areMonsters(foe)) countKills(call, troops);
}

// Everything that strengthens the attacker must happen before fight, which takes over both
// parties. The bonus is the calling player's and covers the whole party, companions included. When
// this returns, each lord on the march has borne their losses, so callers only have to deal with
// prizes and mail.
Battle attack(Call& call, Json& march, Party defender, const char* buffForIt) {
    Party attacker = partyOn(call, march);
    embolden(attacker, buff(call.player, buffForIt));
    putLeaderFirst(attacker, march);
    Battle battle = fight(std::move(attacker), std::move(defender));
    eachOnMarch(call, march, battle,
                [&](Call& theirs, Json&, std::vector<Troop>& troops) { comeOut(theirs, troops, battle.defender); });
    return battle;
}

Json armyRecords(const std::vector<Troop>& troops) {
    Json armies = Json::array();
    for (const Troop& troop : troops)
        armies.push_back({{"general_id", troop.general},
                          {"general_star", troop.star},
                          {"soldier_id", troop.soldier},
                          {"soldier_num", troop.num}});
    return armies;
}

// A lord who has beaten off an attack sends scouts and strikes back. Nobody comes while the player is under the
// protection of newcomers, or while the player's skill shows scouts twice the army that is there.
void avenge(Call& call, const Party& lord, int hall) {
    constexpr int onTheWay = 600, scoutsRide = 120;
    if (numberIn(call.player["Player"], "fresh_avoid_battle_time") > call.now) return;
    if (buff(call.player, "pretend_skill").value > 0) return;
    const Fighter& leader = lord.fighters[0];
    long long soldiers = 0, power = 0;
    // Troop power is in ten-thousandths, so the sum is brought back to plain power: 200 soldiers
    // at 500,000 make 10,000.
    for (const Troop& troop : leader.troops) soldiers += troop.num, power += troop.num * troop.power / 10'000;
    const Json march = {{"ppq_id", call.now},
                        {"player_id", leader.id},
                        {"player_nick", leader.nick},
                        {"avatar_id", leader.avatar},
                        {"level", hall},
                        {"guild_name", lord.guild},
                        {"guild_short_name", lord.guildShort},
                        {"x", lord.x},
                        {"y", lord.y},
                        {"end_time", call.now + onTheWay},
                        {"total_soldier_num", soldiers},
                        {"total_power", power},
                        {"army", Json::array({armyRecords(leader.troops)})},
                        {"buff", Json::array()}};
    // The scouts are at most 100 of the lord's first troop, so the party needs at least one troop.
    // They arrive after 120 seconds, well before the army with its 600, and their ppq_id is one
    // higher to keep the two records apart.
    Troop riders = leader.troops.front();
    riders.num = std::min(riders.num, 100LL);
    Json scouts = march;
    scouts.update({{"ppq_id", call.now + 1},
                   {"end_time", call.now + scoutsRide},
                   {"total_soldier_num", riders.num},
                   {"total_power", riders.num * riders.power / 10'000},
                   {"army", Json::array({armyRecords({riders})})}});
    call.player.hidden["scouts"].push_back(std::move(scouts));
    // An attack is stored as a group of marches, even with a single one in it, while scouts are
    // stored bare. settleVisitors and defend rely on that difference.
    call.player.hidden["attackers"].push_back(Json::array({march}));
    call.world.push(call.player.id, {{"type", "attacked"}});
}

// Reads the records that armyRecords writes. The star isn't read back; troopOf gets only the
// general, the soldier and the number.
std::vector<Troop> troopsOf(const Json& units) {
    std::vector<Troop> troops;
    for (const Json& unit : units)
        troops.push_back(troopOf(intIn(unit, "general_id"), intIn(unit, "soldier_id"), numberIn(unit, "soldier_num")));
    return troops;
}

// The first march gives the place and the alliance for the whole party, so the group must not be
// empty. Each march becomes one fighter with the troops of all its armies.
Party attackersOf(const Json& marches) {
    const Json& first = marches[0];
    Party party{
        {}, intIn(first, "x"), intIn(first, "y"), first.value("guild_name", ""), first.value("guild_short_name", "")};
    for (const Json& march : marches) {
        Fighter& fighter = party.fighters.emplace_back(
            Fighter{numberIn(march, "player_id"), march.value("player_nick", ""), intIn(march, "avatar_id")});
        for (const Json& army : march.value("army", Json::array()))
            std::ranges::copy(troopsOf(army), std::back_inserter(fighter.troops));
    }
    return party;
}

// The shield is compared with the moment of the attack, not with the present, because attacks may
// be settled late.
bool hadShield(const Call& call, std::int64_t when) {
    const Json& lord = call.player["Player"];
    return std::max(numberIn(lord, "avoid_battle_time"), numberIn(lord, "fresh_avoid_battle_time")) > when;
}

// The armies at home, the traps, the alliance's towers nearby, and the armies that allies have sent.
Party defendersOf(Call& call) {
    // 2000 for each tower, in the ten-thousandths that Troop uses.
    constexpr long long ofTower = 2000 * 10'000;
    Player& player = call.player;
    std::vector<Troop> troops;
    for (const Json& army : player["PlayerArmy"])
        if (numberIn(army, "status") == 0)
            std::ranges::copy(troopsIn(player, numberIn(army, "id")), std::back_inserter(troops));
    std::ranges::copy(trapsOf(player), std::back_inserter(troops));
    const Json& lord = player["Player"];
    if (const int towers = buildingsNear(player, Kind::guild_tower, numberIn(lord, "x"), numberIn(lord, "y")))
        troops.push_back({.num = towers, .power = ofTower, .kind = Troop::towers});
    Party party = partyOf(player, std::move(troops));
    // The wall helps only the player's own troops, traps and towers, since allies join the party
    // after this line. The player also stays the first fighter.
    embolden(party, buff(player, "wall_defense_plus"));
    for (const Json& ally : player.hidden.value("allies", Json::array()))
        party.fighters.push_back(
            {numberIn(ally, "ppq_id"), ally["player_nick"], ally["player_avatar_id"], troopsOf(ally["army"])});
    // These allies have accounts of their own, so their troops are read from there and endDefence
    // can book their losses there.
    for (const auto& [ally, march] : armiesFromAllies(call))
        party.fighters.push_back(partyOf(*ally, troopsIn(*ally, numberIn(*march, "army_id"))).fighters[0]);
    return party;
}

// The victors take a tenth of what the warehouse doesn't protect, and set the wall on fire. Returns the loss.
Json beSacked(Call& call, const std::vector<Troop>& victors, std::int64_t when) {
    Json &lord = call.change("Player"), stock, lost;
    // The outputs for sheltered goods must follow the order of the resources. With 50,000 food and
    // room for 20,000, a tenth of 30,000 is at stake, so 3000. Victors with a load of 10,000 can
    // take 2000 of each, so 2000 is lost.
    for (int output = static_cast<int>(Output::shelteredGold); const char* name : resources)
        stock[name] = std::max(numberIn(lord, name) - capacity(call.player, static_cast<Output>(output++)), 0LL) / 10;
    const Json taken = plunder(stock, victors);
    for (const char* name : resources) {
        lord[name] = numberIn(lord, name) - numberIn(taken, name);
        lost[name] = -numberIn(taken, name);
    }
    // The clock of the wall starts anew only if it wasn't burning yet. Moving it during a fire
    // would drop the points that the wall has lost since the last count. The old fire_end_time is
    // needed for this, so it is overwritten afterwards.
    if (numberIn(lord, "fire_end_time") <= when) lord["durability_last_update_time"] = when;
    lord["fire_end_time"] = when + std::llround(buff(call.player, "fire_time_reduce").lowered(burns));
    return lost;
}

// Sends a defeated player some things to begin anew with, by their power.
void consoleLoser(Call& call) {
    const long long power = numberIn(call.player["Player"], "power");
    for (const data::Fail_save_reward& row : g_data->fail_save_reward)
        if (row.power_min <= power && power <= row.power_max)
            sendMail(call, {Box::system, MailType::PowerLostCompensation, Json::object(), triples(row.drop, 1)});
}

// Everybody among the defenders who has an account bears their own losses.
void endDefence(Call& call, Battle& battle) {
    // Fighters without an account have nothing to book and are passed over.
    for (Fighter& fighter : battle.defender.fighters)
        if (Player* defender = call.world.findPlayer(fighter.id))
            atAccount(call, *defender, [&](Call& theirs) { comeOut(theirs, fighter.troops, battle.attacker); });
}

void defend(Call& call, const Json& marches) {
    const std::int64_t when = numberIn(marches[0], "end_time");  // may be days ago, if the server was off meanwhile
    call.world.push(call.player.id, {{"type", "finishattacked"}});
    if (hadShield(call, when)) return;
    Battle battle = fight(attackersOf(marches), defendersOf(call));
    // This must precede the reports, because bearLosses changes the dead and wounded in the battle
    // itself. Here battle.won is the victory of the attackers, so it means that the city has lost.
    endDefence(call, battle);

    logBattle(call, battle, battleReport(battle, BattleSubType::Normal), false);
    Json report = battleReport(battle, BattleSubType::Normal, false);
    // Allies get the report before the plunder is added to it, so only the player's own mail lists
    // the stolen resources.
    for (const auto& [ally, march] : armiesFromAllies(call))
        sendMail(call.world, *ally,
                 {Box::battle, battle.won ? MailType::DefenceArmyLost : MailType::DefenceArmyWin, report}, call.now);
    if (battle.won) consoleLoser(call);
    if (battle.won) report["resource"] = beSacked(call, battle.attacker.fighters[0].troops, when);
    sendMail(call, {Box::battle, battle.won ? MailType::DefenceCityLost : MailType::DefenceCityWin, std::move(report)});
}

// Scouts that are warded off leave no mail, but settleVisitors still removes them.
void beScouted(Call& call, const Json& scouts) {
    if (buff(call.player, "anti_spy").value > 0) return;
    const Json sender = {{"nick", scouts.value("player_nick", "")}, {"avatar_id", numberIn(scouts, "avatar_id")}};
    sendMail(call, {Box::scouting, MailType::Detected, {{"type", SpyType::Normal}, {"target_player", sender}}});
}

// Names the lords who rode along, because the report of a hunt has no room for them.
void nameCompanions(Call& call, const Battle& battle) {
    std::string names;
    for (const Fighter& fighter : battle.attacker.fighters)
        if (fighter.id != call.player.id) names += (names.empty() ? "" : "、") + fighter.nick;
    if (!names.empty()) proclaim(call, "与你并肩出猎的有：" + names);
}

}  // namespace

// No value means that there was nothing to hunt and no fight took place; false means a fight that
// was lost. storm and stormTown answer in the same way.
std::optional<bool> hunt(Call& call, Json& march) {
    constexpr int untilNext = 600;  // seconds until another monster comes
    const auto target = targetOf(call.player, march, call.now);
    const data::Npc* npc = target ? g_data->npc.find(target->row->npc_id) : nullptr;
    if (!npc) return {};
    Battle battle = attack(call, march, hordeOf(*target, *npc), "attack_npc_damage_plus");

    const bool boss = target->row->origin_id == Kind::monster_boss;
    Json report = battleReport(battle, boss ? BattleSubType::Boss : BattleSubType::Monster);
    data::Ints prize = battle.won ? npc->drop : data::Ints();
    if (boss) {
        // A beast is fought as many soldiers, and its lost life is the share of them that died.
        // With a life of 1,000,000, a number of 200 and 50 dead it loses 250,000, and this damage
        // picks the prize, whether or not the battle was won.
        const long long lost = npc->life * battle.defender.fighters[0].troops[0].dead / std::max(npc->number, 1);
        report.update({{"boss_lost_hp", lost}, {"boss_left_hp", npc->life - lost}});
        prize = prizeFor(*npc, lost);
    }
    if (battle.won) {
        call.player.hidden["felled"][std::to_string(target->id)] = call.now + untilNext;
        // The player's level only rises, and bosses don't count for it.
        if (!boss && npc->monster_lv > numberIn(call.player["Player"], "monster_lv"))
            call.change("Player")["monster_lv"] = npc->monster_lv;
        if (boss) boast(call, Feat::killedBoss, npc->id);
    }
    // Each lord draws their own prize and gets their own copy of the report, so the items of one
    // don't show up in the mail of another.
    eachOnMarch(call, march, battle, [&](Call& theirs, Json&, const std::vector<Troop>& troops) {
        Json own = report;
        for (const data::DropTriple& drop : giveDrops(theirs, prize))
            own["item"].push_back({drop.type, drop.id, drop.num});
        if (own.contains("item")) proclaim(theirs, "<#255,214,110#>战利品|：" + listed(own["item"]));
        nameCompanions(theirs, battle);
        if (battle.won) {
            countDeed(theirs, deed::beatMonsters);
            teachLeaders(theirs, troops, npc->monster_lv);
            siege::rewardHunt(theirs);
            scoreInMatch(theirs.player, boss ? "kill_boss" : "kill_mob", target->row->level);
        }
        sendMail(theirs, {Box::hunting,
                          boss ? (battle.won ? MailType::AtkBossWin : MailType::AtkBossLost)
                               : (battle.won ? MailType::AtkNpcWin : MailType::AtkNpcLost),
                          std::move(own)});
    });
    return battle.won;
}

std::optional<bool> storm(Call& call, Json& march) {
    const auto target = targetOf(call.player, march, call.now);
    const bool castle = target && isManned(*target->row);
    // A manned place is open to attack unless its lord avoids battle. Elsewhere the march itself
    // must name a foe, which madeUpFoe then brings to life.
    if (castle ? numberIn(target->lord, "avoid_battle") == 1
               : !march.contains("foe") || march["foe"].value("to_player_nick", "").empty())
        return {};
    const Party foe = castle ? garrisonOf(*target) : madeUpFoe(march["foe"]);
    const int hall = castle ? hallLevelOf(*target->row) : madeUpHall;
    // The foe is passed as a copy, so the one kept here has no losses and avenge sends it back at
    // full strength.
    Battle battle = attack(call, march, foe, "attack_city_damage_plus");
    Json report = battleReport(battle, BattleSubType::Normal), share = stockOf(hall);
    // The stock is divided before anybody loads: with 38,880 gold and three lords, each can take
    // 12,960 at most, even if another carries less.
    for (Json& amount : share) amount = amount.get<long long>() / std::ssize(battle.attacker.fighters);
    eachOnMarch(call, march, battle, [&](Call& theirs, Json& own, const std::vector<Troop>& troops) {
        if (battle.won) {
            // What a lord takes is kept on their own march, where unload finds it.
            report["resource"] = own["carried"] = plunder(share, troops);
            if (castle) theirs.player.hidden["sacked"][std::to_string(target->id)] = call.now + burns;
        }
        sendMail(theirs, {Box::battle, battle.won ? MailType::AtkCityWin : MailType::AtkCityLost, report});
    });
    battle.won ? proclaimVictory(call, report) : avenge(call, foe, hall);
    logBattle(call, battle, std::move(report));
    return battle.won;
}

std::optional<bool> stormTown(Call& call, Json& march) {
    // One moment, the end of the fight, decides everything: what stands there, whether the war
    // runs, and when the town changes hands.
    const std::int64_t now = numberIn(march, "end_time") + fightLasts;  // the war may end before the fight
    const auto town = targetOf(call.player, march, now);
    if (!town || !isTown(*town->row) || !kingWarRuns(call.player, now) || holdsTown(call.player, town->id)) return {};
    const data::Npc& npc = *g_data->npc.find(townGuard(town->row->id));
    const Troop guard{.num = townGuards, .power = npc.recommand_power * 10'000LL / std::max(npc.number, 1)};
    Battle battle =
        attack(call, march, {{{0, "守军", town->row->id, {guard}}}, town->x, town->y}, "attack_city_damage_plus");
    if (battle.won) takeTown(call, town->id, now);
    eachOnMarch(call, march, battle, [&](Call& theirs, Json&, const std::vector<Troop>&) {
        sendMail(theirs, {Box::battle, battle.won ? MailType::AtkCityWin : MailType::AtkCityLost,
                          battleReport(battle, BattleSubType::King_PVE)});
    });
    return battle.won;
}

// Returns whether the holders stay. Their losses are booked here, but not those of the attacker,
// which are left to the caller. The mails use the replaced kind, while the battle log keeps the
// real one.
bool holdOut(Call& call, Party holders, Party attacker, int kind) {
    Battle battle = fight(std::move(attacker), std::move(holders));
    endDefence(call, battle);
    // The mail of a battle for a stronghold wouldn't name the rival, so it is sent as one for a field.
    const int told = kind == BattleSubType::JudianFight ? int(BattleSubType::Resource) : kind;
    const Json report = battleReport(battle, told, false);
    for (const Fighter& fighter : battle.defender.fighters)
        if (Player* reader = call.world.findPlayer(fighter.id))
            sendMail(call.world, *reader,
                     {Box::battle, battle.won ? MailType::DefenceArmyLost : MailType::DefenceArmyWin, report},
                     call.now);
    logBattle(call, battle, battleReport(battle, kind), false);
    return !battle.won;
}

// Without a foe the party has no fighters, so check that before reading the first one.
Party foeAt(Call& call, const Json& way) {
    const auto target = targetOf(call.player, way, call.now);
    if (!target) return {};
    if (isManned(*target->row)) return garrisonOf(*target);
    const data::Npc* npc = g_data->npc.find(target->row->npc_id);
    return npc ? hordeOf(*target, *npc) : Party{};
}

// The type stays "attackPlayer" when the tile turns out to be empty, and element_id is then
// absent. Any unmanned place that isn't a town counts as a boss.
Json rallyTarget(Call& call, const Json& march) {
    Json info = {
        {"type", "attackPlayer"}, {"to_x", march["to_x"]}, {"to_y", march["to_y"]}, {"id", march["to_map_id"]}};
    const auto target = targetOf(call.player, march, call.now);
    if (!target) return info;
    info["element_id"] = target->row->id;
    if (!isManned(*target->row)) {
        info["type"] = isTown(*target->row) ? "attackTown" : "attackBoss";
        return info;
    }
    const Party lord = garrisonOf(*target);
    info.update({{"to_player_nick", lord.fighters[0].nick},
                 {"to_player_avatar", lord.fighters[0].avatar},
                 {"guild_name", lord.guild}});
    return info;
}

Party madeUpFoe(const Json& target) {
    const int x = intIn(target, "to_x"), y = intIn(target, "to_y");
    // The id comes from the tile, so the same tile gives the same lord: x 12 and y 345 make
    // 120,345. Tiles stay distinct as long as y is below 10,000. The name and avatar come from the
    // march.
    const Fighter lord{x * 10'000LL + y, target.value("to_player_nick", ""), intIn(target, "to_player_avatar"),
                       madeUpTroops(madeUpHall, x + y)};
    return {{lord}, x, y, target.value("guild_name", "")};
}

// The wall is shown undamaged, with 500 points for each hall level, so 9000 for hall 18. The tower
// is that of the scouting player, not of the city.
Json scoutReport(const Party& city, int hall, int tower) {
    const Fighter& lord = city.fighters[0];
    long long soldiers = 0;
    for (const Troop& troop : lord.troops) soldiers += troop.num;
    const Json armies = armyRecords(lord.troops);
    return {{"type", SpyType::Normal},
            {"build_level", tower},
            {"x", city.x},
            {"y", city.y},
            {"target_player", {{"nick", lord.nick}, {"avatar_id", lord.avatar}, {"guild_short_name", city.guildShort}}},
            {"resource", {{"owned", stockOf(hall)}}},
            {"wall", {{"current", hall * 500}, {"max", hall * 500}}},
            {"troop", {{"total_num", soldiers}, {"army", {{"player_army", armies}}}, {"soldier", armies}}}};
}

void scout(Call& call, const Json& march) {
    const auto target = targetOf(call.player, march, call.now);
    if (!target) return;
    const int tower = levelOf(call.player, watchtower);
    Json report = {{"type", target->row->max_res > 0 ? SpyType::Resource : SpyType::KingFight},
                   {"build_level", tower},
                   {"x", target->x},
                   {"y", target->y},
                   {"map_element_id", target->row->id}};
    if (isTown(*target->row)) report["troop"] = {{"total_num", townGuards}, {"army_num", 1}, {"army_num_fuzzy", 1}};
    // A manned place replaces the short report altogether. An empty tile sends no mail at all.
    if (isManned(*target->row)) report = scoutReport(garrisonOf(*target), hallLevelOf(*target->row), tower);
    sendMail(call, {Box::scouting, MailType::Detect, std::move(report)});
}

// Returns for how many seconds the army gathers, an hour at most. The speed counts by the minute:
// a load of 6000 at 240 takes 6000 * 60 / 240 + 1 = 1501 seconds, and the extra second makes up
// for rounding down. The bonuses build on the speed stored in the march, so a second call would
// apply them twice unless the speed is reset first.
std::int64_t unpack(Player& player, Json& march, std::int64_t now) {
    constexpr long long longest = 3600;
    const data::Map_Element& field = fieldOf(player, march, now);
    const char* resource = yieldOf(field);
    if (!resource) return longest;
    Json& work = march["target_info"];
    work["speed"] = buff(player, ("collect_" + std::string(resource) + "_speed").c_str()).raised(intIn(work, "speed"));
    if (isTerritory(player, intIn(march, "to_x"), intIn(march, "to_y")))
        work["speed"] = onOwnLand.raised(work["speed"]);
    // The kinds below world_gold that yield something are the alliance's mines, which have a bonus
    // of their own.
    if (field.origin_id < Kind::world_gold) work["speed"] = buff(player, "guild_collect_speed").raised(work["speed"]);
    return std::min(longest, mostFrom(field, player, march) * 60 / std::max(1LL, numberIn(work, "speed")) + 1);
}

void packUp(Player& player, Json& march, std::int64_t now) {
    const data::Map_Element& field = fieldOf(player, march, now);
    const char* resource = yieldOf(field);
    if (!resource) return;
    // Ten minutes at a speed of 240 give 600 * 240 / 60 = 2400. A march that begins in the future
    // gives 0, and one that stayed too long gets no more than it can carry.
    long long amount =
        std::max<long long>(0, now - numberIn(march, "create_time")) * numberIn(march["target_info"], "speed") / 60;
    amount = std::min(amount, mostFrom(field, player, march));
    march["carried"] = {{resource, amount}};
    march["field"] = {{"element_id", field.id}, {"x", march["to_x"]}, {"y", march["to_y"]}};
}

void reportHarvest(Call& call, Json& march) {
    if (!march.contains("field")) return;
    Json report = march["field"];
    // Removing "field" makes sure that the harvest is reported and counted once. "carried" stays
    // for unload.
    march.erase("field");
    const long long gathered = march["carried"].front();
    data::Ints finds;  // items that lie beside a rich harvest
    // Both bounds belong to the band here; if two bands match, the later one decides.
    for (const data::Collection_drop& band : g_data->collection_drop)
        if (band.collection_min <= gathered && gathered <= band.collection_max) finds = band.collection_drop;
    report.update({{"resource", march["carried"]}, {"drop", asTriples(giveDrops(call, finds))}});
    countDeed(call, deed::gather, gathered);
    for (const auto& [resource, amount] : march["carried"].items())
        scoreInMatch(call.player, "collect_" + resource, amount.get<double>());
    sendMail(call, {Box::gathering, MailType::CollectionReport, std::move(report)});
}

// The march isn't changed, so calling this twice would pay twice. The list with item ids serves
// only the message: wood, at index 2, is given as currency 3 but listed as item 10,300.
void unload(Call& call, const Json& march) {
    constexpr int firstItem = 10100, betweenItems = 100;  // each resource is an item too, which has its name
    if (!march.contains("carried")) return;
    Json brought = Json::array();
    for (int i = 0; i < std::ssize(resources); ++i) {
        const int amount = intIn(march["carried"], resources[i]);
        if (amount <= 0) continue;
        give(call, {Consts::DropType::Resource, i + 1, amount});
        brought.push_back({Consts::DropType::Resource, firstItem + i * betweenItems, amount});
    }
    if (!brought.empty()) proclaim(call, "<#255,214,110#>满载而归|：" + listed(brought));
}

// Applies the present bonuses to armies that are already gathering. The speed goes back to
// plainHarvest before unpack, so that the old bonuses don't count again. Tiles without a yield are
// skipped, since unpack would leave their speed at that plain value.
void hastenGathering(Call& call) {
    for (Json& march : marchesOf(call.player)) {
        if (numberIn(march, "type") != gathersInField && numberIn(march, "type") != gathersInMine) continue;
        if (!yieldOf(fieldOf(call.player, march, call.now))) continue;
        const long long before = numberIn(march["target_info"], "speed");
        march["target_info"]["speed"] = plainHarvest;
        const std::int64_t lasts = unpack(call.player, march, call.now);
        const long long speed = numberIn(march["target_info"], "speed");
        if (speed == before) continue;
        // The amount that the army has gathered so far stays the same.
        const std::int64_t begun = call.now - (call.now - numberIn(march, "create_time")) * before / speed;
        march.update({{"create_time", begun},
                      {"end_time", std::min<std::int64_t>(numberIn(march, "end_time"), begun + lasts)},
                      {"rowversion", numberIn(march, "rowversion") + 1}});
    }
}

void settleVisitors(Call& call) {
    for (const auto& [name, arrive] : {std::pair{"scouts", &beScouted}, {"attackers", &defend}}) {
        const auto coming = call.player.hidden.find(name);
        if (coming == call.player.hidden.end()) continue;
        // Going backwards keeps the remaining indexes right when an entry is erased. The entry is
        // erased after its arrival, because visitor refers to it until then. A group of marches
        // arrives at the time of its first one.
        for (std::size_t i = coming->size(); i-- > 0;) {
            const Json& visitor = (*coming)[i];
            if (numberIn(visitor.is_array() ? visitor[0] : visitor, "end_time") > call.now) continue;
            arrive(call, visitor);
            coming->erase(i);
        }
    }
}

}  // namespace standin
