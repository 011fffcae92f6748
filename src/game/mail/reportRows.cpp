/*
 * Builds the rows and halves that battle and scout reports are put together from. A half is a
 * loaded layout filled with texts, icons and bars; sideBySide sets two halves in a row of fixed
 * width, and stack puts rows under one another. The helpers in the unnamed namespace fill what
 * several halves have in common. The builders keep no state: they read the static tables and the
 * current player, and hand back a node that the caller has to place.
 */
#include "game/mail/reportRows.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/mail/MailHelper.h"
#include "kit/BaseLayer.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace reportRows {
namespace {

namespace DropType = Consts::DropType;
using battleReport::Unit;
using MailHelper::loadGeneralSoldierIcon;
using stage::loadLayout;

// The window behind openDetail. The halves go straight into the list without sideBySide, so each
// is an entry of its own.
class DetailPop : public BaseLayer {
public:
    DetailPop(const std::string& heading, const std::vector<NodePtr>& halves) {
        loadUI("mail_battle_content_pop");
        closeOn("btn_close");
        setText("title", heading);
        for (const NodePtr& half : halves) ui<ListView>("ListView_1").append(half);
    }
};

NodePtr sidesNamed(std::string_view layout, std::string_view left, std::string_view right) {
    const NodePtr row = loadLayout(layout);
    write(*row, "label_attack", left);
    write(*row, "label_defense", right);
    return row;
}

// If no player data is held, nobody counts as the own player.
bool isOwn(const BattlePlayerData& player) {
    const auto me = g_PlayerMode->held();
    return me && me->id == player.player_id;
}

// Needs label_1 to label_4 in the layout. The halves of unit and playerTroops both have them, so
// one unit and a whole player show their losses in the same order.
void showFate(Node& half, const battleReport::Fate& fate) {
    write(half, "label_1", g_tr("survive%{val}", {{"val", gameTools::groupedCount(fate.live)}}));
    write(half, "label_2", g_tr("damage%{val}", {{"val", gameTools::groupedCount(fate.injured)}}));
    write(half, "label_3", g_tr("kill%{val}", {{"val", gameTools::groupedCount(fate.kills)}}));
    write(half, "label_4", g_tr("killed%{val}", {{"val", gameTools::groupedCount(fate.dead)}}));
}

// The common part of the halves about a whole player. The layout must contain pic_general,
// Text_name, img_tip and Button_1. It takes `detail` by reference because playerTroops still needs
// it afterwards for a binding of its own.
NodePtr playerHalf(std::string_view layout, const BattlePlayerData& player, const Detail& detail) {
    const NodePtr half = loadLayout(layout);
    loadPlayerIcon(half->get("pic_general"), player.avatar);
    write(*half, "Text_name", player.nick);
    half->get("img_tip").setVisible(isOwn(player));
    Bound::actOn(half->get("Button_1"), detail, Taps::silent);
    return half;
}

// A general that isn't in the table gets an icon with id 0. The soldier's picture has three cases:
// a known soldier shows its own, an unknown one shows plainSoldier if `standIn` is set, and
// otherwise the picture stays as the layout has it.
void showGeneralsTroop(Node& half, const Unit& unit, bool standIn) {
    const data::General* general = battleReport::generalOf(unit.general_id);
    loadGeneralSoldierIcon(half.get("pic_general_1"), DropType::General, general ? general->id : 0, unit.general_star);
    write(half, "name_general", battleReport::generalName(unit.general_id));
    if (unit.revive_num > 0)
        write(half, "name_x1", g_tr("recallNum", {{"num", gameTools::groupedCount(unit.revive_num)}}));

    Node& picture = half.get("pic_general_2");
    const data::Soldier* soldier = g_data->soldier.find(unit.soldier_id);
    if (soldier || standIn)
        loadGeneralSoldierIcon(picture, DropType::Soldier, soldier ? soldier->id : MailHelper::plainSoldier);
    if (soldier) write(half, "name_general_0", g_tr(soldier->soldier_name));
    // Attached even if no soldier was found, with the raw id and the values from the report.
    MailHelper::showSoldierAttrTips(picture, unit.soldier_id, unit.attack, unit.defend, unit.life);
}

}  // namespace

// Only a value that survives the conversion to a whole number unchanged is grouped. 0.5 can't
// equal any whole number, so it is written with its fraction.
std::string number(double value) {
    const long long whole = battleReport::whole(value);
    return static_cast<double>(whole) == value ? gameTools::groupedCount(whole) : localization::fill("%s", {value});
}

