/*
 * Derives from a battle report the values that windows show: units, casualties, damage scales,
 * skill texts and bonus names. unitList flattens a player's nested unit data into one list, and
 * the sums of casualties, recalled soldiers and damage are built on it. Damage goes through
 * getDamageUnit first, which drops units without complete figures. The functions keep no state;
 * they read the report passed in and the game's tables, and unknown generals or players give empty
 * texts.
 */
#include "game/mail/battleReport.h"

#include "core/localization.h"
#include "data/tables.h"
#include "game/mail/reportRows.h"
#include "kit/richText.h"
#include "state/format.h"

namespace battleReport {

std::vector<Unit> unitList(const BattlePlayerData& player) {
    std::vector<Unit> units;
    player.unit.each([&](std::string_view key, const data::Value& entry) {
        // The entry under "trap" is itself a table of traps and is unpacked one level deeper. A
        // key other than "trap" and "tower" counts as a general.
        if (key != "trap")
            return units.push_back({entry.as<BattleUnitData>(), key == "tower" ? Unit::tower : Unit::general});
        entry.each([&](std::string_view, const data::Value& trap) {
            units.push_back({trap.as<BattleUnitData>(), Unit::trap});
        });
    });
    // Sorts by the order of the enum: general, tower, trap. Being stable, it keeps the report's
    // order within a kind.
    std::ranges::stable_sort(units, {}, &Unit::kind);
    return units;
}

// Callers dereference both damages of these units without a check, so the filter must keep
// demanding both.
std::vector<Unit> getDamageUnit(const BattlePlayerData& player) {
    std::vector<Unit> units = unitList(player);
    std::erase_if(units,
                  [](const Unit& unit) { return unit.kind == Unit::trap || !unit.doDamage || !unit.takeDamage; });
    return units;
}

// The values are matched by position to live, injured, kills and dead: `kill_num` counts the
// enemies killed, `killed_num` the unit's own dead.
Fate fateOf(const BattleUnitData& unit) { return {unit.live_num, unit.injure_num, unit.kill_num, unit.killed_num}; }

Fate summary(const BattlePlayerData& player) {
    Fate sum;
    for (const Unit& unit : unitList(player)) {
        // Has to come before the test for traps, which skips the rest of the sums.
        sum.kills += unit.kill_num;
        if (unit.kind == Unit::trap) continue;
        sum.live += unit.live_num;
        sum.injured += unit.injure_num;
        sum.dead += unit.killed_num;
    }
    return sum;
}

// Traps and towers are counted here too, unlike the traps' losses in summary.
long long recallTotal(const BattleSideData& side) {
    long long total = 0;
    for (const BattlePlayerData& player : side.players)
        for (const Unit& unit : unitList(player)) total += unit.revive_num;
    return total;
}

// A unit that lacks one of the two figures adds neither of them.
Damage damageOf(const BattlePlayerData& player) {
    Damage sum;
    for (const Unit& unit : getDamageUnit(player)) {
        sum.dealt += *unit.doDamage;
        sum.taken += *unit.takeDamage;
    }
    return sum;
}

DamageScales damageScales(const BattleReportData& report) {
    DamageScales scales;
    // Dealt and taken grow separately, so they can come from different units: {300, 50} and {100,
    // 200} give {300, 200}.
    const auto widen = [](Damage& scale, Damage by) {
        scale = {std::max(scale.dealt, by.dealt), std::max(scale.taken, by.taken)};
    };
    for (const BattleSideData* side : {&report.player1, &report.player2})
        for (const BattlePlayerData& player : side->players) {
            widen(scales.player, damageOf(player));
            for (const Unit& unit : getDamageUnit(player)) widen(scales.unit, {*unit.doDamage, *unit.takeDamage});
        }
    return scales;
}

long long resourceTotal(const BattleReportData& report) {
    // The amounts are ints, so the sum is kept in a wider type. Names outside `resources` count as
    // well.
    long long total = 0;
    for (const auto& [name, amount] : report.resource) total += amount;
    return total;
}

// Groups follow the order in which players first appear, and records keep their order: the pids 7,
// 9, 7 give {7, 7} and {9}.
std::vector<std::vector<GodSkillRecord>> godSkillGroups(const BattleSideData& side) {
    std::vector<std::vector<GodSkillRecord>> groups;
    for (const GodSkillRecord& record : side.godGeneralSkillArr) {
        // Reading `records[0]` is allowed because a new group gets its first record in the same
        // pass.
        const auto group = std::ranges::find(groups, record.pid, [](const auto& records) { return records[0].pid; });
        (group == groups.end() ? groups.emplace_back() : *group).push_back(record);
    }
    return groups;
}

// The pointer leads into the report's own list, so it must not be kept longer than the report.
const BattlePlayerData* findPlayer(const BattleReportData& report, long long playerId) {
    for (const BattleSideData* side : {&report.player1, &report.player2})
        for (const BattlePlayerData& player : side->players)
            if (player.player_id == playerId) return &player;
    return nullptr;
}

// The id 10072 finds row 1007201. The long long factor keeps the product from overflowing an int.
const data::General* generalOf(int originalId) { return g_data->general.find(originalId * 100LL + 1); }

std::string generalName(int originalId) {
    const data::General* general = generalOf(originalId);
    return general ? g_tr(general->general_name) : "";
}

// First chooses how to write the skill's strength, then which sentence to fill with it. An unknown
// general gives two empty texts, an unknown skill just the name.
GodSkillText getGodGeneralSkilDesc(const GodSkillRecord& info, const BattleReportData& report, ShownIn where) {
    enum { zhangYi = 10072, baiQi = 10089, tianDan = 10098, lianPo = 10106, fanJu = 10109, sunBin = 10110 };
    constexpr int percentage = 1, amount = 2;
    const data::General* general = generalOf(info.gid);
    if (!general) return {};
    const std::string name = g_tr(general->general_name);
    const data::Combat_skill* skill = g_data->combat_skill.find(general->general_combat_skill);
    if (!skill) return {name, ""};

    // The description is markup, so nicknames pass through `literal` before they go into it.
    const auto nick = [&](long long id) {
        const BattlePlayerData* player = findPlayer(report, id);
        return player ? gameTools::literal(player->nick) : "";
    };
    // `para` is a fraction: 0.125 is written as 12.50% with the two-decimal form.
    const auto percent = [&](const char* form) { return localization::fill(form, {info.para * 100}); };
    const auto& opposed = info.oppGeneralInfo;
    const long long damage = whole(info.damage.value_or(0));

    // Each of the next conditions may replace the value from before, so their order matters. The
    // battle log uses one decimal for everything that is not an amount.
    std::string force = skill->num_type == percentage ? percent("%.2f%%") : reportRows::number(info.para);
    if (where == ShownIn::battleLog && skill->num_type != amount) force = percent("%.1f%%");
    // Without an opposed general these skills ignore `num_type`: two show a percentage, and
    // tianDan shows the damage done.
    if (!opposed && (info.gid == sunBin || info.gid == baiQi)) force = percent("%.1f%%");
    if (!opposed && info.gid == tianDan) force = gameTools::groupedCount(damage);

    localization::Key text = skill->combat_info;
    // An opposed entry without a positive gid takes a general tip. With one, a failed skill of
    // fanJu or zhangYi has its own text, such as "godGenFailTips10109"; other cases keep the
    // skill's sentence.
    if (opposed && opposed->gid <= 0)
        text = info.gid == lianPo ? "godGenTips" : "godGenTips2";
    else if (opposed && !opposed->flag && (info.gid == fanJu || info.gid == zhangYi))
        text = "godGenFailTips" + std::to_string(info.gid);

    // Each sentence uses some of these parameters.
    const OpposedGeneral other = opposed.value_or(OpposedGeneral{});
    return {name, g_tr(text, {{"player", nick(info.pid)},
                              {"num", force},
                              {"num1", gameTools::groupedCount(info.num)},
                              {"damage", gameTools::groupedCount(damage)},
                              {"desc", g_tr(info.allDead ? "godGenSoldierAllDie" : "godGenSoldierSurvive")},
                              {"player1", nick(other.pid)},
                              {"name", generalName(other.gid)},
                              {"player2", nick(other.pid2)},
                              {"name1", generalName(other.gid2)},
                              {"ifsuccess", g_tr(other.flag ? "godGenWin" : "godGenLost")}})};
}

// Converting a double outside the range of long long is undefined, so such values give 0. The
// limit lies just below 2^63, about 9.22e18, and NaN fails the comparison too.
long long whole(double number) { return std::abs(number) < 9e18 ? static_cast<long long>(number) : 0; }

// The fraction of a percent is cut off: 0.158 gives "+15%".
std::string bonusText(double fraction) { return "+" + std::to_string(whole(100 * fraction)) + "%"; }

// Four kinds with three attributes give 12 entries, kind by kind, from "infantry_atk_plus" to
// "siege_life_plus".
std::vector<Bonus> kindBonuses() {
    using Named = std::pair<const char*, const char*>;
    constexpr Named kinds[] = {
        {"infantry", "infantry"}, {"cavalry", "cavalry"}, {"archer", "archer"}, {"siege", "vehicles"}};
    constexpr Named attributes[] = {
        {"_atk_plus", "%{name}attack"}, {"_def_plus", "%{name}defense"}, {"_life_plus", "%{name}Hp"}};
    std::vector<Bonus> bonuses;
    for (const auto& [prefix, kind] : kinds)
        for (const auto& [ending, attribute] : attributes)
            bonuses.push_back({std::string(prefix) + ending, g_tr(attribute, {{"name", g_tr(kind)}})});
    return bonuses;
}

std::vector<Bonus> allBonuses() {
    // Kept apart from the growing result: the loop below reads it while pushing into `bonuses`,
    // which may reallocate.
    const std::vector<Bonus> ofKinds = kindBonuses();
    std::vector<Bonus> bonuses = ofKinds;
    bonuses.push_back({"rock_atk_plus", g_tr("stoneDamageToInfantry")});
    bonuses.push_back({"wood_atk_plus", g_tr("woodDamageToCavalry")});
    bonuses.push_back({"arrow_atk_plus", g_tr("knifeDamageToArcher")});
    // The prefix joins the field of a kind, as in "citybattle_infantry_atk_plus". Together that
    // makes 12 + 3 + 24 = 39 entries.
    for (const auto& [prefix, where] : {std::pair{"citybattle_", "cityBattle"}, {"fieldbattle_", "fieldbattle"}})
        for (const Bonus& bonus : ofKinds) bonuses.push_back({prefix + bonus.field, g_tr(where) + bonus.name});
    return bonuses;
}

}  // namespace battleReport
