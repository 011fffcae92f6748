/*
 * Turns the data of a scout mail into the sections of its window. show decodes the mail and adds
 * who wrote it, the level of the watchtower and the time of writing; the resulting Report goes to
 * one builder per section. Apart from the header, the builders decide from the target, the level
 * and the blocks present whether they have anything to show, and return null if not. Reports about
 * foreign scouts take the same path, but the sections on resources, wall, troops, traps and help
 * are only built for the player's own scouts.
 */
#include "game/mail/spyReport.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/mail/MailHelper.h"
#include "game/mail/reportRows.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "state/format.h"

namespace spyReport {
namespace {

using reportRows::stack;
using reportRows::write;
using stage::loadLayout;

// The level of the watchtower from which on a detail is visible.
namespace from {
// Compared with >=, so the level named here already shows the detail. Some details come in two
// stages: from 7 to 34 the number of traps is worded as approximate, and from 35 on it is exact
// and split by kind. The first stage must stay below its exact one, since the builders test them
// in this order.
constexpr int troops = 4, fuzzyArmies = 7, traps = 7, help = 10, soldierKinds = 13, exactArmies = 16, helpers = 16,
              helpersGenerals = 19, helpersSoldiers = 23, exactTroops = 27, wallGeneral = 31, exactTraps = 35,
              exactHelp = 39, bonuses = 44, skills = 50;
}

// The decoded data with the facts that the builders need for their decisions. show fills it as an
// aggregate, base first and then the members in this order, so a change to the members must be
// repeated there.
struct Report : SpyReportData {
    bool own;  // whether the player's own scouts wrote it
    // The result of revealLevel, compared with the thresholds in `from`.
    int level;
    // When the mail was created. getSkillInfoItem measures the remaining times from here.
    long long written;