// ---- rows

NodePtr stack(const std::vector<NodePtr>& parts, double gap) {
    const auto column = std::make_shared<Panel>();
    // Lets builders return null for a part that has nothing to show, without a test at each
    // caller.
    for (const NodePtr& part : parts)
        if (part) column->add(part);
    column->setArrangement(
        {.flow = stage::Arrangement::Flow::column, .gap = {gap, gap}, .fitWidth = true, .fitHeight = true});
    // Arranged before it is returned, so that the column has its size when sideBySide or an outer
    // stack reads it.
    column->arrange();
    return column;
}

// The row is as high as its higher half, and a missing half counts as 0. Halves of 60 and 90 give
// a row of 90, with the lower one offset by 30. The right half starts at 912 - 452 = 460, which
// leaves 8 points between the two.
NodePtr sideBySide(NodePtr left, NodePtr right) {
    const auto row = std::make_shared<Node>();
    row->setSize({width, std::max(left ? left->height() : 0, right ? right->height() : 0)});
    if (left) stage::putCorner(*row->add(left), {0, row->height() - left->height()});
    if (right) stage::putCorner(*row->add(right), {width - halfWidth, row->height() - right->height()});
    return row;
}

// Fills the rows from left to right: three halves give the pairs (0, 1) and (2, null). An empty
// list gives an empty column and not null.
NodePtr inTwoColumns(const std::vector<NodePtr>& halves) {
    std::vector<NodePtr> rows;
    for (std::size_t i = 0; i < halves.size(); i += 2)
        rows.push_back(sideBySide(halves[i], i + 1 < halves.size() ? halves[i + 1] : nullptr));
    return stack(rows);
}

NodePtr title(std::string_view left, std::string_view right) {
    return sidesNamed("mail_battle_content_2_1", left, right);
}

NodePtr damageTitle(std::string_view left, std::string_view right) {
    return sidesNamed("mail_battle_content_11", left, right);
}

NodePtr statistic(const std::string& key, long long left, long long right) {
    const std::string name = g_tr(key) + ":";
    return sideBySide(figure(name, gameTools::groupedCount(left)), figure(name, gameTools::groupedCount(right)));
}

NodePtr bonuses(const data::Value& leftBuff, const data::Value& rightBuff) {
    std::vector<NodePtr> halves;
    // Left and right values are pushed in turn, so inTwoColumns puts both sides of one bonus into
    // the same row. No value may be left out here, not even a zero, because all later halves would
    // then change sides.
    for (const battleReport::Bonus& bonus : battleReport::allBonuses())
        for (const data::Value* buff : {&leftBuff, &rightBuff})
            halves.push_back(figure(bonus.name, battleReport::bonusText((*buff)[bonus.field].number())));
    return inTwoColumns(halves);
}

NodePtr gifts(std::span<const data::DropTriple> items) {
    constexpr std::size_t slots = 6;
    std::vector<NodePtr> rows;
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Every sixth item starts a new row. Item 6, the seventh, loads the second row and goes
        // into its pic_1.
        if (i % slots == 0) rows.push_back(loadLayout("mail_system_content_gift"));
        Node& slot = rows.back()->get("pic_" + std::to_string(i % slots + 1));
        slot.setVisible(true);
        // A count below 1 is raised to 1 for the icon.
        const DropItemView* icon = showIcon(slot.get("icon"), {items[i].type, items[i].id, std::max(1, items[i].num)});
        write(slot, "name", icon->getName());
    }
    return stack(rows);
}

// ---- halves

NodePtr figure(std::string_view name, std::string_view value) {
    const NodePtr half = loadLayout("mail_battle_content_16");
    write(*half, "label", name);
    write(*half, "num", value);
    return half;
}

// The losses are shown for each kind of unit; only the picture and the name depend on the kind.
// Whatever is neither a general nor a tower is looked up as a trap, whose id stands in soldier_id.
// If the table doesn't know that id, picture and name stay as the layout has them.
NodePtr unit(const Unit& unit, bool standIn) {
    const NodePtr half = loadLayout("mail_battle_content_5");
    showFate(*half, battleReport::fateOf(unit));
    Node& picture = half->get("pic_general_1");
    if (unit.kind == Unit::general) {
        showGeneralsTroop(*half, unit, standIn);
    } else if (unit.kind == Unit::tower) {
        MailHelper::loadElementIcon(picture, battleReport::towerElement);
        write(*half, "name_general", MailHelper::elementName(battleReport::towerElement));
    } else if (const data::Trap* trap = g_data->trap.find(unit.soldier_id)) {
        loadGeneralSoldierIcon(picture, DropType::Trap, trap->id);
        write(*half, "name_general", g_tr(trap->trap_name));
    }
    return half;
}

