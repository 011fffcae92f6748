// The sections of a battle report about the armies, and the windows about one player. With one player on a side they
// list the generals; with more they list the players.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/mail/MailHelper.h"
#include "game/mail/battleSections.h"
#include "game/mail/reportRows.h"

namespace battleSections {
namespace {

using battleReport::Damage;
using battleReport::Unit;
using SkillGroup = std::vector<GodSkillRecord>;

std::string sideTitle(bool attacks) { return g_tr(attacks ? "attack" : "defense"); }
// The left column belongs to player1, so its title follows `report.attack` and the right one takes
// the opposite role.
NodePtr sideTitles(const Report& report) {
    return reportRows::title(sideTitle(report.attack), sideTitle(!report.attack));
}

template <class List, class MakeHalf>
Section twoColumns(NodePtr head, List left, List right, MakeHalf makeHalf, double pause = 0) {
    // Both lengths are read before the lists are moved into the row function below. The longer
    // list sets the number of rows: 3 units against 5 give 5 rows, and `pair` is then asked for
    // indexes past the end of the shorter list.
    const std::size_t rows = std::max(left.size(), right.size());
    // The function owns its lists, because Run asks for the rows later, after the section function
    // has returned.
    auto row = [left = std::move(left), right = std::move(right), makeHalf](std::size_t index) {
        return reportRows::pair(left, right, index, makeHalf);
    };
    return {std::move(head), rows, std::move(row), pause};
}

// The larger count decides for both sides: one player against three is listed by player on the
// left as well. The result is 0 when neither side has players.
std::size_t playersASide(const Report& report) {
    return std::max(report.player1.players.size(), report.player2.players.size());
}

// An empty list gives a default T, so callers need no check of their own for a side without
// players or skills.
template <class T>
T firstOf(const std::vector<T>& list) {
    return list.empty() ? T{} : list.front();
}

// ---- skills

BattlePlayerData ownerOf(const SkillGroup& group, const Report& report) {
    // A group has at least one record, since godSkillGroups opens one just to put a record in it.
    // If the report lacks the player, the heading still gets the id, with an empty name and avatar
    // 1.
    const BattlePlayerData* player = battleReport::findPlayer(report, group[0].pid);
    return player ? *player : BattlePlayerData{.player_id = group[0].pid, .nick = "", .avatar = 1, .unit = {}};
}

// Joins the names of a group's generals into one line. The result is empty when no record has a
// general with a name.
std::string whoUsedSkills(const SkillGroup& group) {
    constexpr std::size_t named = 6;
    std::string names;
    for (std::size_t i = 0; i < group.size(); ++i) {
        const std::string name = battleReport::generalName(group[i].gid);
        if (name.empty()) continue;
        // The limit counts positions in the group, so records skipped for lack of a name use it up
        // too. With 8 named generals, the one at index 6 adds the dots and ends the loop.
        if (i >= named) {
            names += "...";
            break;
        }
        names += (names.empty() ? "" : "、") + name;
    }
    return names.empty() ? "" : "|<#184,50,42#>" + names + "|" + g_tr("useGodSkill");
}

void MailContentBattleGodSkillDetail(const SkillGroup& group, const Report& report) {
    std::vector<NodePtr> halves;
    for (const GodSkillRecord& record : group) halves.push_back(reportRows::skill(record, report));
    reportRows::openDetail(reportRows::headingOf(ownerOf(group, report), report.type), halves);
}

// ---- troops and damage

void MailContentBattlePlayerDetail(const BattlePlayerData& player, const Report& report) {
    std::vector<NodePtr> halves;
    // The tower and the traps are listed too, behind the generals, in the order of unitList.
    for (const Unit& unit : battleReport::unitList(player)) halves.push_back(reportRows::unit(unit, true));
    reportRows::openDetail(reportRows::headingOf(player, report.type), halves);
}

// Both damages of the unit must be present, as they are dereferenced here; getDamageUnit ensures
// that. The scale comes from the whole report, so bars in the windows of different players can be
// compared.
NodePtr damageInDetail(const Unit& unit, const Report& report, Damage scale) {
    using reportRows::write;
    const NodePtr half = stage::loadLayout("mail_battle_content_damage_item");
    if (const data::General* general = battleReport::generalOf(unit.general_id)) {
        MailHelper::loadGeneralSoldierIcon(half->get("Image_t1"), Consts::DropType::General, general->id,
                                           unit.general_star);
        write(*half, "label1", g_tr(general->general_name));
    }
    // Monsters may come with neither a general nor a soldier id; a plain soldier then supplies the
    // picture and the name.
    const bool monsters = report.againstNpc() && unit.soldier_id == 0 && unit.general_id == 0;
    if (const data::Soldier* soldier = g_data->soldier.find(monsters ? MailHelper::plainSoldier : unit.soldier_id)) {
        MailHelper::loadGeneralSoldierIcon(half->get("Image_t2"), Consts::DropType::Soldier, soldier->id);
        write(*half, "label2", g_tr(soldier->soldier_name));
    }
    reportRows::DamageBars bars = reportRows::barsOf({*unit.doDamage, *unit.takeDamage}, scale);
    // These texts replace the ones from barsOf, so they have to be set before showBars.
    bars.dealt = reportRows::number(*unit.doDamage);
    bars.taken = reportRows::number(*unit.takeDamage);
    reportRows::showBars(*half, bars);
    return half;
}

void MailContentBattleDamageDetail(const BattlePlayerData& player, const Report& report, Damage scale) {
    std::vector<NodePtr> halves;
    for (const Unit& unit : battleReport::getDamageUnit(player)) halves.push_back(damageInDetail(unit, report, scale));
    reportRows::openDetail(reportRows::headingOf(player, report.type), halves);
}

}  // namespace

Section getGodSkillItem(const Report& report) {
    const auto left = battleReport::godSkillGroups(report.player1),
               right = battleReport::godSkillGroups(report.player2);
    // An empty section has neither head nor rows, so Run adds nothing to the list and goes on to
    // the next one.
    if (report.atDoorOrBase || (left.empty() && right.empty())) return {};
    const NodePtr title = reportRows::title(g_tr("godGenSkill"));
    // With at most one skill user on a side, the records themselves are the rows: one player with
    // 3 records gives 3 rows. Otherwise a row stands for a player, and the single records move to
    // the detail window.
    if (left.size() <= 1 && right.size() <= 1)
        return twoColumns(title, firstOf(left), firstOf(right),
                          [&report](const GodSkillRecord& record, bool) { return reportRows::skill(record, report); });
    return twoColumns(
        reportRows::stack({title, sideTitles(report)}), left, right, [&report](const SkillGroup& group, bool) {
            // The button's action copies the group but refers to the report, which therefore has
            // to outlive the rows. Run keeps it as a member for that reason.
            return reportRows::playerSkills(ownerOf(group, report), whoUsedSkills(group),
                                            [&report, group] { MailContentBattleGodSkillDetail(group, report); });
        });
}

Section getTroopInfoItem(const Report& report) {
    // Run waits this long before it adds a player's row. Rows of single units use the default of
    // 0.
    constexpr double betweenPlayers = 0.15;
    if (report.atDoorOrBase) return {};
    const auto &left = report.player1.players, &right = report.player2.players;
    // With no players at all the test fails and the code below returns the titles without rows.
    if (playersASide(report) == 1)
        return twoColumns(sideTitles(report), battleReport::unitList(firstOf(left)),
                          battleReport::unitList(firstOf(right)),
                          [](const Unit& unit, bool) { return reportRows::unit(unit); });
    const auto half = [&report](const BattlePlayerData& player, bool) {
        return reportRows::playerTroops(player, [&report, player] { MailContentBattlePlayerDetail(player, report); });
    };
    return twoColumns(sideTitles(report), left, right, half, betweenPlayers);
}

Section getDamageInfoItem(const Report& report) {
    // Unlike the troops, this section drops even its title when there are no players.
    if (report.atDoorOrBase || playersASide(report) == 0) return {};
    const auto &left = report.player1.players, &right = report.player2.players;
    // Computed once from both sides and copied into the row functions, which run later. Rows of
    // players use the larger player scale, rows of units the unit scale.
    const battleReport::DamageScales scales = battleReport::damageScales(report);
    const NodePtr title = reportRows::damageTitle(sideTitle(report.attack), sideTitle(!report.attack));
    if (playersASide(report) > 1)
        return twoColumns(title, left, right, [&report, scales](const BattlePlayerData& player, bool) {
            return reportRows::playerDamage(
                player, reportRows::barsOf(battleReport::damageOf(player), scales.player),
                [&report, player, scales] { MailContentBattleDamageDetail(player, report, scales.unit); });
        });
    const auto half = [&report, scales](const Unit& unit, bool isRight) {
        // Monsters stand on the right. There the plain soldier replaces the unit's id even if it
        // has one, unlike in damageInDetail.
        const int soldierId = isRight && report.againstNpc() ? MailHelper::plainSoldier : unit.soldier_id;
        const data::Soldier* soldier = g_data->soldier.find(soldierId);
        // An unknown soldier leaves the whole name empty, the general's part included.
        const std::string name =
            soldier ? battleReport::generalName(unit.general_id) + " " + g_tr(soldier->type_name) : "";
        return reportRows::unitDamage(soldierId, name,
                                      reportRows::barsOf({*unit.doDamage, *unit.takeDamage}, scales.unit));
    };
    return twoColumns(title, battleReport::getDamageUnit(firstOf(left)), battleReport::getDamageUnit(firstOf(right)),
                      half);
}

Section getTroopAttrItem(const Report& report) {
    if (report.onBattleMap) return {};
    const auto title = [](bool attacks) { return g_tr(attacks ? "mailAttackPro" : "mailDefendPro"); };
    // The whole section is its head, so it appears in one step without rows to wait for.
    return {reportRows::stack({reportRows::title(title(report.attack), title(!report.attack)),
                               reportRows::bonuses(report.player1.buff, report.player2.buff)})};
}

}  // namespace battleSections
