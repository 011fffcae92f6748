/*
 * Draws two neighbouring places of an army and reports taps on their general and soldiers. The
 * constructor loads the layout, wires and registers the buttons of both halves and locks places
 * beyond the allowed number. After that setCropData is the way in: it stores the unit in its half,
 * which the tap handlers read, and redraws general and soldiers from it.
 */
#include "game/army/DrillItemView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "kit/gameTools.h"
#include "kit/generalText.h"
#include "kit/icons.h"
#include "state/format.h"

namespace {

// Ids of the tutorial's components. The number of the place is added.
constexpr int generalOf = 9999900, soldiersOf = 9999800;
constexpr double lightSide = 100;  // width of the icon that the animation was drawn for

// Shows no icon for id 0.
DropItemView* showIn(Node& frame, int kind, int id) {
    // The old icon goes first, so repeated redraws don't pile up icons in the frame.
    frame.removeChildren();
    return id ? showIcon(frame, {kind, id, 0}, {.count = false, .tip = false}) : nullptr;
}

}  // namespace

// The braces of halves_ are evaluated from left to right, so LoadUI has loaded the layout before
// ui("right") looks into it.
DrillItemView::DrillItemView(const ArmySource& source, int firstPlace, const Tapped& generalBack,
                             const Tapped& armyBack)
    : source_(source),
      firstPlace_(firstPlace),
      halves_{{{&LoadUI("xiaochangxinx").get("left"), {}}, {&ui("right"), {}}}} {
    for (int i = 0; i < 2; ++i) {
        Half& half = halves_[static_cast<std::size_t>(i)];
        const int place = firstPlace + i;
        // The handler holds a reference to the half and reads its unit at the time of the tap, so
        // it reports what setCropData stored last. The callback is copied, because the
        // constructor's parameters are references.
        const auto wire = [&half, place](Button& button, const Tapped& tapped) {
            Bound::actOn(button, [&half, place, tapped] { tapped(half.unit, place); });
        };
        auto& general = half.node->get<Button>("btn_general");
        auto& soldiers = half.node->get<Button>("btn_army");
        wire(general, generalBack);
        wire(soldiers, armyBack);
        g_guideManager->registComponent(generalOf + place, general);
        g_guideManager->registComponent(soldiersOf + place, soldiers);
        // With three places allowed, the view that starts at place 3 opens its left half and locks
        // its right one, place 4.
        const bool open = place <= source.unitsAllowed();
        half.node->get("lock").setVisible(!open);
        general.setVisible(open);
        soldiers.setVisible(open);
        setCropData(place, {});
    }
}

// The place must be firstPlace_ or the one after it: in the view that starts at 3, place 4 gives
// index 1. Any other number would reach outside halves_.
void DrillItemView::setCropData(int place, const CropData& unit) {
    Half& half = halves_[static_cast<std::size_t>(place - firstPlace_)];
    half.unit = unit;
    showGeneral(*half.node, unit.generalData ? &*unit.generalData : nullptr);
    showSoldiers(*half.node, unit);
}

// A general without a row in the tables is drawn like a free place.
void DrillItemView::showGeneral(Node& half, const PlayerGeneral* general) const {
    const data::General* row = general ? GeneralMode::GetBasicInfo(general->general_id, 1) : nullptr;
    half.get("add").setVisible(!row);
    half.get<Label>("name").setText(row ? g_tr(row->general_name) : g_tr("addGeneral"));
    half.get<Label>("arm").setText(row ? g_tr("betterArmyUnit", {{"army", generalText::arms(*row)}})
                                   : source_.waitsForRefill() ? g_tr("placeFilledBefore")  // a tap does nothing there
                                                              : "");
    DropItemView* head = showIn(half.get("head"), Consts::DropType::General, row ? row->id : 0);
    if (head) head->showGeneralServerStarLv(general->star_lv);
}

void DrillItemView::showSoldiers(Node& half, const CropData& unit) const {
    const int kind = unit.armyUnitData ? unit.armyUnitData->soldier_id : 0;
    const data::Soldier* row = g_data->soldier.find(kind);
    showIn(half.get("soldier"), Consts::DropType::Soldier, row ? kind : 0);
    half.get("hint").removeChildren();
    half.get("add_army").setVisible(!row && unit.generalData);
    auto& name = half.get<Label>("soldier_name");
    auto& count = half.get<Label>("count");
    name.setText(row ? g_tr(row->soldier_name) : g_tr("addArmy"));
    // A place without a general shows a dash. The hint to choose a kind appears when there is a
    // general, no kind yet and some soldiers are idle.
    count.setText(!unit.generalData ? "-" : !row && source_.idleSoldiers() > 0 ? g_tr("addArmyType") : "");
    half.get<Label>("num").setText("");
    half.get<Label>("most").setText("");
    half.get("count_name").setVisible(row);
    half.get<Image>("kind").setPath(row ? resManager::getResPath(row->img_type) : "");
    if (!row) return;

    // Reads the general without a check, so a unit with a known kind of soldiers must come with
    // its general.
    const int num = unit.armyUnitData->soldier_num, most = source_.unitSize(unit.generalData->general_id);
    half.get<Label>("num").setText(gameTools::groupedCount(num));
    half.get<Label>("num").setStyle(num >= most ? "good" : "warning");
    half.get<Label>("most").setText("/" + gameTools::groupedCount(most));
    if (num >= most || source_.idleSoldiersFor(*unit.armyUnitData) <= 0) return;
    const auto light = gameTools::LoadVelaAni("Effect_112PxWaiKuangXuanZhuan");  // more soldiers of this kind are idle
    half.get("hint").add(light);
    // A frame 150 wide scales the light by 1.5.
    light->setScale(half.get("soldier").width() / lightSide);
    light->play("Violet", stage::Armature::looped);
}