// The name and the description come from getGodGeneralSkilDesc and are shown even if the general
// is unknown; only the picture needs a row in the table. The description may contain markup, so it
// goes through createRichText instead of write.
NodePtr skill(const GodSkillRecord& record, const BattleReportData& report, battleReport::ShownIn where) {
    const NodePtr half = loadLayout("mail_battle_content_7");
    const battleReport::GodSkillText text = battleReport::getGodGeneralSkilDesc(record, report, where);
    if (const data::General* general = battleReport::generalOf(record.gid))
        loadGeneralSoldierIcon(half->get("pic"), DropType::General, general->id, record.star);
    write(*half, "Text_name", text.genName);
    gameTools::createRichText(half->get<Label>("Text_desc"), text.desc);
    return half;
}

NodePtr playerTroops(const BattlePlayerData& player, Detail detail) {
    const NodePtr half = playerHalf("mail_battle_content_4", player, detail);
    Bound::actOn(half->get("Button_1"), std::move(detail));  // the only one of these buttons with a sound
    showFate(*half, battleReport::summary(player));
    return half;
}

NodePtr playerSkills(const BattlePlayerData& player, const std::string& markup, Detail detail) {
    const NodePtr half = playerHalf("mail_battle_content_14", player, detail);
    gameTools::createRichText(half->get<Label>("Text_desc"), markup);
    return half;
}

// The caller passes the name separately, so the half also works for an id that isn't in the
// soldier table. Only the picture is then left as it is.
NodePtr unitDamage(int soldierId, const std::string& name, const DamageBars& bars) {
    const NodePtr half = loadLayout("mail_battle_content_12");
    if (g_data->soldier.find(soldierId)) loadGeneralSoldierIcon(half->get("Image_2"), DropType::Soldier, soldierId);
    write(*half, "Text_name1", name);
    showBars(*half, bars);
    return half;
}

NodePtr playerDamage(const BattlePlayerData& player, const DamageBars& bars, Detail detail) {
    const NodePtr half = playerHalf("mail_battle_content_13", player, detail);
    showBars(*half, bars);
    return half;
}

// Shared by unitDamage and playerDamage, so both layouts must have these two labels and two bars.
// The first of each belongs to the damage dealt, the second to the damage taken.
void showBars(Node& half, const DamageBars& bars) {
    write(half, "Text_4", bars.dealt);
    write(half, "Text_5", bars.taken);
    half.get<LoadingBar>("LoadingBar_1").setPercent(bars.dealtPercent);
    half.get<LoadingBar>("LoadingBar_2").setPercent(bars.takenPercent);
}

// The texts show the damage itself, and only the bars are relative to `scale`: 300 dealt on a
// scale of 1,200 fills 25 percent. Values above the scale stop at 100. A value of 0 returns before
// the division, so a scale of 0 can't produce 0 / 0.
DamageBars barsOf(battleReport::Damage damage, battleReport::Damage scale) {
    const auto percent = [](double value, double most) { return value > 0 ? std::min(100.0, 100 * value / most) : 0; };
    return {gameTools::groupedCount(battleReport::whole(damage.dealt)),
            gameTools::groupedCount(battleReport::whole(damage.taken)), percent(damage.dealt, scale.dealt),
            percent(damage.taken, scale.taken)};
}

void openDetail(const std::string& heading, const std::vector<NodePtr>& halves) {
    openWindow<DetailPop>(heading, halves);
}

// A nickname always decides first, and the reader's own is replaced by the MasterTitle text.
// Without a nickname, only the kinds King_PVE and King_NPC get a heading; for the others it is
// empty.
std::string headingOf(const BattlePlayerData& player, int battleKind) {
    if (!player.nick.empty())
        return g_tr("towerArmyPlayer", {{"player", isOwn(player) ? g_tr("MasterTitle") : player.nick}});
    return battleKind == BattleSubType::King_PVE || battleKind == BattleSubType::King_NPC ? g_tr("battleNpc") : "";
}

}  // namespace reportRows
