// The order of the sections, and the sections about the outcome.
#include "game/mail/battleSections.h"

#include <cmath>

#include "core/localization.h"
#include "data/tables.h"
#include "game/mail/MailHelper.h"
#include "game/mail/reportRows.h"
#include "kit/gameTools.h"
#include "stage/theme.h"
#include "state/format.h"

namespace battleSections {
namespace {

namespace Kind = BattleSubType;
using battleReport::whole;
using reportRows::number;
using reportRows::sideBySide;
using reportRows::stack;
using reportRows::write;
using stage::loadLayout;

// Appends the sections to its parent, the list. It holds the report for the buttons in them.
class Run : public Node {
public:
    // The list is kept by reference, which holds because this node is made as a child of that
    // list.
    Run(ListView& list, Report report) : list_(list), report_(std::move(report)) {}

    // Adds the head of one section at once and leaves its rows to goOn, which comes back here with
    // the next index. The chain ends after the last builder.
    void build(std::size_t index) {
        // The order here is the order on screen. A builder may return an empty section, which
        // costs no more than the pause before the next one.
        static constexpr Section (*builders[])(const Report&) = {
            getHeaderInfoItem, getDurabilityItem, getResourceInfoItem, getDropItem,     getPowerLostItem,
            getGodSkillItem,   getTroopInfoItem,  getDamageInfoItem,   getTroopAttrItem};
        if (index == std::size(builders)) return;
        // Kept in a member because the delayed steps read the rows and the pause after this call
        // has returned.
        section_ = builders[index](report_);
        if (section_.head) list_.append(section_.head);
        goOn(index, 0);
    }

private:
    // Adds one row for each delayed step instead of the whole section in one go. With 2 rows it
    // runs for row 0 and row 1; at row 2 it schedules the next section. So `section_` is not
    // replaced before its last row is in the list.
    void goOn(std::size_t index, std::size_t row) {
        constexpr double betweenSections = 0.1;
        if (row == section_.rows) {
            later(betweenSections, [=, this] { build(index + 1); });
            return;
        }
        later(section_.pause, [=, this] {
            list_.append(section_.row(row));
            goOn(index, row + 1);
        });
    }

