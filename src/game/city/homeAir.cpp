/*
 * Makes the bubbles over the city's buildings from a table that ties a type and a building kind to
 * a picture, a tap mode and an action. create() picks the row, and the bubble keeps the row's
 * action as a plain function pointer into homeAirClick. A tap arrives at fire(), which starts the
 * hiding first and then runs the action. The bubble is hidden and not removed, so it can be shown
 * again later and then takes taps once more.
 */
#include "game/city/homeAir.h"

#include <algorithm>
#include <iterator>

#include "core/Consts.h"
#include "core/localization.h"
#include "game/city/homeAirClick.h"
#include "kit/gameTools.h"
#include "kit/playOn.h"
#include "kit/wobble.h"

using namespace stage;
using namespace m_BuildOriginType;
using namespace homeAirClick;

namespace {

// Marks the running hide action on a bubble. isCanClick() searches for this tag, so a second
// action under the same tag would block taps.
constexpr int hideTag = 88554656;
constexpr double hideAfter = 0.65;  // seconds; shorter than the city's refresh, which may show the bubble again
// create() tests a row for this value before it compares kinds, so such a row fits whatever
// building is asked for.
constexpr int anyKind = 0;
constexpr Vec2 overBuilding{0, 30};

struct Row {
    AirType type;
    int kind;
    const char* picture;
    AirClickMode mode;
    Bubble::Action action;
    Vec2 place = overBuilding;
};
constexpr auto full = AirClickMode::buildingFull, itself = AirClickMode::airIn;

// The first fitting row wins. A row with `anyKind` must therefore stand after rows of the same
// type that name a kind, or it would shadow them.
constexpr Row looks[] = {
    {AirType::harvest, gold, "homeImage_air_Gold.png", full, onClick_harvest},
    {AirType::harvest, food, "homeImage_air_Food.png", full, onClick_harvest},
    {AirType::harvest, wood, "homeImage_air_Wood.png", full, onClick_harvest},
    {AirType::harvest, stone, "homeImage_air_Stone.png", full, onClick_harvest},
    {AirType::harvest, iron, "homeImage_air_Iron.png", full, onClick_harvest},
    {AirType::harvest, workshop, "homeImage_air_Workshop.png", full, onClick_harvest_Workshop},
    {AirType::harvest, infantry, "homeImage_air_Barracks.png", full, onClick_harvest_Soldiers},
    {AirType::harvest, archers, "homeImage_air_Barracks.png", full, onClick_harvest_Soldiers},
    {AirType::harvest, cavalry, "homeImage_air_Barracks.png", full, onClick_harvest_Soldiers},
    {AirType::harvest, car, "homeImage_air_Barracks.png", full, onClick_harvest_Soldiers},
    {AirType::harvest, hospital, "homeImage_air_Hospital.png", full, onClick_harvest_Hospital},
    {AirType::harvest, grindery, "homeImage_mill_Gain.png", full, onClick_harvest_Grindery},
    {AirType::levelUp_help, anyKind, "homeImage_air_Help.png", full, onClick_Help},
    {AirType::levelUp_free, anyKind, "homeImage_air_Free.png", full, onClick_LevelUp_Free},
    {AirType::helpAll, thePlace, "homeImage_air_HelpAll.png", full, onClick_helpAll_ThePlace},
    {AirType::hospital, hospital, "homeImage_hospital_Help.png", full, onClick_Help},
    {AirType::institute, institute, "homeImage_study_Help.png", full, onClick_Help},
    {AirType::repair, rampart, "homeImage_air_Repair.png", itself, onClick_Rampart},
    {AirType::fire, rampart, "homeImage_air_Fire.png", itself, onClick_Rampart},
    {AirType::wanqiangdouzhi,
     rampart,
     "homeImage_wanqiangbuff.png",
     itself,
     onClick_wanqiangdouzhi_rampart,
     {-330, -70}},
    {AirType::bar, bar, "homeImage_general.png", itself, onClick_Bar},
    {AirType::pubNew, bar, "homeImage_jiuguanstar.png", itself, onClick_Bar},
    {AirType::mainCity, mainCity, "homeImage_equip.png", itself, onClick_canWear_MainCity},
    {AirType::spectacular, spectacular, "homeImage_army_leisure.png", itself, onClick_sleep_Spectacular},
    {AirType::canUse_god, god, "homeImage_huashen.png", itself, onClick_canUse_god},
    {AirType::free_stars, stars, "homeImage_zhanxing.png", itself, onClick_free_stars},
    {AirType::wudou, tournament, "homeImage_dueldrop.png", itself, onClick_wudou},
};

// Places both parts relative to the picture's size: in a bubble 100 points high the glow sits at
// 56 and the text at 55.
void writeFree(Bubble& bubble) {
    const auto glow = gameTools::LoadVelaAni("Effect_AnNiuXunHuanOne");
    glow->setPosition(bubble.width() / 2, bubble.height() * 0.56);
    bubble.add(glow);
    glow->play("Animation1");

    const auto text = gameTools::createLabelDefaultFont(g_tr("air_free"), 26);
    text->setColor({255, 255, 0});
    text->setAnchor(0.5, 0.5);
    text->setPosition(bubble.width() / 2, bubble.height() * 0.55);
    bubble.add(text);
}

}  // namespace

// The anchor is the middle of the lower edge, so the bubble stands on its point whatever the
// picture's height. create() replaces the position set here with the row's.
Bubble::Bubble(const char* picture, AirClickMode mode, Action action) : Image(picture), mode_(mode), action_(action) {
    setAnchor(0.5, 0);
    setPosition(overBuilding);
    run(wobble());
}

bool Bubble::isCanClick() const { return visible() && !isRunningTagged(hideTag); }

// A bubble already hidden or hiding is left alone, so repeated calls neither restart the delay nor
// stack flashes.
void Bubble::playClickHide() {
    if (!isCanClick()) return;
    // For 0.65 seconds the bubble is still visible, but the tag makes isCanClick() false;
    // afterwards its invisibility does. No separate flag has to be reset when it is shown again.
    run(sequence({delay(hideAfter), stage::hide()}), hideTag);
    const auto flash = gameTools::LoadVelaAni("Effect_AnNiuXunHuanOneDianJi");
    flash->setPosition(width() / 2, height() / 2);
    add(flash);
    playAndGo(*flash, "Animation1");
}

// Checks for itself, because playClickHide() doesn't report whether it did anything. Without the
// check a double tap would send the action's request twice. Hiding comes before the action, and
// onClick_harvest relies on that to skip the tapped bubble.
void Bubble::fire(const PlaceEntry& entry) {
    if (!isCanClick()) return;
    playClickHide();
    action_(PlaceEntry(entry));  // a copy, since the action may redraw the place
}

// Returns null when no row fits, so callers must check. (harvest, wood) finds the wood picture,
// (levelUp_help, wood) fits through `anyKind`, and (fire, gold) gives null.
std::shared_ptr<Bubble> homeAir::create(AirType type, int kind) {
    const Row* row = std::ranges::find_if(
        looks, [&](const Row& row) { return row.type == type && (row.kind == anyKind || row.kind == kind); });
    if (row == std::end(looks)) return nullptr;
    auto bubble = std::make_shared<Bubble>(row->picture, row->mode, row->action);
    // The type doubles as the tag by which a place's bubble can be found: `harvest` is 10019916,
    // `levelUp_help` 10019917.
    bubble->setTag(static_cast<int>(type));
    bubble->setPosition(row->place);
    if (type == AirType::levelUp_free) writeFree(*bubble);
    return bubble;
}
