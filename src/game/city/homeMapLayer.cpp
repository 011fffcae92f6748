/*
 * Creates the home city, keeps its shared state and answers the taps on its places. The map view
 * lies inside two nested zoom sheets, one for the arrival and one for the choice of what to build,
 * and homeMap::build fills it. A tap on a place leads to the choice of a building, to a waiting
 * bubble, to a window or to the ring of buttons, in that order of precedence. The state lasts as
 * long as the city node, which empties it on leaving, so the lookups here have to cope with null
 * pointers and empty maps.
 */
#include "game/city/homeMapLayer.h"

#include "core/Consts.h"
#include "core/display.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/buildings.h"
#include "doors/entry.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "game/city/homeBlurLayer.h"
#include "game/city/homeMapArmyShow.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapState.h"
#include "game/city/homeMapTimers.h"
#include "game/city/homeScreenEffect.h"
#include "game/city/smallBuildMenu.h"
#include "game/city/smallMenuClick.h"
#include "host/fresh.h"
#include "stage/director.h"

namespace {

// Holds plain pointers into the node tree, which owns the nodes. They must not be used after the
// city node is gone, which is why that node clears them.
constinit host::Fresh<homeMap::State> theCity;

constexpr Vec2 firstLook{1100, 900};

// The node of the whole city, on the map root.
class City : public Node {
public:
    City() { setSize(g_display->size); }
    // Clearing happens here and on cleanup, whichever comes first. The second call finds another
    // root and does nothing.
    ~City() override { forget(); }

private:
    void onEnter() override {
        homeMapTimers::start(*this);
        homeMap::fadeCoveredPlates(*this);
        // The guide has to know the places before execute may start a step that points at one of
        // them.
        for (const auto& [place, widget] : theCity->widgets) g_guideManager->registComponent(place, *widget);
        if (!g_guideManager->getLastShowStep()) g_guideManager->execute();
        later(0, [] {
            g_gameStateManager->tryNoticeFirstInGame();
        });  // in the next frame, since building the city took long
        mainSurfaceMenu::showJoinGuildTip();
    }
    void onCleanup() override { forget(); }
    void forget() {
        // A new city may already have filled the state while an old one is still being destroyed.
        // The comparison keeps the old one from wiping it.
        if (theCity->root == this) *theCity = {};
    }
};

Node* makeSheet(Node& below) {
    Node* sheet = below.make<Node>();
    sheet->setSize(below.size());
    return sheet;
}

// A sheet that scales about the middle of the screen.
Node* makeZoom(Node& below) {
    Node* zoom = makeSheet(below);
    // Anchor and position both lie in the middle, so a change of scale leaves the middle of the
    // screen where it is.
    zoom->setAnchor(0.5, 0.5);
    zoom->setPosition(g_display->center);
    return zoom;
}

}  // namespace

homeMap::State& homeMap::state() { return *theCity; }

Node* homeMap::widget(int place) {
    // Uses find, since the index operator would add an empty widget for an unknown place.
    const auto found = theCity->widgets.find(place);
    return found != theCity->widgets.end() ? found->second : nullptr;
}

Node* homeMap::plate(int place, std::string_view ending) {
    // The plates are named by place and ending: place 12 with "_Effect" gives "12_Effect".
    return theCity->plates ? theCity->plates->child(std::to_string(place).append(ending)) : nullptr;
}

stage::NodePtr homeMapLayer::create() {
    using namespace stage;
    auto city = std::make_shared<City>();
    *theCity = {.root = city.get()};
    // These fields have to be set before homeMap::build, which reads the view from the state.
    theCity->arrivalZoom = makeZoom(*city);
    theCity->selectZoom = makeZoom(*theCity->arrivalZoom);
    theCity->view = theCity->selectZoom->make<MapView>(g_display->size);
    // Added to the city itself and not to the zoom sheets, so it isn't scaled with the map.
    city->add(homeScreenEffect::create());

    homeMap::build();
    theCity->view->changed.on([] {
        // A finger that drags the map takes over from a guided zoom, including one that still
        // waits for its delay.
        if (theCity->view->dragging()) theCity->view->stopTagged(homeMap::zoomTag);
        updateShowScreenGaussianBlur();
        homeScreenEffect::updateForScrollViewTrans(theCity->view->size(), theCity->view->content().size(),
                                                   theCity->view->offset());
    });
    // Needs the root and the finished map: without a root it returns at once, and the limits of
    // the offset depend on the size of the content.
    jumpToCenterWithPositionForGuide(firstLook);
    director().countNoTimeForNextStep();
    return city;
}

// ---- the places

const PlaceEntry* homeMapLayer::getEntry(int place) {
    const auto found = theCity->entries.find(place);
    return found != theCity->entries.end() ? &found->second : nullptr;
}

const std::map<int, PlaceEntry>& homeMapLayer::getEntries() { return theCity->entries; }