    ListView& list_;
    // Row functions and button actions refer to this object, so it must stay in place and
    // unchanged while the list is shown.
    Report report_;
    Section section_;
};

// Takes the place of the whole report when `all_dead` is set, and gives just the position of the
// battle.
NodePtr getAllKilledInfo(const Report& report) {
    const NodePtr row = loadLayout("mail_battle_content_0");
    MailHelper::addUnderLineForLabel(row->get<Label>("Text_pos_1"), report.x, report.y, report.onBattleMap);
    return row;
}

// Names the building of player2. A base is named by its guild; a door by its guild, else by its
// camp, else in general words.
std::string doorOrBaseName(const Report& report) {
    const BattleSideData& side = report.player2;
    if (report.type == Kind::AtkBase) return g_tr("crossCityBase", {{"name", side.guild_name.value_or("")}});
    if (side.guild_name) return g_tr("crossCityDoor", {{"name", *side.guild_name}});
    // The camp number is part of the key: camp 2 looks up "city_battle_camp2". The text is used
    // just for a positive camp id.
    const auto camp = g_tr_original("city_battle_camp" + std::to_string(side.camp_id));
    return side.camp_id > 0 && camp ? g_tr("crossCityDoor", {{"name", *camp}}) : g_tr("guild_war_build_desc7");
}

// Power is shown in units of 10000. A power of 25000 gives 3 when rounded up and 2 otherwise, as
// `whole` cuts off the fraction.
void showFigures(Node& panel, const BattleSideData& side, bool roundUp) {
    constexpr double unit = 10000;
    write(panel, "name", side.nick);
    write(panel, "label_1", g_tr("Power"));
    write(panel, "num_1", gameTools::groupedCount(whole(roundUp ? std::ceil(side.power / unit) : side.power / unit)));
    write(panel, "label_2", g_tr("soldierCounts") + ":");
    write(panel, "num_2", gameTools::groupedCount(side.soldier_num));
}

// Has to follow showFigures, which writes these two labels.
void hidePower(Node& panel) {
    write(panel, "label_1", "");
    write(panel, "num_1", "");
}

// The picture of the holder of a town in the king's war.
void showKingWarFoe(Node& picture, const Report& report) {
    // The same id may belong to one of three tables. A player's head is considered for King_PVP
    // alone, then map elements, then monsters; when no table matches, the picture stays as the
    // caller set it.
    const int avatar = report.player2.avatar;
    if (report.type == Kind::King_PVP && g_data->res_head.find(avatar))
        loadPlayerIcon(picture, avatar);
    else if (g_data->map_element.find(avatar))
        MailHelper::loadElementIcon(picture, avatar);
    else if (const data::Npc* npc = g_data->npc.find(avatar))
        MailHelper::loadResIcon(picture, npc->img_mail);
}

// Returns false when the side has no place.
bool showOtherSide(Node& panel, const Report& report, bool inRow) {
    const BattleSideData& side = report.player2;
    Node& picture = panel.get("pic");
    // Comes before the switch, so that types and avatars for which no icon is loaded are left with
    // this picture.
    MailHelper::loadResIcon(picture, 0);
    switch (report.type) {
        case Kind::Normal:
        case Kind::Resource:
        case Kind::AtkCity:
        case Kind::AtkArmy:
            if (side.avatar > 0) loadPlayerIcon(picture, side.avatar);
            showFigures(panel, side, inRow);
            return true;
        // The attacker faces the fortress and sees its picture, while the defender sees the
        // attacking player. Just the name is written, without power or soldiers.
        case Kind::Castle:
            if (report.attack)
                MailHelper::loadElementIcon(picture, battleReport::fortressElement);
            else
                loadPlayerIcon(picture, side.avatar);
            write(panel, "name", side.nick);
            return false;
        case Kind::King_PVP:
        case Kind::King_PVE:
        case Kind::King_NPC:
            showKingWarFoe(picture, report);
            // King's war reports round the power up in the full view too, not just in a row.
            showFigures(panel, side, true);
            if (report.againstNpc()) hidePower(panel);
            return true;
        case Kind::AtkDoor:
        case Kind::AtkBase:
            // Leaves before the name and the life are written, and the result keeps showSides from
            // adding coordinates.
            if (!g_data->map_element.find(side.avatar)) return false;
            MailHelper::loadElementIcon(picture, side.avatar);
            write(panel, "name", doorOrBaseName(report));
            write(panel, "label_2", g_tr("life") + "：");
            // The life left after the battle; a missing value shows as 0.
            write(panel, "num_2", number(side.newDurability.value_or(0)));
            return true;
        default:
            return false;
    }
}

// Shows the value before the battle followed by the loss: 5000 that fell to 4700 has a loss of
// 300. A missing new value counts as unchanged, so no loss is added. Without an old value there is
// no half at all, which lets the header leave the row out.
NodePtr fortressDurability(const BattleSideData& side) {
    if (!side.oldDurability) return nullptr;
    const double loss = *side.oldDurability - side.newDurability.value_or(*side.oldDurability);
    return reportRows::figure(g_tr("towerDefendVal"),
                              number(*side.oldDurability) + (loss != 0 ? "  - " + number(loss) : ""));
}

// Null means nothing to say about this side; the header drops the row if the other side gives null
// as well.
NodePtr remark(bool holds, const std::string& text) {
    if (!holds) return nullptr;
    const NodePtr half = loadLayout("mail_battle_content_17");
    write(*half, "label", text);
    return half;
}

NodePtr loss(const char* key, double value) {
    const NodePtr half = loadLayout("mail_battle_content_10");
    write(*half, "label", g_tr(key));
    write(*half, "num", number(value));
    // A loss of 0 takes the normal text colour and, by the next line, no arrow.
    if (value == 0) half->get("num").setColor(stage::theme::color("text"));
    half->get("arrow").setVisible(value > 0);
    return half;
}

Section catapult(const Report& report) {
    const NodePtr row = loadLayout("mail_battle_content_18");
    row->get("pic_win").setVisible(report.won);
    row->get("pic_lose").setVisible(!report.won);
    write(*row, "Text_1", report.attack ? g_tr("catapultOwner", {{"name", report.player2.nick}}) : g_tr("myCatapult"));
    // The key is put together from role and outcome: a won attack gives "atkArmyAndWin", a lost
    // defence "defArmyAndLost". The translations need an entry for each of the four combinations.
    write(*row, "Text_4",
          g_tr(std::string(report.attack ? "atk" : "def") + (report.won ? "ArmyAndWin" : "ArmyAndLost")));
    return {stack({reportRows::title(g_tr("titleCatapult")), row})};
}

}  // namespace

// The battle's figures come from the mail's data, the four flags from the mail itself. They are
// worked out once here, so that the sections need just the report.
Report::Report(const Mail& mail)
    : BattleReportData(mail.data.as<BattleReportData>()),
      attack(MailHelper::isKindOfAtk(mail.type)),
      won(MailHelper::isWin(mail)),
      onBattleMap(MailHelper::isCrossFight(mail)),
      atDoorOrBase(MailHelper::isAtkDoorAndBase(mail)) {}

// When this returns, the list holds the head of the first section at most; the rest follows in
// delayed steps. Callers can't rely on a complete list.
void show(ListView& list, const Mail& mail) {
    Report report(mail);
    if (report.all_dead)
        list.append(getAllKilledInfo(report));
    else
        list.make<Run>(list, std::move(report))->build(0);
}

// Fills the two panels for both the full view and a short row. A row rounds the power up and gets
// no coordinates.
void showSides(Node& head, const Report& report, bool inRow) {
    head.get("pic_win").setVisible(report.won);
    head.get("pic_lose").setVisible(!report.won);

    Node &left = head.get("player_left"), &right = head.get("player_right");
    const BattleSideData &own = report.player1, &other = report.player2;
    showFigures(left, own, inRow);
    // An owner who defended a castle is shown by the fortress. Otherwise the avatar has to be a
    // known head, or the picture is left alone.
    if (own.avatar > 0 && report.type == Kind::Castle && !report.attack)
        MailHelper::loadElementIcon(left.get("pic"), battleReport::fortressElement);
    else if (g_data->res_head.find(own.avatar))
        loadPlayerIcon(left.get("pic"), own.avatar);

    // Needed in a row as well, since it fills the right panel; its result matters just for the
    // coordinates below.
    const bool placed = showOtherSide(right, report, inRow);
    if (inRow) return;
    MailHelper::addUnderLineForLabel(left.get<Label>("name_0"), own.x, own.y, report.onBattleMap);
    if (placed) MailHelper::addUnderLineForLabel(right.get<Label>("name_0"), other.x, other.y, report.onBattleMap);
}

Section getHeaderInfoItem(const Report& report) {
    const NodePtr head = loadLayout("mail_battle_content");
    MailHelper::addUnderLineForLabel(head->get<Label>("Text_pos_0"), report.x, report.y, report.onBattleMap);
    showSides(*head, report, false);

    const BattleSideData &own = report.player1, &other = report.player2;
    std::vector<NodePtr> rows{head};
    // The pointer to member makes sure that both columns show the same field.
    const auto tell = [&](const char* key, long long BattleSideData::*count) {
        rows.push_back(reportRows::statistic(key, own.*count, other.*count));
    };
    // `half` builds the part of one side or returns null. The row is added if at least one side
    // has something, so sideBySide may get a null for the other.
    const auto both = [&](const auto& half) {
        if (const NodePtr left = half(own), right = half(other); left || right) rows.push_back(sideBySide(left, right));
    };
    if (!report.atDoorOrBase) {
        tell("killEnemy", &BattleSideData::kill_num);
        tell("lostTroops", &BattleSideData::killed_num);
        if (!report.onBattleMap) tell("woundedTroops", &BattleSideData::injure_num);
        tell("surviveTroops", &BattleSideData::live_num);
    }
    // Traps and recalled soldiers are left out on the battle map, as the wounded are above.
    if (!report.onBattleMap) {
        tell("lostTraps", &BattleSideData::trap_lost);
        rows.push_back(
            reportRows::statistic("recallSoldiers", battleReport::recallTotal(own), battleReport::recallTotal(other)));
    }
    if (report.type == Kind::Castle) both(fortressDurability);
    both([](const BattleSideData& side) { return remark(!side.noobProtect.isNull(), g_tr("hasStrongBuf")); });
    both([](const BattleSideData& side) {
        return remark(!side.protectOpen.isNull(), g_tr("hasProtection", {{"name", side.nick}}));
    });
    return {stack(rows)};
}

// Covers battles on the battle map. An attack on an army has no building to measure and shows the
// catapult instead.
Section getDurabilityItem(const Report& report) {
    if (!report.onBattleMap) return {};
    if (report.type == Kind::AtkArmy) return catapult(report);

    // A type that is neither city nor door is treated as a base from here on.
    const bool city = report.type == Kind::AtkCity, door = report.type == Kind::AtkDoor;
    const NodePtr row = loadLayout("mail_battle_content_15");
    row->get(city ? "Image_city" : door ? "Image_door" : "Image_base").setVisible(true);
    const std::string target = city ? g_tr("crossCity", {{"name", report.player2.nick}}) : doorOrBaseName(report);
    write(*row, "Text_1", report.attack ? target : g_tr("myCity"));

    // The damaged building is the defender's: player2's if the mail's owner attacked, otherwise
    // the owner's own.
    const BattleSideData& struck = report.attack ? report.player2 : report.player1;
    // The maximum must be above 0 because it divides below. A fall from 8000 to 6000 out of 10000
    // shows a loss of 2000 and a bar at 60 percent.
    if (struck.oldDurability && struck.newDurability && struck.durabilityMax > 0) {
        write(*row, "Text_5", number(*struck.oldDurability - *struck.newDurability));
        write(*row, "Text_3", number(*struck.newDurability) + "/" + number(struck.durabilityMax));
        row->get<LoadingBar>("LoadingBar_1").setPercent(100 * *struck.newDurability / struck.durabilityMax);
    }
    return {stack({reportRows::title(g_tr(city   ? "titleCityLife"
                                          : door ? "titleCityDoorLife"
                                                 : "titleBaseLife")),
                   row})};
}

Section getResourceInfoItem(const Report& report) {
    const long long total = battleReport::resourceTotal(report);
    // A total of 0 hides the section; a negative one, for lost resources, is still shown.
    if (report.onBattleMap || total == 0) return {};
    const NodePtr row = loadLayout("mail_battle_content_1");
    // `currency` numbers both the place in the layout and the icon, so the order of `resources`
    // must match: "gold" takes num_1, "iron" num_5. It goes up inside the icon call, after the
    // place has been found.
    for (int currency = 1; const char* name : battleReport::resources) {
        // A resource the report doesn't mention still gets its place, with 0.
        const int amount = report.resource.contains(name) ? report.resource.at(name) : 0;
        Node& place = row->get("num_" + std::to_string(currency));
        place.get<Image>("Image_1").setPath(gameTools::getCurrencyIcon(currency++));
        write(place, "Text_1", (amount > 0 ? "+" : "") + gameTools::groupedCount(amount));
    }
    return {stack({reportRows::title(g_tr("Resources"), gameTools::groupedCount(total)), row})};
}

Section getDropItem(const Report& report) {
    if (report.item.empty()) return {};
    return {stack({reportRows::title(g_tr("gainAwards")), reportRows::gifts(report.item)})};
}

Section getPowerLostItem(const Report& report) {
    if (report.atDoorOrBase) return {};
    const BattleSideData &own = report.player1, &other = report.player2;
    const auto traps = [](const BattleSideData& side) { return loss("trapLost", static_cast<double>(side.trap_lost)); };
    // On the battle map a null stands in for the row of traps, which leaves the lost power alone
    // under the title.
    return {stack({reportRows::title(g_tr("powerReport")),
                   sideBySide(loss("powerLost", own.power_lost), loss("powerLost", other.power_lost)),
                   report.onBattleMap ? nullptr : sideBySide(traps(own), traps(other))})};
}

}  // namespace battleSections
