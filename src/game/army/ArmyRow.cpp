/*
 * Draws one army as a row and reports taps on it through the callbacks in Actions. The source
 * picks layout and buttons once, in the constructor; after that show() can be called repeatedly
 * with other armies. It stores the army first, because the helpers and the button handlers read it
 * from army_, then fills the common labels, the part for home or war, the totals and the places of
 * the units.
 */
#include "game/army/ArmyRow.h"

#include <array>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/army/buySoldier.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/numerals.h"
#include "state/format.h"

namespace {

constexpr int places = 6;

// Whether the skills of the general's own weapon help that arm.
bool favours(const data::General& general, int arm) {
    // The weapon's row in the equipment table has the general's item id times 100, so item 12
    // leads to row 1200. The long long factor widens the product before it can overflow an int.
    const data::Equipment* weapon = g_data->equipment.find(general.general_item_id * 100LL);
    return weapon && std::ranges::any_of(weapon->equip_skill_id, [arm](int id) {
               const data::Equip_skill* skill = g_data->equip_skill.find(id);
               return skill && skill->equip_arm_type == arm;
           });
}

std::string clockText(long long seconds) {
    const auto hms = g_clock->formatTimeHMS(seconds);
    char text[40];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", hms.hours, hms.minutes, hms.seconds);
    return text;
}

long long valueFor(const std::map<long long, long long>& byArmy, const ListedArmy& army) {
    const auto found = byArmy.find(army.record.id);
    return found == byArmy.end() ? 0 : found->second;
}

}  // namespace

long long ListedArmy::soldiers() const {
    long long all = 0;
    for (const PlayerArmyUnit& unit : units) all += unit.soldier_num;
    return all;
}

int MarchWay::quickCost(const battleSettingView::March& march) const {
    // A freeMove of 1 makes it free. Otherwise the extra stamina comes on top of that of a normal
    // march: 10 and 5 give 15.
    return freeMove == 1 ? 0 : needMove + data::marchStamina(march.powerType);
}

ArmyRow::ArmyRow(const ArmySource& source, Actions actions) : source_(source), actions_(std::move(actions)) {
    using namespace stage;
    LoadUI(source.isHome() ? "battle_select_item_1" : "battle_select_item_3");
    wire("btn_march", &Actions::march);
    wire("btn_refill", &Actions::refill);
    wire("btn_edit", &Actions::edit);
    wire("btn_view", &Actions::view);
    if (source.isHome())
        wire("btn_quick", &Actions::quickMarch);
    else
        buySoldier::install(*this, source, [this](ArmySource::Payment payment) { actions_.buy(army_, payment); });
    ui("edit_hint").run(forEver(sequence({fadeTo(1, 130), fadeTo(1, 255)})));
}

// The member of Actions is looked up at the tap and gets the army shown last. Every action wired
// here must be set, as calling an empty std::function throws.
void ArmyRow::wire(const char* button, std::function<void(const ListedArmy&)> Actions::*action) {
    actOn(
        button, [this, action] { (actions_.*action)(army_); }, Taps::silent);
}

void ArmyRow::show(const ListedArmy& army, const MarchWay& way, const battleSettingView::March& march) {
    army_ = army;
    const bool out = army.isOut();
    setText("title", corpsName(army.record.position));
    setText("time", clockText(valueFor(way.time, army)));
    setText("cost", g_tr("battleMove", {{"move", data::marchStamina(march.powerType)}}));
    for (const char* atHome : {"btn_march", "btn_refill", "cost", "edit_hint"}) ui(atHome).setVisible(!out);
    for (const char* away : {"out", "btn_view"}) ui(away).setVisible(out);
    ui("btn_edit").setTouchable(!out);
    // Must come after the labels above, because showAtHome may replace the text of "time".
    source_.isHome() ? showAtHome(way, march) : showInWar();
    showTotals();
    // Places beyond the last unit are hidden. Units beyond the sixth would get no place, though
    // the totals still count them.
    for (int i = 0; i < places; ++i) {
        Node& place = ui("general_" + std::to_string(i + 1));
        place.setVisible(i < std::ssize(army.units));
        if (i < std::ssize(army.units)) showUnit(place, army.units[static_cast<std::size_t>(i)]);
    }
}