// Returns the first place in table order that allows this building and is still free, or 0 if
// there is none.
int homeMapLayer::getClearingWithBuildID(int buildID) {
    for (const data::Build_position& row : g_data->build_position)
        if (std::ranges::count(row.build_id, buildID) && !g_PlayerBuildMode->FindBuild_Place(row.id)) return row.id;
    return 0;
}

Node* homeMapLayer::getBuildButtonWithPlace(int place) { return homeMap::widget(place); }
Node* homeMapLayer::getBubbleWithPlace(int place) { return homeMapHelper::getBuildingFullAir(place); }

Node* homeMapLayer::getBuildImageViewWithPlace(int place) {
    const Node* widget = homeMap::widget(place);
    return widget ? widget->child("Image_diji") : nullptr;
}

Node* homeMapLayer::getShowArmyRootNode() { return theCity->land ? theCity->land->child("Panel_2") : nullptr; }
Node* homeMapLayer::getMapNormalizationPanel() { return theCity->plates; }

void homeMapLayer::addAutoEffectTop(int place, NodePtr effect) {
    // Without a widget the effect is simply dropped.
    if (const Node* widget = homeMap::widget(place)) widget->get("autoEffect").add(std::move(effect));
}

void homeMapLayer::addAutoEffectBottom(int place, NodePtr effect) {
    if (const Node* widget = homeMap::widget(place)) widget->get("autoEffect_1").add(std::move(effect));
}

// ---- taps

namespace {

constexpr struct {
    // A kind without a row here makes no sound.
    int kind, sound;
} clickSounds[] = {
    {m_BuildOriginType::mainCity, 5000006},  {m_BuildOriginType::infantry, 5000007},
    {m_BuildOriginType::cavalry, 5000008},   {m_BuildOriginType::archers, 5000009},
    {m_BuildOriginType::car, 5000010},       {m_BuildOriginType::workshop, 5000011},
    {m_BuildOriginType::cache, 5000012},     {m_BuildOriginType::smithy, 5000013},
    {m_BuildOriginType::institute, 5000014}, {m_BuildOriginType::thePlace, 5000015},
    {m_BuildOriginType::tower, 5000016},     {m_BuildOriginType::bar, 5000017},
    {m_BuildOriginType::rampart, 5000018},   {m_BuildOriginType::spectacular, 5000019},
    {m_BuildOriginType::hospital, 5000020},  {m_BuildOriginType::battleHall, 5000021},
    {m_BuildOriginType::food, 5000023},      {m_BuildOriginType::wood, 5000024},
    {m_BuildOriginType::iron, 5000025},      {m_BuildOriginType::gold, 5000025},
    {m_BuildOriginType::stone, 5000025},
};

// A tap on these buildings opens their window; all others open their ring of buttons.
constexpr struct {
    int kind;
    void (*act)(const PlaceEntry&);
} menuless[] = {
    {m_BuildOriginType::market, smallMenuClick::onClick_Market},
    {m_BuildOriginType::grindery, smallMenuClick::onClick_Grindery},
    {m_BuildOriginType::tournament, smallMenuClick::onClick_Tournament},
    {m_BuildOriginType::god, smallMenuClick::onClick_God},
    {m_BuildOriginType::stars, smallMenuClick::onClick_Stars},
    {m_BuildOriginType::activity, smallMenuClick::onClick_Activity},
};

// Works for both tables, as their rows have a kind. The result points into the table, or is null
// for a kind without a row.
template <class Rows>
auto rowOf(const Rows& rows, int kind) {
    const auto* row = std::ranges::find(rows, kind, [](const auto& row) { return row.kind; });
    return row != std::end(rows) ? row : nullptr;
}

void chooseWhatToBuild(int place, int wanted) {
    // A building of an unknown kind looks like an empty place, but the place is taken.
    if (!homeMap::widget(place) || g_PlayerBuildMode->FindBuild_Place(place)) return;
    homeMapLayer::closeSmallBuildMenu();
    homeMapLayer::moveToCenterForBuildSelect(place);  // first, since the blur takes as long as this movement
    buildSelect::create(place, wanted);
    stage::director().countNoTimeForNextStep();
}

}  // namespace

