#include "standin/encounters.h"

#include "data/tables.h"
#include "standin/land.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/throne.h"

namespace standin {
namespace {

using Kind = data::m_MapOriginType;

enum MailType {
    detect = 10,
    detected,
    cityTaken = 20,
    cityHeldOut,
    cityDefended,
    cityLost,
    monsterBeaten = 28,
    monsterWon,
    gathered,
    bossBeaten = 33,
    bossWon
};
enum BattleKind { forCity = 1, forTown = 5, withMonster = 7, withBoss };
enum SpyKind { atCity = 1, atField = 3, atTown };

constexpr const char* resources[] = {"gold", "food", "wood", "stone", "iron"};  // currencies 1 to 5
constexpr int watchtower = 12, madeUpHall = 18;

bool isTown(const data::Map_Element& row) {
    return row.origin_id == Kind::camp_middle || row.origin_id == Kind::camp_low;
}

int intIn(const Json& record, const char* field) { return static_cast<int>(numberIn(record, field)); }

// What a march has come to, as the map shows it at that moment.
struct Target {
    const data::Map_Element* row;
    long long id;
    int x, y;
    Json lord, guild;
};
std::optional<Target> targetOf(Player& player, const Json& march, std::int64_t now) {
    const int x = intIn(march, "to_x"), y = intIn(march, "to_y");
    Json block = {{"Map", Json::object()}, {"Player", Json::object()}, {"Guild", Json::object()}};
    addArea(block, player, y / areaSide * areas + x / areaSide, now);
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

const data::Map_Element& fieldOf(Player& player, const Json& march, std::int64_t now) {
    constexpr int plainField = 1001;
    const auto target = targetOf(player, march, now);
    return target ? *target->row : *g_data->map_element.find(plainField);
}

// Fields and the mines of alliances each come in the order of the resources.
const char* yieldOf(const data::Map_Element& field) {
    const int resource = field.origin_id - (field.origin_id >= Kind::world_gold ? Kind::world_gold : Kind::guild_gold);
    return resource >= 0 && resource < std::ssize(resources) ? resources[resource] : nullptr;
}

Party garrisonOf(const Target& castle) {
    const unsigned chance = mixed(static_cast<unsigned>(castle.id));
    const std::string guild = castle.guild.value("short_name", "");
    const Fighter lord{castle.id, castle.lord.value("nick", ""),
                       castle.lord.value("avatar_id", 1 + static_cast<int>(chance / 5 % 16)),
                       madeUpTroops(castle.row->level, chance)};
    return {{lord}, castle.x, castle.y, guild.empty() ? "" : guild + "盟", guild};
}

// What a made-up lord keeps outside his warehouse.
Json stockOf(int hall) {
    Json stock;
    for (int rarity = 1; const char* name : resources) stock[name] = hall * hall * 120 / rarity++;
    return stock;
}

long long loadOf(const std::vector<Troop>& troops) {
    long long load = 0;
    for (const Troop& troop : troops)
        if (const data::Soldier* row = g_data->soldier.find(troop.soldier))
            load += troop.load.raised(static_cast<int>((troop.num - troop.dead - troop.wounded) * row->weight));
    return load;
}

// As much of a stock as they can carry, of each resource alike.
Json plunder(Json stock, const std::vector<Troop>& troops) {
    for (Json& amount : stock) amount = std::min(amount.get<long long>(), loadOf(troops) / std::ssize(resources));
    return stock;
}

// The fallen leave their units, or the reserve where they have no general; the wounded go to the hospital.
void bearLosses(Call& call, const std::vector<Troop>& troops) {
    for (const Troop& troop : troops) {
        const long long fallen = troop.dead + troop.wounded;
        if (fallen == 0) continue;
        if (Json* unit = troop.general ? findBy(call.change("PlayerArmyUnit"), "general_id", troop.general) : nullptr)
            (*unit)["soldier_num"] = numberIn(*unit, "soldier_num") - fallen;
        else
            addCount(call.change("PlayerSoldier"), "soldier_id", troop.soldier, -fallen);
        addCount(call.change("PlayerSoldierInjured"), "soldier_id", troop.soldier, troop.wounded);
    }
    tallyArmies(call.change("PlayerArmy"), call.player["PlayerArmyUnit"]);
}

Battle attack(Call& call, const Json& march, Party defender) {
    Battle battle = fight(partyOn(call.player, march), std::move(defender));
    bearLosses(call, battle.attacker.fighters[0].troops);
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

// A lord who has beaten off an attack strikes back.
void avenge(Call& call, const Party& lord, int hall) {
    constexpr int onTheWay = 600;
    const Fighter& leader = lord.fighters[0];
    long long soldiers = 0, power = 0;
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
    call.player.hidden["attackers"].push_back(Json::array({march}));
    call.world.push(call.player.id, {{"type", "attacked"}});
}

Party attackersOf(const Json& marches) {
    const Json& first = marches[0];
    Party party{
        {}, intIn(first, "x"), intIn(first, "y"), first.value("guild_name", ""), first.value("guild_short_name", "")};
    for (const Json& march : marches) {
        Fighter& fighter = party.fighters.emplace_back(
            Fighter{numberIn(march, "player_id"), march.value("player_nick", ""), intIn(march, "avatar_id")});
        for (const Json& army : march.value("army", Json::array()))
            for (const Json& unit : army)
                fighter.troops.push_back(
                    troopOf(intIn(unit, "general_id"), intIn(unit, "soldier_id"), numberIn(unit, "soldier_num")));
    }
    return party;
}

// The armies that are at home defend the city, unless it is shielded.
void defend(Call& call, const Json& marches) {
    constexpr int exposed = 10;  // one part in so many of what the player has
    call.world.push(call.player.id, {{"type", "finishattacked"}});
    if (numberIn(call.player["Player"], "avoid_battle_time") > call.now) return;
    std::vector<Troop> troops;
    for (const Json& army : call.player["PlayerArmy"])
        if (numberIn(army, "status") == 0)
            std::ranges::copy(troopsIn(call.player, numberIn(army, "id")), std::back_inserter(troops));
    const Battle battle = fight(attackersOf(marches), partyOf(call.player, troops));
    bearLosses(call, battle.defender.fighters[0].troops);

    logBattle(call, battle, battleReport(battle, forCity), false);
    Json report = battleReport(battle, forCity, false);
    if (battle.won) {
        Json &lord = call.change("Player"), stock;
        for (const char* name : resources) stock[name] = numberIn(lord, name) / exposed;
        const Json taken = plunder(stock, battle.attacker.fighters[0].troops);
        for (const char* name : resources) {
            lord[name] = numberIn(lord, name) - numberIn(taken, name);
            report["resource"][name] = -numberIn(taken, name);
        }
    }
    sendMail(call, {Box::battle, battle.won ? cityLost : cityDefended, std::move(report)});
}

void beScouted(Call& call, const Json& scouts) {
    const Json sender = {{"nick", scouts.value("player_nick", "")}, {"avatar_id", numberIn(scouts, "avatar_id")}};
    sendMail(call, {Box::scouting, detected, {{"type", atCity}, {"target_player", sender}}});
}

}  // namespace

std::optional<bool> hunt(Call& call, const Json& march) {
    constexpr int untilNext = 600;  // seconds until another monster comes
    const auto target = targetOf(call.player, march, call.now);
    const data::Npc* npc = target ? g_data->npc.find(target->row->npc_id) : nullptr;
    if (!npc) return {};
    const Troop horde{.num = npc->number, .power = npc->power * 10'000LL / std::max(npc->number, 1)};
    const Battle battle = attack(call, march, {{{0, "", target->row->id, {horde}}}, target->x, target->y});

    const bool boss = target->row->origin_id == Kind::monster_boss;
    Json report = battleReport(battle, boss ? withBoss : withMonster);
    if (boss) {
        const long long lost = npc->life * battle.defender.fighters[0].troops[0].dead / std::max(npc->number, 1);
        report.update({{"boss_lost_hp", lost}, {"boss_left_hp", npc->life - lost}});
    }
    if (battle.won) {
        for (const data::DropTriple& drop : giveDrops(call, npc->drop))
            report["item"].push_back({drop.type, drop.id, drop.num});
        call.player.hidden["felled"][std::to_string(target->id)] = call.now + untilNext;
        if (!boss && npc->monster_lv > numberIn(call.player["Player"], "monster_lv"))
            call.change("Player")["monster_lv"] = npc->monster_lv;
        countDeed(call, deed::beatMonsters);
    }
    sendMail(call,
             {Box::hunting, boss ? (battle.won ? bossBeaten : bossWon) : (battle.won ? monsterBeaten : monsterWon),
              std::move(report)});
    return battle.won;
}

std::optional<bool> storm(Call& call, Json& march) {
    const auto target = targetOf(call.player, march, call.now);
    const bool castle = target && target->row->origin_id == Kind::player_home;
    if (castle ? numberIn(target->lord, "avoid_battle") == 1
               : !march.contains("foe") || march["foe"].value("to_player_nick", "").empty())
        return {};
    const Party foe = castle ? garrisonOf(*target) : madeUpFoe(march["foe"]);
    const int hall = castle ? target->row->level : madeUpHall;
    const Battle battle = attack(call, march, foe);
    Json report = battleReport(battle, forCity);
    if (battle.won)
        report["resource"] = march["carried"] = plunder(stockOf(hall), battle.attacker.fighters[0].troops);
    else
        avenge(call, foe, hall);
    logBattle(call, battle, report);
    sendMail(call, {Box::battle, battle.won ? cityTaken : cityHeldOut, std::move(report)});
    return battle.won;
}

std::optional<bool> stormTown(Call& call, const Json& march) {
    const std::int64_t now = numberIn(march, "end_time");
    const auto town = targetOf(call.player, march, now);
    if (!town || !isTown(*town->row) || !kingWarRuns(call.player, now) || holdsTown(call.player, town->id)) return {};
    const data::Npc& npc = *g_data->npc.find(townGuard);
    const Troop guard{.num = townGuards, .power = npc.recommand_power * 10'000LL / std::max(npc.number, 1)};
    const Battle battle = attack(call, march, {{{0, "", town->row->id, {guard}}}, town->x, town->y});
    if (battle.won) takeTown(call, town->id, now);
    sendMail(call, {Box::battle, battle.won ? cityTaken : cityHeldOut, battleReport(battle, forTown)});
    return battle.won;
}

Json rallyTarget(Call& call, const Json& march) {
    Json info = {
        {"type", "attackPlayer"}, {"to_x", march["to_x"]}, {"to_y", march["to_y"]}, {"id", march["to_map_id"]}};
    const auto target = targetOf(call.player, march, call.now);
    if (!target) return info;
    info["element_id"] = target->row->id;
    if (target->row->origin_id != Kind::player_home) {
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
    const Fighter lord{x * 10'000LL + y, target.value("to_player_nick", ""), intIn(target, "to_player_avatar"),
                       madeUpTroops(madeUpHall, x + y)};
    return {{lord}, x, y, target.value("guild_name", "")};
}

Json scoutReport(const Party& city, int hall, int tower) {
    const Fighter& lord = city.fighters[0];
    long long soldiers = 0;
    for (const Troop& troop : lord.troops) soldiers += troop.num;
    const Json armies = armyRecords(lord.troops);
    return {{"type", atCity},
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
    Json report = {{"type", target->row->max_res > 0 ? atField : atTown},
                   {"build_level", tower},
                   {"x", target->x},
                   {"y", target->y},
                   {"map_element_id", target->row->id}};
    if (target->row->origin_id == Kind::player_home)
        report = scoutReport(garrisonOf(*target), target->row->level, tower);
    sendMail(call, {Box::scouting, detect, std::move(report)});
}

std::int64_t unpack(Player& player, Json& march, std::int64_t now) {
    constexpr long long longest = 3600;
    const char* resource = yieldOf(fieldOf(player, march, now));
    if (!resource) return longest;
    Json& work = march["target_info"];
    work["speed"] = buff(player, ("collect_" + std::string(resource) + "_speed").c_str()).raised(intIn(work, "speed"));
    const long long load = loadOf(partyOf(player, troopsIn(player, numberIn(march, "army_id"))).fighters[0].troops);
    return std::min(longest, load * 60 / std::max(1LL, numberIn(work, "speed")) + 1);
}

void packUp(Player& player, Json& march, std::int64_t now) {
    const data::Map_Element& field = fieldOf(player, march, now);
    const char* resource = yieldOf(field);
    if (!resource) return;
    long long amount =
        std::max<long long>(0, now - numberIn(march, "create_time")) * numberIn(march["target_info"], "speed") / 60;
    amount = std::min(amount, loadOf(partyOf(player, troopsIn(player, numberIn(march, "army_id"))).fighters[0].troops));
    if (field.max_res > 0) amount = std::min<long long>(amount, field.max_res);
    march["carried"] = {{resource, amount}};
    march["field"] = {{"element_id", field.id}, {"x", march["to_x"]}, {"y", march["to_y"]}};
}

void reportHarvest(Call& call, Json& march) {
    if (!march.contains("field")) return;
    Json report = march["field"];
    march.erase("field");
    report.update({{"resource", march["carried"]}, {"drop", Json::array()}});
    countDeed(call, deed::gather, march["carried"].front());
    sendMail(call, {Box::gathering, gathered, std::move(report)});
}

void unload(Call& call, const Json& march) {
    if (!march.contains("carried")) return;
    for (int currency = 1; const char* name : resources)
        give(call, {Consts::DropType::Resource, currency++, intIn(march["carried"], name)});
}

void settleVisitors(Call& call) {
    for (const auto& [name, arrive] : {std::pair{"attackers", &defend}, {"scouts", &beScouted}}) {
        const auto coming = call.player.hidden.find(name);
        if (coming == call.player.hidden.end()) continue;
        for (std::size_t i = coming->size(); i-- > 0;) {
            const Json& visitor = (*coming)[i];
            if (numberIn(visitor.is_array() ? visitor[0] : visitor, "end_time") > call.now) continue;
            arrive(call, visitor);
            coming->erase(i);
        }
    }
}

}  // namespace standin
