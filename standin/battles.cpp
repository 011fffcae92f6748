#include "standin/battles.h"

#include <cmath>

#include "data/tables.h"
#include "standin/land.h"
#include "standin/records.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr long long powerUnit = 10'000;

template <class Side, class Work>
void eachTroop(Side& party, const Work& work) {
    for (auto& fighter : party.fighters)
        for (auto& troop : fighter.troops) work(troop);
}

double strengthOf(const Troop& troop) {
    constexpr int general = 250;  // is worth so much power
    const long long power = troop.num * troop.might.raised(static_cast<int>(troop.power));
    return troop.num == 0 ? 0 : static_cast<double>(power) / powerUnit + (troop.general ? general : 0);
}

double strengthOf(const Party& party) {
    double sum = 0;
    eachTroop(party, [&](const Troop& troop) { sum += strengthOf(troop); });
    return std::max(sum, 1.0);
}

// Attack, defence and life count alike.
data::BuffValue mightOf(const Player& player, int soldier) {
    constexpr const char* kinds[] = {"infantry", "cavalry", "archer", "siege"};
    const data::Soldier* row = g_data->soldier.find(soldier);
    if (!row || row->soldier_type < 1 || row->soldier_type > std::ssize(kinds)) return {};
    int sum = 0;
    for (const char* figure : {"_atk_plus", "_def_plus", "_life_plus"})
        sum += buff(player, (kinds[row->soldier_type - 1] + std::string(figure)).c_str()).value;
    return {.type = 1, .value = sum / 3};
}

bool areMonsters(const Party& party) { return party.fighters.at(0).nick.empty(); }

// Takes a share of a side out of the fight, and gives how many that are.
long long strike(Party& party, double share, double deadly) {
    long long fallen = 0;
    eachTroop(party, [&](Troop& troop) {
        const long long lost = std::llround(static_cast<double>(troop.num) * share);
        troop.dead = std::llround(static_cast<double>(lost) * deadly);
        troop.wounded = lost - troop.dead;
        fallen += lost;
    });
    return fallen;
}

// Shares the enemy's fallen out by strength.
void credit(Party& party, long long kills) {
    double strength = strengthOf(party);
    eachTroop(party, [&](Troop& troop) {
        troop.kills = strength > 0 ? std::llround(static_cast<double>(kills) * strengthOf(troop) / strength) : 0;
        kills -= troop.kills;
        strength -= strengthOf(troop);
    });
}

Json unitRecord(const Troop& troop) {
    constexpr double damageForOne = 412;
    Json unit = {{"general_id", troop.general},
                 {"general_star", troop.star},
                 {"soldier_id", troop.soldier},
                 {"soldier_num", troop.num},
                 {"live_num", troop.num - troop.dead - troop.wounded},
                 {"injure_num", troop.wounded},
                 {"killed_num", troop.dead},
                 {"kill_num", troop.kills},
                 {"doDamage", static_cast<double>(troop.kills) * damageForOne},
                 {"takeDamage", static_cast<double>(troop.dead + troop.wounded) * damageForOne}};
    if (const data::Soldier* soldier = g_data->soldier.find(troop.soldier))
        unit.update({{"attack", soldier->attack}, {"defend", soldier->defense}, {"life", soldier->life}});
    return unit;
}

