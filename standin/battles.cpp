/*
 * Works out a battle between two sides and writes the reports of it. troopsIn, madeUpTroops and
 * trapsOf make lists of troops, and partyOf turns a player's list into a side by adding buffs and
 * the lord's details. fight compares the strength of both sides, then notes the dead, wounded and
 * kills in each troop of its own copies. battleReport reads those figures, so it needs the Battle
 * that fight returns. A troop's `num` stays the number before the fight throughout, and survivors
 * are worked out from it.
 */
#include "standin/battles.h"

#include <cmath>

#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/land.h"
#include "standin/records.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Serves two scales: buffs count in ten-thousandths, so 1000 is a tenth more, and the power of
// troops is divided by it to give strength.
constexpr long long powerUnit = 10'000;

template <class Side, class Work>
void eachTroop(Side& party, const Work& work) {
    for (auto& fighter : party.fighters)
        for (auto& troop : fighter.troops) work(troop);
}

// A type of soldiers: its name in the buffs, and the type that it is good against. Types count from 1.
struct Arm {
    const char* name;
    int prey;
};
// The place in the list is the type less one, so the order matters: infantry is 1 and beats
// archers, 3; archers beat cavalry, 2; cavalry beats siege, 4; siege beats infantry.
constexpr Arm arms[] = {{"infantry", 3}, {"cavalry", 4}, {"archer", 2}, {"siege", 1}};

int typeOf(const Troop& troop) {
    // For traps `soldier` holds the id of a trap, which must not be looked up among soldiers.
    // Traps, towers and unknown soldiers get type 0.
    const data::Soldier* row = troop.kind == Troop::soldiers ? g_data->soldier.find(troop.soldier) : nullptr;
    return row ? row->soldier_type : 0;
}

double shareOf(const Party& party, int type) {
    double all = 0, those = 0;
    eachTroop(party, [&](const Troop& troop) {
        all += static_cast<double>(troop.num);
        if (typeOf(troop) == type) those += static_cast<double>(troop.num);
    });
    // A side without troops would divide by zero.
    return all > 0 ? those / all : 0;
}

double strengthOf(const Troop& troop, const Party& foe) {
    constexpr int general = 250;  // power that a general is worth
    // The edge counts only as far as the foe consists of prey. With might 1000, edge 2000 and a
    // foe that is half prey, `more` is (1000 + 2000 * 0.5) / 10,000 = 0.2. Then 1000 soldiers of
    // power 50 have a strength of 5 * 1.2 = 6, and 250 more with a general.
    const double more = (troop.might + troop.edge * shareOf(foe, troop.prey)) / powerUnit;
    const double power = static_cast<double>(troop.num * troop.power) / powerUnit * (1 + more);
    // A general without soldiers adds nothing.
    return troop.num == 0 ? 0 : power + (troop.general ? general : 0);
}

double strengthOf(const Party& party, const Party& foe) {
    double sum = 0;
    eachTroop(party, [&](const Troop& troop) { sum += strengthOf(troop, foe); });
    // At least 1, because fight divides by the strength of either side.
    return std::max(sum, 1.0);
}

// Adds the lord's buffs and the general's equipment to a troop. Attack, defence and life count alike.
void arm(Troop& troop, Player& player, Json& listed) {
    const int type = typeOf(troop);
    // Traps and towers leave here too, so the might and prey that trapsOf gave them stay as they
    // are.
    if (type < 1 || type > std::ssize(arms)) return;
    const Arm& arm = arms[type - 1];
    const Json* general = findBy(player["PlayerGeneral"], "general_id", troop.general);
    auto worn = general ? equipmentBuffs(*general, type) : std::map<std::string, int>();
    int sum = 0;
    for (const char* figure : {"_atk_plus", "_def_plus", "_life_plus"}) {
        const std::string name = std::string(arm.name) + figure;
        const int value = buff(player, name.c_str()).value;
        // Only the lord's own buffs are listed for the report, as fractions: 1500 becomes 0.15.
        // Equipment counts in the sum alone.
        if (value > 0) listed[name] = static_cast<double>(value) / powerUnit;
        sum += value + worn[name];
    }
    // The mean of the three figures: 1000, 2000 and 0 give 1000, a tenth more strength. This
    // replaces any earlier might.
    troop.might = sum / 3;
    troop.prey = arm.prey;
    troop.edge = buff(player, (std::string(arm.name) + "_restrain_plus").c_str()).value;
    troop.load = buff(player, "weight_plus");
    troop.spared = buff(player, "all_damage_reduce");
    troop.rescued = buff(player, "hurt_rate_plus");
}