void ArmyRow::showAtHome(const MarchWay& way, const battleSettingView::March& march) {
    const bool out = army_.isOut(), manned = army_.soldiers() > 0;
    ui("way").setVisible(!out);
    if (!manned) setText("time", g_tr("battleNoSoldier"));

    ui("btn_quick").setVisible(!out);
    // isJiJie turns this button off and swaps its priced face for the plain one.
    ui<Button>("btn_quick").setEnabled(!march.isJiJie);
    const int quick = way.quickCost(march);
    const std::string price = quick > 0 ? g_tr("battleMove", {{"move", quick}}) : g_tr("battleMoveFree");
    setText("quick_cost", manned ? price : g_tr("battleNoSoldier"));
    ui("quick_priced").setVisible(!march.isJiJie);
    ui("quick_plain").setVisible(march.isJiJie);

    const bool gathers = way.collectionType != 0 && !way.collection.empty();
    ui("harvest").setVisible(gathers);
    if (!gathers) return;
    ui<Image>("harvest_icon").setPath(gameTools::getCurrencyIcon(way.collectionType));
    setText("harvest_count", gameTools::shortCount(valueFor(way.collection, army_)));
}

void ArmyRow::showInWar() {
    setText("supply_name", g_tr(source_.buysSoldiers() ? "armyLeft" : "city_battle_full_soldier_cd"));
    if (source_.buysSoldiers()) {
        setText("supply", gameTools::groupedCount(source_.idleSoldiers()));
        buySoldier::showCount(*this, source_);
        for (const char* button : {"btn_gems", "btn_honour"}) ui<Button>(button).setEnabled(!army_.isOut());
        return;
    }
    // show() may run again on this row. Without this, the earlier countdown would go on writing
    // into the same label.
    stop(waiting_);
    waiting_ = countDown(source_.nextRefill(army_.record), [this](std::int64_t left) {
        setText("supply", gameTools::convertSecondToString(left, gameTools::ClockType::MINSSCONDS));
    });
}

void ArmyRow::showTotals() {
    static constexpr std::array arms = {"infantry", "cavalry", "archer", "vehicles"};
    std::array<long long, arms.size()> byArm{};
    long long power = 0;
    for (const PlayerArmyUnit& unit : army_.units) {
        power += unit.power;
        const data::Soldier* row = g_data->soldier.find(unit.soldier_id);
        // Types 1 to 4 map to the indexes 0 to 3, so type 2 adds to the cavalry. Other types and
        // unknown soldiers are left out of the four arms but still count in the total and the
        // power.
        if (row && row->soldier_type >= 1 && row->soldier_type <= std::ssize(arms))
            byArm[static_cast<std::size_t>(row->soldier_type - 1)] += unit.soldier_num;
    }
    setText("soldiers", gameTools::groupedCount(army_.soldiers()));
    setText("units", std::to_string(army_.units.size()) + "/" + std::to_string(source_.unitsAllowed()));
    setText("power", gameTools::groupedCount(power));
    for (std::size_t arm = 0; arm < arms.size(); ++arm)
        setText(arms[arm], g_tr(arms[arm]) + " " + gameTools::shortCount(byArm[arm]));
}

void ArmyRow::showUnit(Node& place, const PlayerArmyUnit& unit) const {
    const data::General* general = GeneralMode::GetBasicInfo(unit.general_id, 1);
    const data::Soldier* soldier = g_data->soldier.find(unit.soldier_id);
    Node& frame = place.get("icon");
    // A place is reused between armies, so the icon of the previous general has to go first.
    frame.removeChildren();
    if (general) {
        auto* icon = showIcon(frame, {Consts::DropType::General, general->id, 1}, {.count = false, .tip = false});
        if (const auto owned = source_.general(unit.general_id)) icon->showGeneralServerStarLv(owned->star_lv);
    }
    place.get<Label>("name").setText(general ? g_tr(general->general_name) : "");
    place.get("leader").setVisible(unit.general_id == army_.record.leader_general_id);
    place.get("special").setVisible(general && soldier && favours(*general, soldier->soldier_type));
    place.get<Image>("soldier").setPath(soldier ? resManager::getResPath(soldier->img_type) : "");
    place.get<Label>("count").setText(soldier ? gameTools::groupedCount(unit.soldier_num) : "");
    // max() keeps a unit size of 0 from dividing by zero, and min() caps an overfull unit at 100.
    const double part = std::min(100.0, 100.0 * unit.soldier_num / std::max(1, source_.unitSize(unit.general_id)));
    // Lower bounds are excluded and upper ones included, so no two bars show together: 150 of 500
    // is 30 and lights "few", 151 gives 30.2 and lights "some". At 0 no bar shows.
    for (const auto& [bar, above, upTo] : {std::tuple{"few", 0, 30}, {"some", 30, 80}, {"many", 80, 100}}) {
        place.get(bar).setVisible(part > above && part <= upTo);
        place.get<stage::LoadingBar>(bar).setPercent(part);
    }
}