// Tries the possible meanings of a tap in a fixed order: an empty place, a bubble that answers for
// the whole building, a window of its own, and at last the ring of buttons.
void homeMapLayer::onClickPlace(int place) {
    if (!theCity->root) return;
    // Has to be read before removeHand, which empties the errand. Zero means that no button is
    // wanted.
    const int wanted = theCity->errand.place == place ? theCity->errand.menu : 0;
    removeHand();
    if (!getEntry(place)) return chooseWhatToBuild(place, wanted);
    const PlaceEntry entry = *getEntry(place);  // a copy, since the action may redraw the place

    if (Bubble* bubble = homeMapHelper::getBuildingFullAir(place)) {
        // Settled before the bubble fires, as the action may remove it.
        const bool raises = bubble == homeMapHelper::getAir(place, AirType::levelUp_free);
        bubbleFired();
        bubble->fire(entry);
        closeSmallBuildMenu();
        // After a harvest the finger points at the wanted button again if an idle building has it. A button that speeds
        // up a job is no longer needed. Neither is the finger if the tap has finished an upgrade.
        if (!raises && std::ranges::count(data::ringMenu(*entry.configData, m_BuildStatus::default_), wanted)) {
            // Starts a fresh errand for the place, so the wanted button is named after it and not
            // before.
            createHand(place);
            setTipMenuID(wanted);
        }
        return;
    }
    const int kind = entry.configData->origin_build_id;
    if (const auto* row = rowOf(clickSounds, kind)) g_musicManager->playEffect(soundPath(row->sound));
    // Comes before the window or the menu opens, since this call closes any open menu on its way.
    moveToCenterAndScaleToConstForGuide(place);
    if (const auto* row = rowOf(menuless, kind)) return row->act(entry);
    openSmallBuildMenu(place);
    if (wanted) setTipMenuID(wanted);
}

// ---- the menu around a building

void homeMap::showNamePlates() {
    const smallBuildMenu* menu = homeMapLayer::getSmallBuildMenu();
    for (const auto& [place, entry] : theCity->entries) {
        // An open menu leaves the name of its own building alone on the map. Without a menu, the
        // names of all buildings of the type cityIn are shown.
        const bool shown = menu ? menu->place() == place : entry.configData->build_type == m_BuildType::cityIn;
        for (const char* part : {"_Image_15", "_Text_6"})
            if (Node* plate = homeMap::plate(place, part)) plate->setVisible(shown);
    }
}

void homeMapLayer::openSmallBuildMenu(int place) {
    // Both are needed: the widget as the place on the map, and the entry as proof of a known
    // building.
    if (!homeMap::widget(place) || !getEntry(place)) return;
    closeSmallBuildMenu();
    auto menu = smallBuildMenu::create(place);
    if (!menu) return;
    // getSmallBuildMenu finds the menu by this tag, so showNamePlates can react to it only after
    // the menu has been added.
    menu->setTag(homeMap::menuTag);
    theCity->menus->add(std::move(menu), 1);
    homeMap::showNamePlates();
}

void homeMapLayer::closeSmallBuildMenu() {
    smallBuildMenu* menu = getSmallBuildMenu();
    if (!menu) return;
    // Removed first, so showNamePlates no longer finds a menu and goes back to the usual names.
    menu->remove();
    homeMap::showNamePlates();
}

smallBuildMenu* homeMapLayer::getSmallBuildMenu() {
    return theCity->menus ? dynamic_cast<smallBuildMenu*>(theCity->menus->child(homeMap::menuTag)) : nullptr;
}

// ---- bars and tips

Vec2 homeMapLayer::convertToProgressNodeSpace(Vec2 worldPoint) {
    // Without a city the result is the zero point.
    return theCity->bars ? theCity->bars->toNode(worldPoint) : Vec2{};
}

void homeMapLayer::showCitySoldierTips(Vec2 at, int tip, double seconds) {
    // A tip that isn't in the table shows nothing.
    if (const data::City_tips* row = g_data->city_tips.find(tip)) showTip(at, g_tr(row->description), seconds);
}

void homeMapLayer::showTip(Vec2 at, const std::string& text, double seconds) {
    constexpr double widest = 260, edge = 15;
    if (!theCity->tips) return;
    auto label = std::make_shared<Label>(text, "tip");
    // Wider text is set to 260 with the height left at 0, so that it breaks into lines. A label of
    // 200 x 20 keeps its size and gets a panel of 230 x 41.
    if (label->width() > widest) label->setSize({widest, 0});
    auto* tip = theCity->tips->make<Panel>(Size{label->width() + 2 * edge, label->height() + 1.4 * edge});
    tip->setBox("tip");
    // The tip stands on the given point with the middle of its lower edge, so longer text grows
    // upwards.
    tip->setAnchor(0.5, 0);
    tip->setPosition(at);
    label->setAnchor(0.5, 0.5);
    label->setPosition(tip->width() / 2, tip->height() / 2);
    tip->add(std::move(label));
    // The panel removes itself after the given time, so nobody has to keep track of it.
    tip->run(stage::sequence({stage::delay(seconds), stage::removeSelf()}));
}

void homeMapLayer::bubbleFired() { theCity->bubbleFired = true; }
// Reads the flag and clears it in one step, so one or more fired bubbles are reported to a single
// caller.
bool homeMapLayer::takeBubbleFired() { return std::exchange(theCity->bubbleFired, false); }

void homeMapLayer::onPowerSaveOpen() {
    // Sets the water directly and doesn't read the saved setting, which decides only when the map
    // is built.
    homeMap::showMovingWater(false);
    homeScreenEffect::onPowerSaveOpen();
}

void homeMapLayer::onPowerSaveClose() {
    homeMap::showMovingWater(true);
    homeScreenEffect::onPowerSaveClose();
}