// Takes a share of a side out of the fight and returns the number of the fallen.
long long strike(Party& party, double share, double deadly) {
    long long fallen = 0;
    eachTroop(party, [&](Troop& troop) {
        // Towers lose nothing, and lost traps are destroyed without wounded. Neither counts among
        // the fallen, so nobody gets kills for them.
        if (troop.kind == Troop::towers) return;
        const long long lost = std::llround(troop.spared.lowered(static_cast<double>(troop.num) * share));
        troop.dead = lost;
        if (troop.kind == Troop::traps) return;
        troop.dead = std::llround(troop.rescued.lowered(static_cast<double>(lost) * deadly));
        // The rest of the losses, so that dead and wounded add up to `lost` in spite of rounding.
        troop.wounded = lost - troop.dead;
        fallen += lost;
    });
    return fallen;
}

// Divides the kills among the troops of a side by their strength.
void credit(Party& party, const Party& foe, long long kills) {
    double strength = strengthOf(party, foe);
    eachTroop(party, [&](Troop& troop) {
        // Each troop takes its part of what is left, not of the whole, so rounding errors don't
        // pile up. Ten kills among three equal troops become 3, then 4 of the remaining 7, then 3.
        troop.kills = strength > 0 ? std::llround(static_cast<double>(kills) * strengthOf(troop, foe) / strength) : 0;
        kills -= troop.kills;
        strength -= strengthOf(troop, foe);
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
    // Asks for the type rather than the row, since a trap's id could match a soldier's. A type
    // other than 0 also means that the row exists.
    if (const data::Soldier* soldier = g_data->soldier.find(troop.soldier); typeOf(troop))
        unit.update({{"attack", soldier->attack}, {"defend", soldier->defense}, {"life", soldier->life}});
    return unit;
}

Json sideRecord(const Party& party) {
    Json players = Json::array();
    long long power = 0, num = 0, dead = 0, wounded = 0, kills = 0, powerLost = 0, trapsLost = 0;
    for (const Fighter& fighter : party.fighters) {
        Json units = Json::object();
        const long long before = power;
        for (const Troop& troop : fighter.troops) {
            kills += troop.kills;
            if (troop.kind == Troop::towers) units["tower"] = unitRecord(troop);
            if (troop.kind == Troop::traps) {
                units["trap"].push_back(unitRecord(troop));
                trapsLost += troop.dead;
            }
            if (troop.kind != Troop::soldiers) continue;
            // Numbers the unit by the entries already there, so soldiers are 1, 2, 3 only if they
            // stand before the towers and traps in the list.
            const std::string key = std::to_string(units.size() + 1);
            units[key] = unitRecord(troop);
            power += troop.num * troop.power;
            powerLost += (troop.dead + troop.wounded) * troop.power;
            num += troop.num, dead += troop.dead, wounded += troop.wounded;
        }
        players.push_back({{"player_id", fighter.id},
                           {"nick", fighter.nick},
                           {"avatar", fighter.avatar},
                           {"power", power - before},
                           {"unit", std::move(units)}});
    }
    // Throws for a side without fighters. The first one gives the side its name and avatar.
    const Fighter& leader = party.fighters.at(0);
    return {{"nick", leader.nick},
            {"avatar", leader.avatar},
            {"x", party.x},
            {"y", party.y},
            {"guild_name", party.guild},
            {"guild_short_name", party.guildShort},
            // A whole number, because the list rounds it up and the report down.
            {"power", power / powerUnit * powerUnit},
            {"power_lost", powerLost / powerUnit},
            {"soldier_num", num},
            {"kill_num", kills},
            {"killed_num", dead},
            {"injure_num", wounded},
            {"live_num", num - dead - wounded},
            {"trap_lost", trapsLost},
            {"players", std::move(players)},
            {"buff", party.buffs}};
}

}  // namespace

Troop troopOf(int general, int soldier, long long num) {
    const data::Soldier* row = g_data->soldier.find(soldier);
    // An unknown soldier has power 0, so such a troop is worth no more than its general.
    return {.general = general, .soldier = soldier, .num = num, .power = row ? row->power : 0};
}

Party partyOf(Player& player, std::vector<Troop> troops) {
    Json buffs = Json::object();
    // Has to come before the troops and the buffs are moved into the party below.
    for (Troop& troop : troops) arm(troop, player, buffs);
    const Json &lord = player["Player"], guild = player.blocks.value("Guild", Json::object());
    const auto number = [&](const char* field) { return static_cast<int>(numberIn(lord, field)); };
    // The block may be something other than an object, and then the names stay empty.
    const auto name = [&](const char* field) { return guild.is_object() ? guild.value(field, "") : ""; };
    return {{{player.id, lord.value("nick", ""), number("avatar_id"), std::move(troops)}},
            number("x"),
            number("y"),
            name("name"),
            name("short_name"),
            std::move(buffs)};
}

std::vector<Troop> trapsOf(Player& player) {
    constexpr int onTheirPrey = 5000;
    constexpr std::pair<const char*, int> types[] = {
        {"rolling_damage_addition", 2}, {"fire_arrow_damage_addition", 3}, {"rockfall_damage_addition", 1}};
    std::vector<Troop> traps;
    for (const Json& some : player["PlayerTrap"]) {
        const data::Trap* row = g_data->trap.find(numberIn(some, "trap_id"));
        if (!row) continue;
        // Relies on trap types from 1 to 3; the index isn't checked.
        const auto [damage, prey] = types[row->trap_type - 1];
        traps.push_back({.soldier = row->id,
                         .num = numberIn(some, "num"),
                         .power = row->power * powerUnit,
                         .kind = Troop::traps,
                         .might = buff(player, damage).value,
                         .prey = prey,
                         .edge = onTheirPrey});
    }
    return traps;
}

// The first fighter's nick alone decides, so a side of people needs one there. fight asks this
// only of the defender.
bool areMonsters(const Party& party) { return party.fighters.at(0).nick.empty(); }

// Strengthens the soldiers of the first fighter alone. Call it after partyOf, which sets might
// anew.
void embolden(Party& party, data::BuffValue buff) {
    for (Troop& troop : party.fighters.at(0).troops)
        if (troop.kind == Troop::soldiers) troop.might += buff.value;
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
    // One troop, and another for every 7 levels, up to four. Hall 15 gives three, with soldiers
    // 10005, 20005 and 30005, each 450 to 810 strong.
    for (int i = 0; i <= std::min(hall / 7, 3); ++i) {
        chance = mixed(chance + 1);
        const int general = g_data->general.begin()[chance % g_data->general.size()].general_original_id;
        troops.push_back(troopOf(general, (1 + i) * 10'000 + 1 + hall / 6 * 2, hall * (30 + chance % 25)));
    }
    return troops;
}

// The stronger side wins, and a tie goes to the attacker. The loser loses 45%, the winner at most
// 20%, and less the clearer the victory: at strengths of 200 to 100, closeness is 0.5 and the
// winner loses 0.2 * 0.25 = 5%. Of 1000 beaten soldiers without buffs, 450 fall: 135 die and 315
// are wounded.
Battle fight(Party attacker, Party defender) {
    constexpr double beaten = 0.45, hardWon = 0.2, deadly = 0.3;
    const double ratio = strengthOf(attacker, defender) / strengthOf(defender, attacker),
                 closeness = std::min(ratio, 1 / ratio);
    const bool won = ratio >= 1, hunt = areMonsters(defender);
    const double ofWinner = hardWon * closeness * closeness;
    // strike runs first and hands its count of the fallen to credit for the other side. It leaves
    // `num` alone, so the second pair of calls still sees the strengths from before the fight. On
    // a hunt the attacker's fallen are only wounded.
    credit(defender, attacker, strike(attacker, won ? ofWinner : beaten, hunt ? 0 : deadly));
    // Beaten monsters are struck in full, and those that fall die rather than being wounded.
    credit(attacker, defender, strike(defender, !won ? ofWinner : hunt ? 1 : beaten, hunt ? 1 : deadly));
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
