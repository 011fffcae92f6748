// The sections of a battle log. They use the rows of a mail's report, but fill them by other rules.
#include "game/warhall/battleLog.h"

#include <cmath>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/warhall.h"
#include "game/mail/MailHelper.h"
#include "game/mail/reportRows.h"
#include "kit/gameTools.h"
#include "state/BuffMode.h"
#include "state/format.h"

// The report data comes from the record's detail, the other three from the record itself. won
// holds for the number 1 and nothing else.
BattleLog::BattleLog(const data::Value& record)
    : BattleReportData(record["detail"].as<BattleReportData>()),
      kind(static_cast<int>(record["type"].integer())),
      wave(static_cast<int>(record["a_list"].integer())),
      won(record["is_win"].integer() == 1) {}

namespace battleLog {
namespace {

using namespace reportRows;
using BattleRecordView::invasion;
using BattleRecordView::stronghold;
using battleReport::Damage;
using battleReport::Unit;
using stage::loadLayout;
using SkillGroup = std::vector<GodSkillRecord>;

bool isWave(const BattleLog& log, bool right) { return !right && log.type == invasion; }

// Pairs the two columns by index and adds a row for each pair. The shorter side leaves its half
// empty: 3 entries on the left and 1 on the right make 3 rows, the last two with null on the
// right. half is told whether it works for the right side, and it runs when the row is built, not
// here.
template <class Entry, class MakeHalf>
void addColumns(Rows& rows, std::vector<Entry> left, std::vector<Entry> right, MakeHalf half) {
    for (std::size_t i = 0; i < std::max(left.size(), right.size()); ++i) {
        // Moves the entry out of the column. The column keeps its size, so the loop's limit stays
        // right.
        const auto at = [i](std::vector<Entry>& column) {
            return i < column.size() ? std::optional(std::move(column[i])) : std::nullopt;
        };
        rows.push_back([a = at(left), b = at(right), half] {
            return sideBySide(a ? half(*a, false) : nullptr, b ? half(*b, true) : nullptr);
        });
    }
}

// ---- the outcome

void showSide(Node& panel, const BattleLog& log, bool right) {
    const BattleSideData& side = right ? log.player2 : log.player1;
    // In a Castle battle the avatar tells which side is the fortress; in an invasion the right
    // side is.
    const bool fortress = log.kind == BattleSubType::Castle && side.avatar == battleReport::fortressElement;
    if (fortress || (log.kind == invasion && right))
        MailHelper::loadElementIcon(panel.get("pic"), battleReport::fortressElement);
    else if (log.kind == invasion)
        showWave(panel.get("pic"), log.wave);
    else
        loadPlayerIcon(panel.get("pic"), side.avatar);
    write(panel, "name", side.nick);
    write(panel, "label_1", g_tr("armyFightForce"));
    // Counts power in units of 10000: 50000 shows as 5.
    write(panel, "num_1", gameTools::groupedCount(battleReport::whole(std::ceil(side.power / 10000))));
    write(panel, "label_2", g_tr("soldierCounts"));
    write(panel, "num_2", gameTools::groupedCount(side.soldier_num));
}

NodePtr header(const BattleLog& log) {
    const NodePtr head = loadLayout("HistoryReport_ReportDetails_content");
    showSide(head->get("player_left"), log, false);
    showSide(head->get("player_right"), log, true);
    head->get(log.won ? "pic_win" : "pic_lose").setVisible(true);
    if (log.kind == stronghold || log.kind == invasion)
        write(*head, "note", g_tr(log.kind == invasion ? "battleType10" : "battleType9"));
    const BattleSideData &a = log.player1, &b = log.player2;
    return stack(
        {head, statistic("killEnemy", a.kill_num, b.kill_num), statistic("lostTroops", a.killed_num, b.killed_num),
         statistic("woundedTroops", a.injure_num, b.injure_num), statistic("surviveTroops", a.live_num, b.live_num),
         statistic("lostTraps", a.trap_lost, b.trap_lost)});
}

NodePtr resources(const BattleLog& log) {
    const NodePtr row = loadLayout("mail_battle_content_1");
    // currency runs along with the names, so the order of battleReport::resources has to match the
    // num_ nodes and the numbers of the icons.
    for (int currency = 1; const char* name : battleReport::resources) {
        Node& place = row->get("num_" + std::to_string(currency));
        place.get<Image>("Image_1").setPath(gameTools::getCurrencyIcon(currency++));
        // A resource that the log lacks shows as 0.
        write(place, "Text_1", gameTools::groupedCount(log.resource.contains(name) ? log.resource.at(name) : 0));
    }
    return stack({title(g_tr("Resources"), gameTools::groupedCount(battleReport::resourceTotal(log))), row});
}

NodePtr losses(const BattleLog& log) {
    const auto loss = [](const char* key, double value) {
        const NodePtr half = loadLayout("mail_battle_content_10");
        write(*half, "label", g_tr(key));
        write(*half, "num", number(value));
        half->get("arrow").setVisible(value > 0);
        return half;
    };
    const BattleSideData &a = log.player1, &b = log.player2;
    return stack({title(g_tr("powerReport")),
                  sideBySide(loss("powerLost", a.power_lost), loss("powerLost", b.power_lost)),
                  sideBySide(loss("trapLost", a.trap_lost), loss("trapLost", b.trap_lost))});
}

// ---- skills of god generals

struct Skills {
    const BattlePlayerData* owner;
    SkillGroup records;
};

// Sorts a side's skill records by player, in the order of its players. A player without records
// gets no group, and a record whose pid belongs to no player of the side is dropped.
std::vector<Skills> getGodSkill(const BattleSideData& side) {
    std::vector<Skills> groups;
    for (const BattlePlayerData& player : side.players) {
        SkillGroup records;
        for (const GodSkillRecord& record : side.godGeneralSkillArr)
            if (record.pid == player.player_id) records.push_back(record);
        if (!records.empty()) groups.push_back({&player, std::move(records)});
    }
    return groups;
}

void addSkills(Rows& rows, const BattleLog& log) {
    std::vector<Skills> left = getGodSkill(log.player1), right = getGodSkill(log.player2);
    // Without skills on either side the section is left out, title and all.
    if (left.empty() && right.empty()) return;
    rows.push_back([] { return stack({title(g_tr("godGenSkill")), title(g_tr("attack"), g_tr("defend"))}); });
    addColumns(rows, std::move(left), std::move(right), [&log](const Skills& group, bool) {
        // The row names the generals of at most 8 records, while the window behind it lists all of
        // them: 10 records give 8 names and 10 lines.
        constexpr std::size_t named = 8;
        std::string names;
        for (std::size_t i = 0; i < std::min(named, group.records.size()); ++i)
            names += (i ? "、" : "") + battleReport::generalName(group.records[i].gid);
        // The handler takes its own copy of the records but refers to the log, which skill needs
        // when the window opens.
        return playerSkills(*group.owner, g_tr("skillDesc", {{"player", names}}), [&log, records = group.records] {
            std::vector<NodePtr> lines;
            for (const GodSkillRecord& record : records)
                lines.push_back(skill(record, log, battleReport::ShownIn::battleLog));
            openDetail(g_tr("playerTroop"), lines);
        });
    });
}

// ---- troops

void BattleHeroInfoView(const BattlePlayerData& player, bool wave) {
    std::vector<NodePtr> lines;
    // A noob_protection buff other than 0 puts a notice above the troops; without buff data there
    // is none.
    if (const auto buffs = g_BuffMode->GetData())
        if (const auto protection = buffs->find("noob_protection");
            protection != buffs->end() && protection->second.v != 0) {
            lines.push_back(loadLayout("mail_battle_content_17"));
            write(*lines.back(), "label", g_tr("getOtherInfo"));
        }
    for (Unit troop : battleReport::unitList(player)) {
        // Clears the general in a copy, before the row is made from it; the check below then hides
        // the general's picture too.
        if (wave) troop.general_id = 0;
        lines.push_back(unit(troop));
        if (troop.kind == Unit::general && troop.general_id == 0) lines.back()->get("pic_general_1").setVisible(false);
        write(*lines.back(), "name_x1", g_tr("getOtherArmy", {{"num", gameTools::groupedCount(troop.revive_num)}}));
    }
    openDetail(g_tr("playerTroop"), lines);
}

NodePtr tower() {
    const NodePtr half = loadLayout("mail_battle_player");
    MailHelper::loadElementIcon(half->get("pic_general"), battleReport::towerElement);
    write(*half, "Text_name", MailHelper::elementName(battleReport::towerElement));
    // A tower has no player whose troops could be opened, so tip and button go.
    for (const char* name : {"img_tip", "Button_1"}) half->get(name).setVisible(false);
    return half;
}

// The two sides are gathered by different rules. On the left a player counts if unit is a block;
// on the right the keys of unit decide: tower adds an arrow tower, trap adds nothing, and any
// other key adds the player. A defender with tower, trap and a troop key thus gives two entries,
// the tower first.
void addTroops(Rows& rows, const BattleLog& log) {
    std::vector<const BattlePlayerData*> left, right;  // null stands for an arrow tower
    for (const BattlePlayerData& player : log.player1.players)
        if (player.unit.isBlock()) left.push_back(&player);
    for (const BattlePlayerData& player : log.player2.players) {
        bool troops = false;
        player.unit.each([&](std::string_view key, const data::Value&) {
            if (key == "tower") right.push_back(nullptr);
            troops |= key != "tower" && key != "trap";
        });
        if (troops) right.push_back(&player);
    }
    rows.push_back([] { return title(g_tr("attack"), g_tr("defense")); });
    addColumns(rows, left, right, [&log](const BattlePlayerData* player, bool isRight) {
        // Has to come before player is used, since a tower has no player.
        if (!player) return tower();
        const bool wave = isWave(log, isRight);
        NodePtr half = playerTroops(*player, [player, wave] { BattleHeroInfoView(*player, wave); });
        if (wave) showWave(half->get("pic_general"), log.wave);
        return half;
    });
}

// ---- damage

DamageBars bars(Damage damage, double scale) {
    // Percent of scale, rounded down: 50 of 200 gives 25. A scale of 0 gives 0 instead of a
    // division by zero.
    const auto percent = [scale](double value) { return scale > 0 ? std::floor(100 * value / scale) : 0; };
    return {number(damage.dealt), number(damage.taken), percent(damage.dealt), percent(damage.taken)};
}

void BattleDamageInfoView(const BattlePlayerData& player) {
    const std::vector<Unit> troops = battleReport::getDamageUnit(player);
    // The largest number dealt or taken by one troop becomes the full bar, so bars compare within
    // this player.
    double scale = 0;
    for (const Unit& troop : troops) scale = std::max({scale, *troop.doDamage, *troop.takeDamage});
    std::vector<NodePtr> lines;
    for (const Unit& troop : troops) {
        // line refers to the node itself, not to its slot in lines, so it stays valid when lines
        // grows.
        Node& line = *lines.emplace_back(loadLayout("mail_battle_content_damage_item"));
        // A general or soldier that isn't in the tables leaves its part of the row as the layout
        // has it.
        if (const data::General* general = battleReport::generalOf(troop.general_id)) {
            MailHelper::loadGeneralSoldierIcon(line.get("Image_t1"), Consts::DropType::General, general->id,
                                               troop.general_star);
            write(line, "label1", g_tr(general->general_name));
        }
        if (const data::Soldier* soldier = g_data->soldier.find(troop.soldier_id)) {
            MailHelper::loadGeneralSoldierIcon(line.get("Image_t2"), Consts::DropType::Soldier, soldier->id);
            write(line, "label2", g_tr(soldier->soldier_name));
        }
        showBars(line, bars({*troop.doDamage, *troop.takeDamage}, scale));
    }
    openDetail(g_tr("playerTroop"), lines);
}

struct Share {
    const BattlePlayerData* player;
    Damage damage;
    double scale;  // the largest number of the player's side
};

// Needs two passes, because the scale is known only after the last player. With sums of 100 dealt,
// 40 taken and 250 dealt, 80 taken, both get 250, and the first player's bars stand at 40 and 16
// percent.
std::vector<Share> getDamage(const BattleSideData& side) {
    std::vector<Share> shares;
    double largest = 0;
    for (const BattlePlayerData& player : side.players) {
        const Damage sum = battleReport::damageOf(player);
        largest = std::max({largest, sum.dealt, sum.taken});
        shares.push_back({&player, sum, 0});
    }
    for (Share& share : shares) share.scale = largest;
    return shares;
}

void addDamage(Rows& rows, const BattleLog& log) {
    rows.push_back([] { return damageTitle(g_tr("attack"), g_tr("defense")); });
    // Each side brings its own scale, so bar lengths don't compare attackers with defenders.
    addColumns(rows, getDamage(log.player1), getDamage(log.player2), [&log](const Share& share, bool isRight) {
        NodePtr half = playerDamage(*share.player, bars(share.damage, share.scale),
                                    [player = share.player] { BattleDamageInfoView(*player); });
        if (isWave(log, isRight)) showWave(half->get("pic_general"), log.wave);
        return half;
    });
}

void addBonuses(Rows& rows, const BattleLog& log) {
    rows.push_back([] { return title(g_tr("mailAttackPro"), g_tr("mailDefendPro")); });
    const std::vector<battleReport::Bonus> all = battleReport::allBonuses();
    // The same list on both sides gives a full pair for each bonus; isRight picks whose buff is
    // read.
    addColumns(rows, all, all, [&log](const battleReport::Bonus& bonus, bool isRight) {
        const data::Value& buff = (isRight ? log.player2 : log.player1).buff;
        return figure(bonus.name, battleReport::bonusText(buff[bonus.field].number()));
    });
}

}  // namespace

void showWave(Node& picture, int wave) {
    // The picture is that of the first soldier in the wave's row. With no such row, an empty list
    // or an unknown soldier it falls back to player icon 0.
    const auto* row = g_data->huangjin_attack_mob.find(wave);
    const data::Soldier* soldier =
        row && !row->type_and_count.empty() ? g_data->soldier.find(row->type_and_count[0].soldier) : nullptr;
    soldier ? MailHelper::loadResIcon(picture, soldier->img_head) : loadPlayerIcon(picture, 0);
}

// The rows are makers that build their nodes when called, and they refer to log, so log has to
// outlive them. The order of the two loops is the order of the sections.
Rows rowsOf(const BattleLog& log) {
    Rows rows;
    for (const auto section : {header, resources, losses}) rows.push_back([section, &log] { return section(log); });
    for (const auto add : {addSkills, addTroops, addDamage, addBonuses}) add(rows, log);
    return rows;
}

}  // namespace battleLog