Json sideRecord(const Party& party) {
    Json players = Json::array();
    long long power = 0, num = 0, dead = 0, wounded = 0, kills = 0, powerLost = 0;
    for (const Fighter& fighter : party.fighters) {
        Json units = Json::object();
        const long long before = power;
        for (const Troop& troop : fighter.troops) {
            const std::string key = std::to_string(units.size() + 1);
            units[key] = unitRecord(troop);
            power += troop.num * troop.power;
            powerLost += (troop.dead + troop.wounded) * troop.power;
            num += troop.num, dead += troop.dead, wounded += troop.wounded, kills += troop.kills;
        }
        players.push_back({{"player_id", fighter.id},
                           {"nick", fighter.nick},
                           {"avatar", fighter.avatar},
                           {"power", power - before},
                           {"unit", std::move(units)}});
    }
    const Fighter& leader = party.fighters.at(0);
    return {{"nick", leader.nick},
            {"avatar", leader.avatar},
            {"x", party.x},
            {"y", party.y},
            {"guild_name", party.guild},
            {"guild_short_name", party.guildShort},
            {"power", power},
            {"power_lost", powerLost / powerUnit},
            {"soldier_num", num},
            {"kill_num", kills},
            {"killed_num", dead},
            {"injure_num", wounded},
            {"live_num", num - dead - wounded},
            {"trap_lost", 0},
            {"players", std::move(players)},
            {"buff", Json::object()}};
}

}  // namespace

Troop troopOf(int general, int soldier, long long num) {
    const data::Soldier* row = g_data->soldier.find(soldier);
    return {.general = general, .soldier = soldier, .num = num, .power = row ? row->power : 0};
}

Party partyOf(Player& player, std::vector<Troop> troops) {
    for (Troop& troop : troops) {
        troop.might = mightOf(player, troop.soldier);
        troop.load = buff(player, "weight_plus");
    }
    const Json &lord = player["Player"], guild = player.blocks.value("Guild", Json::object());
    const auto number = [&](const char* field) { return static_cast<int>(numberIn(lord, field)); };
    const auto name = [&](const char* field) { return guild.is_object() ? guild.value(field, "") : ""; };
    return {{{player.id, lord.value("nick", ""), number("avatar_id"), std::move(troops)}},
            number("x"),
            number("y"),
            name("name"),
            name("short_name")};
}

std::vector<Troop> troopsIn(Player& player, long long army) {
    std::vector<Troop> troops;
    for (const Json& unit : player["PlayerArmyUnit"]) {
        if (numberIn(unit, "army_id") != army) continue;
        const int general = static_cast<int>(numberIn(unit, "general_id"));
        troops.push_back(
            troopOf(general, static_cast<int>(numberIn(unit, "soldier_id")), numberIn(unit, "soldier_num")));
        if (const Json* record = findBy(player["PlayerGeneral"], "general_id", general))
            troops.back().star = static_cast<int>(numberIn(*record, "star_lv"));
    }
    return troops;
}

std::vector<Troop> madeUpTroops(int hall, unsigned chance) {
    std::vector<Troop> troops;
    for (int i = 0; i <= std::min(hall / 7, 3); ++i) {
        chance = mixed(chance + 1);
        const int general = g_data->general.begin()[chance % g_data->general.size()].general_original_id;
        troops.push_back(troopOf(general, (1 + i) * 10'000 + 1 + hall / 6 * 2, hall * (30 + chance % 25)));
    }
    return troops;
}

Battle fight(Party attacker, Party defender) {
    constexpr double beaten = 0.45, hardWon = 0.2, deadly = 0.3;
    const double ratio = strengthOf(attacker) / strengthOf(defender), closeness = std::min(ratio, 1 / ratio);
    const bool won = ratio >= 1, hunt = areMonsters(defender);
    const double ofWinner = hardWon * closeness * closeness;
    credit(defender, strike(attacker, won ? ofWinner : beaten, hunt ? 0 : deadly));
    credit(attacker, strike(defender, !won ? ofWinner : hunt ? 1 : beaten, hunt ? 1 : deadly));
    return {std::move(attacker), std::move(defender), won};
}

Json battleReport(const Battle& battle, int kind, bool forAttacker) {
    return {{"type", kind},
            {"win", battle.won == forAttacker},
            {"x", battle.defender.x},
            {"y", battle.defender.y},
            {"player1", sideRecord(forAttacker ? battle.attacker : battle.defender)},
            {"player2", sideRecord(forAttacker ? battle.defender : battle.attacker)}};
}

}  // namespace standin