    // False for any report about foreign scouts, whatever its type, so one call tests both the
    // author and the target.
    bool ownOf(std::initializer_list<int> kinds) const { return own && std::ranges::count(kinds, type) > 0; }
};

NodePtr title(const char* key, const std::string& total = {}) { return reportRows::title(g_tr(key), total); }

std::string about(long long count) { return g_tr("about%{count}", {{"count", gameTools::groupedCount(count)}}); }
// A count of 0 is written plainly even at a level that allows no exact number. Below that level,
// 1,500 gets the "about" wording.
std::string total(long long count, bool exact) {
    return exact || count <= 0 ? gameTools::groupedCount(count) : about(count);
}

// `picture` is the resource id that getResPath turns into a path.
struct Cell {
    int picture;
    std::string text;
};
// Every third cell starts a new row, so cell 3, the fourth, becomes cell_1 of the second row. An
// empty list gives null, which stack leaves out without a gap.
NodePtr inThrees(const std::vector<Cell>& cells) {
    constexpr std::size_t columns = 3;
    std::vector<NodePtr> rows;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (i % columns == 0) rows.push_back(loadLayout("mail_spy_troop_item_2"));
        Node& cell = rows.back()->get("cell_" + std::to_string(i % columns + 1));
        cell.setVisible(true);
        cell.get<Image>("pic").setPath(resManager::getResPath(cells[i].picture));
        write(cell, "text", cells[i].text);
    }
    return rows.empty() ? nullptr : stack(rows);
}

// Callers hide details through the arguments: without `withSoldiers` the soldier isn't even looked
// up, and without `count` that label isn't written. Ids that the tables don't know leave their
// picture and name as the layout has them.
NodePtr armyHalf(const SpiedArmy& army, bool withSoldiers, std::optional<long long> count) {
    const NodePtr half = loadLayout("mail_spy_content_2");
    if (const data::General* general = battleReport::generalOf(army.general_id)) {
        MailHelper::loadGeneralSoldierIcon(half->get("pic_general"), Consts::DropType::General, general->id,
                                           army.general_star);
        write(*half, "name_general", g_tr(general->general_name));
    }
    if (const data::Soldier* soldier = withSoldiers ? g_data->soldier.find(army.soldier_id) : nullptr) {
        MailHelper::loadGeneralSoldierIcon(half->get("pic_soldier"), Consts::DropType::Soldier, soldier->id);
        write(*half, "name_soldier", g_tr(soldier->soldier_name));
    }
    if (count) write(*half, "count", gameTools::groupedCount(*count));
    return half;
}

// Opened by the button in helperHalf, which is visible from level 19 on. Up to level 22 the window
// shows just the generals, from 23 on their soldiers too, and from 39 on also the counts.
void MailContentSpyPlayerDetail(const std::vector<SpiedArmy>& armies, int level) {
    std::vector<NodePtr> halves;
    for (const SpiedArmy& army : armies)
        halves.push_back(
            armyHalf(army, level >= from::helpersSoldiers,
                     level >= from::exactHelp ? std::optional<long long>(army.soldier_num) : std::nullopt));
    reportRows::openDetail(g_tr("assistTroop"), halves);
}

// ---- the sections

NodePtr getHeaderInfoItem(const Report& report) {
    const NodePtr row = loadLayout("mail_spy_content_0");
    Node& picture = row->get("pic");
    std::pair<std::string, std::string> lines;
    // The portrait is that of the scouts' sender in a foreign report, and that of the scouted
    // player in an own report about a city. Other own reports show the map element instead. If
    // that element is unknown, both lines stay empty, and the place is left out as well.
    if (!report.own || report.type == SpyType::Normal) {
        loadPlayerIcon(picture, report.target_player.avatar_id);
        lines = report.own ? std::pair{g_tr("spyReport"), g_tr("%{name}_info", {{"name", report.target_player.nick}})}
                           : detectedWords(report);
    } else if (g_data->map_element.find(report.map_element_id)) {
        MailHelper::loadElementIcon(picture, report.map_element_id);
        lines.first =
            report.type == SpyType::Castle
                ? MailHelper::withGuild(report.guild_short_name, MailHelper::elementName(report.map_element_id))
                : g_tr("detectSuccess");
    }
    write(*row, "first", lines.first);
    write(*row, "second", lines.second);
    if (report.own && !lines.first.empty())
        MailHelper::addUnderLineForLabel(row->get<Label>("place"), report.x, report.y);
    // Comes last because the texts written above can change the widths that the arrangement
    // depends on.
    row->get<Panel>("line").arrange();
    return row;
}

NodePtr getResourceInfoItem(const Report& report) {
    if (!report.ownOf({SpyType::Normal, SpyType::Resource}) || !report.resource) return nullptr;
    const NodePtr table = loadLayout("mail_spy_content_1");
    // The names are matched to currencies by position: the first belongs to row_1, to the icon of
    // currency 1 and to the text assets1. Reordering battleReport::resources would put amounts
    // beside the wrong names.
    for (int currency = 1; const char* name : battleReport::resources) {
        // A resource that the report doesn't mention counts as 0.
        const auto amount = [&](const auto& all) {
            return gameTools::groupedCount(all.contains(name) ? all.at(name) : 0);
        };
        Node& row = table->get("row_" + std::to_string(currency));
        row.get<Image>("icon").setPath(gameTools::getCurrencyIcon(currency));
        // Moves on to the next currency, so uses of the current number must stand above this line.
        write(row, "name", g_tr("assets" + std::to_string(currency++)));
        write(row, "owned", amount(report.resource->owned));
        write(row, "no_collection", amount(report.resource->no_collection));
    }
    return table;
}

NodePtr getWallDefenceItem(const Report& report) {
    // A castle reports a single durability, while a city's wall shows its current and its maximum
    // value, such as 1,200/5,000.
    if (report.ownOf({SpyType::Castle})) return title("defenseValue", gameTools::groupedCount(report.durability));
    if (!report.ownOf({SpyType::Normal})) return nullptr;
    return title("defenseValue",
                 gameTools::groupedCount(report.wall.current) + "/" + gameTools::groupedCount(report.wall.max));
}

// Puts the wall general into a SpiedArmy so that armyHalf can draw it, without soldiers and
// without a count. The title says "none" for an id of 0 or less; an id that the table doesn't know
// leaves the title alone.
NodePtr wallGeneral(const SpiedTroop& troop) {
    const SpiedArmy general{.general_id = troop.wall_general_id, .general_star = troop.general_star};
    return stack({title("garrisonGenerals", troop.wall_general_id > 0 ? "" : g_tr("none")),
                  battleReport::generalOf(general.general_id) ? armyHalf(general, false, {}) : nullptr});
}

// Call it only if remain_army is a list. Each count is multiplied and made whole before it is
// added, so the total in the title matches the cells: 10 and 20 with a factor of 1.5 give 15, 30
// and a total of 45. Soldiers missing from the table count in neither.
NodePtr reserve(const SpiedTroop& troop) {
    std::vector<Cell> cells;
    double sum = 0;
    for (const SpiedCount& entry : troop.remain_army.as<std::vector<SpiedCount>>())
        if (const data::Soldier* soldier = g_data->soldier.find(entry.soldier_id)) {
            const long long count = battleReport::whole(entry.num * troop.multi_number);
            cells.push_back({soldier->img_type, g_tr(soldier->soldier_name) + "x" + gameTools::groupedCount(count)});
            sum += static_cast<double>(count);
        }
    return stack({title("remainTroop", gameTools::groupedCount(battleReport::whole(sum))), inThrees(cells)});
}

NodePtr getDefenceTroopItem(const Report& report) {
    if (!report.own || !report.troop || report.level < from::troops) return nullptr;
    const SpiedTroop& troop = *report.troop;
    // Soldier counts must pass through here, because the report holds them without the factor: 200
    // with a factor of 1.5 is shown as 300. The number of armies below is not multiplied.
    const auto shown = [&](int count) { return battleReport::whole(count * troop.multi_number); };
    const bool city = report.type == SpyType::Normal, exact = report.level >= from::exactTroops;

    std::vector<NodePtr> parts;
    if (city && report.level >= from::wallGeneral) parts.push_back(wallGeneral(troop));
    if (city && troop.remain_army.isList()) parts.push_back(reserve(troop));
    if (report.ownOf({SpyType::Castle, SpyType::KingFight}) && report.level >= from::fuzzyArmies)
        parts.push_back(
            title("armyCounts",
                  gameTools::groupedCount(report.level >= from::exactArmies ? troop.army_num : troop.army_num_fuzzy)));
    parts.push_back(title("defenseTroop", total(shown(troop.total_num), exact)));

    std::vector<NodePtr> armies;
    // The armies are listed with generals and soldiers as soon as the section appears. Only their
    // counts wait for level 27.
    for (const SpiedArmy& army : troop.army.player_army)
        armies.push_back(armyHalf(army, true, exact ? std::optional(shown(army.soldier_num)) : std::nullopt));
    parts.push_back(reportRows::inTwoColumns(armies));

    std::vector<Cell> kinds;
    for (const SpiedCount& entry : troop.soldier)
        if (const data::Soldier* soldier = g_data->soldier.find(entry.soldier_id))
            kinds.push_back({soldier->img_type, g_tr(soldier->soldier_name)});
    // These cells name the kinds of soldiers without numbers. They depend on a level of their own
    // and not on `exact`.
    if (report.level >= from::soldierKinds) parts.push_back(inThrees(kinds));
    return stack(parts);
}

NodePtr getTrapInfoItem(const Report& report) {
    if (!report.ownOf({SpyType::Normal, SpyType::Castle, SpyType::Resource}) || !report.trap ||
        report.level < from::traps)
        return nullptr;
    // Below level 35 the kinds stay hidden along with the exact number, so the title is the whole
    // section.
    if (report.level < from::exactTraps) return title("trap", about(report.trap->total_num));
    std::vector<Cell> cells;
    for (const SpiedCount& entry : report.trap->detail)
        if (const data::Trap* trap = g_data->trap.find(entry.trap_id))
            cells.push_back({trap->img_head, g_tr(trap->trap_name) + "x" + gameTools::groupedCount(entry.num)});
    // The total is the report's own number and not the sum of the cells, which leave out traps
    // that the table doesn't know.
    return stack({title("trap", gameTools::groupedCount(report.trap->total_num)), inThrees(cells)});
}

NodePtr helperHalf(const SpiedHelper& helper, int level) {
    const NodePtr half = loadLayout("mail_battle_content_8");
    loadPlayerIcon(half->get("pic"), helper.avatar_id);
    write(*half, "name", helper.nick);
    write(*half, "level", "Lv." + std::to_string(helper.level));
    long long soldiers = 0;
    for (const SpiedArmy& army : helper.army) soldiers += army.soldier_num;
    if (level >= from::exactHelp) write(*half, "count", gameTools::groupedCount(soldiers));
    half->get("btn_detail").setVisible(level >= from::helpersGenerals);
    // The armies are copied into the callback, since the report is local to show and no longer
    // exists when the button is tapped.
    Bound::actOn(half->get("btn_detail"), [armies = helper.army, level] { MailContentSpyPlayerDetail(armies, level); });
    return half;
}

NodePtr getAssistTroopItem(const Report& report) {
    // For a resource field the level is capped at 10. That still passes the first threshold but
    // none of the later ones, so even a watchtower of level 40 tells only an approximate total
    // there.
    const int level = report.type == SpyType::Resource ? std::min(report.level, from::help) : report.level;
    if (!report.ownOf({SpyType::Normal, SpyType::Resource}) || !report.help_army || level < from::help) return nullptr;
    const SpiedHelp& help = *report.help_army;
    const NodePtr head = title("assistTroop", total(help.total_num, level >= from::exactHelp));
    if (level < from::helpers) return head;
    // From level 16 on the section depends on the list of helpers. Without it, the total isn't
    // shown either.
    if (!help.detail) return nullptr;
    std::vector<NodePtr> helpers;
    for (const SpiedHelper& helper : *help.detail) helpers.push_back(helperHalf(helper, level));
    return stack({head, reportRows::inTwoColumns(helpers)});
}

NodePtr getTalentScienceItemEx(const Report& report) {
    // This field serves as the sign that the block of bonuses is filled. The author of the report
    // isn't tested here, nor in getSkillInfoItem.
    if (!report.buff.has("infantry_atk_plus") || report.level < from::bonuses) return nullptr;
    std::vector<battleReport::Bonus> bonuses = battleReport::kindBonuses();
    bonuses.push_back({"rockfall_damage_addition", g_tr("stoneDamageToInfantry")});
    bonuses.push_back({"rolling_damage_addition", g_tr("woodDamageToCavalry")});
    bonuses.push_back({"fire_arrow_damage_addition", g_tr("knifeDamageToArcher")});
    std::vector<NodePtr> halves;
    for (const battleReport::Bonus& bonus : bonuses)
        if (const double value = report.buff[bonus.field].number(); value > 0)
            halves.push_back(reportRows::figure(bonus.name, battleReport::bonusText(value)));
    return stack({title("attribute"), reportRows::inTwoColumns(halves)});
}

NodePtr getSkillInfoItem(const Report& report) {
    if (report.master_skill.empty() || report.level < from::skills) return nullptr;
    std::vector<NodePtr> halves;
    for (const SpiedSkill& skill : report.master_skill) {
        if (skill.enable <= 0) continue;
        // The vector owns the half, and the reference is to the node itself, so it stays valid
        // when the vector grows.
        Node& half = *halves.emplace_back(loadLayout("mail_battle_content_9"));
        if (const data::Talent* talent = g_data->talent.find(skill.talent_id)) {
            half.get<Image>("pic").setPath(resManager::getResPath(talent->img));
            write(half, "name", g_tr(talent->talent_name));
        }
        // Measured from the creation of the mail and not from now, so the text keeps telling the
        // state at that moment. With next_time 5000 and a mail written at 4400, 600 seconds are
        // left; a time already passed gives 0.
        const long long left =
            std::max(0LL, battleReport::whole(skill.next_time - static_cast<double>(report.written)));
        write(half, "time", gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
    }
    return stack({title("talent"), reportRows::inTwoColumns(halves)});
}

}  // namespace

// A level stored in the report wins. Without one, the level is asked for at each opening, so the
// same mail can show more after it has risen.
int revealLevel(const SpyReportData& report) {
    return report.build_level ? *report.build_level : MailHelper::getTowerLevel();
}

std::pair<std::string, std::string> detectedWords(const SpyReportData& report) {
    const auto words = [&](const char* heading, const char* sentence) {
        return std::pair{g_tr(heading), g_tr(sentence, {{"name", report.target_player.nick}})};
    };
    if (report.type == SpyType::Normal) return words("castleWasDetected", "%{name}SpyYourCastle");
    if (report.type == SpyType::Resource) return words("resourceWasDetected", "%{name}SpyYourResource");
    if (report.type == SpyType::JuDian) return words("juDidanWasDetected", "%{name}SpyYourJudian");
    return {};
}

void show(ListView& list, const Mail& mail) {
    const auto seen = mail.data.as<SpyReportData>();
    const Report report{seen, mail.type == MailType::Detect, revealLevel(seen), mail.create_time};
    // The order of this list is the order on the screen. A new section needs a builder with the
    // same signature that returns null when it has nothing to show.
    for (const auto build : {getHeaderInfoItem, getResourceInfoItem, getWallDefenceItem, getDefenceTroopItem,
                             getTrapInfoItem, getAssistTroopItem, getTalentScienceItemEx, getSkillInfoItem})
        if (const NodePtr section = build(report)) list.append(section);
}

}  // namespace spyReport
