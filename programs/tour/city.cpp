// A newcomer's first work in the city.
#include "app/registry.h"
#include "core/Consts.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "programs/tour/road.h"

namespace {

// The numbers serve twice: to look a building up, and as the name of its node on the map, so
// tapping the office means tapping "1015".
enum Place { office = 1015, wall = 1016, barracks = 1003, warehouse = 1014, farm = 3001, emptyPlace = 1002 };
enum Menu { levelUp = 102, speedUp = 104, harvestFood = 123 };

// Asks anew at each call, so a wait sees every change. The result is null while the place is
// empty; only buildOnAnEmptyPlace() reckons with that, and the others need a building there.
PlayerBuildMode::Build at(int place) { return g_PlayerBuildMode->FindBuild_Place(place); }

void startUpgrade(Walk& walk, int place) {
    choose(walk, place, levelUp);
    walk.tap("btn_start");
    walk.until("the upgrade", [&] { return at(place)->status == m_BuildStatus::levelUpIng; });
}

// Finishes an upgrade with a tap on the building, which costs nothing so near the end.
void finishFree(Walk& walk, int place) {
    // Any status but upgrading counts as done, so this holds before an upgrade too. startUpgrade()
    // therefore waits until the upgrade has really begun.
    const auto done = [place] { return at(place)->status != m_BuildStatus::levelUpIng; };
    walk.until("the free bubble", [&] {
        const Bubble* bubble = homeMapHelper::getAir(place, AirType::levelUp_free);
        return done() || (bubble && bubble->isCanClick());
    });
    // Asked again because the wait above also ends when the work is done, and then there is no
    // bubble left to tap.
    if (!done()) walk.tap(std::to_string(place));  // the work may have ended meanwhile
    walk.until("the next level", done);
}

// Returns only when the work is finished, so calls in a row never overlap. Exactly one level is
// expected: 1 must become 2.
void upgrade(Walk& walk, int place) {
    const int before = at(place)->build_level;
    startUpgrade(walk, place);
    finishFree(walk, place);
    require(at(place)->build_level == before + 1, "the building has grown");
}

}  // namespace

void tapBuilding(Walk& walk, int place) {
    // Brings the building to the middle first, since a place outside the view can't be touched.
    homeMapLayer::moveToCenterForGuide(place);
    walk.tap(std::to_string(place));
}

void choose(Walk& walk, int place, int menu) {
    tapBuilding(walk, place);
    walk.tap("menu_" + std::to_string(menu));
}

void lookAround(Walk& walk) {
    const stage::MapView& view = *homeMap::state().view;
    const stage::Vec2 before = view.offset();
    walk.drag({1000, 300}, {200, 500});  // to the harbour
    walk.wait(0.6);
    // The finger travels 800 to the left and 200 down, about 825 in all. More than 500 is enough,
    // so the view needn't follow the whole way.
    require((view.offset() - before).length() > 500, "the city follows the finger");
}

void raiseOtherKinds(Walk& walk) {
    // The recruits of the tutorial have to leave their camp first.
    walk.until("the end of the drill", [] { return at(barracks)->work_finish_time < g_clock->getCurServerTime(); });
    // This tap fetches the recruits. Only then does the finish time fall to 0, which shows that
    // the barracks are free for their upgrade.
    tapBuilding(walk, barracks);
    walk.until("the recruits", [] { return at(barracks)->work_finish_time == 0; });
    walk.wait(0.5);
    for (const int place : {wall, barracks, warehouse, farm}) upgrade(walk, place);
    walk.wait(0.5);
}

void buildOnAnEmptyPlace(Walk& walk) {
    tapBuilding(walk, emptyPlace);
    walk.until("the choice of buildings", [&] { return walk.shows("btn_build"); });
    walk.wait(0.7);
    walk.picture("empty-place");
    walk.tap("btn_build").tap("btn_start");
    // The lookup turns from null to a building once the server's answer has been taken in.
    walk.until("the new building", [] { return at(emptyPlace) != nullptr; });
    walk.wait(0.6);
}

void harvest(Walk& walk) {
    const auto food = g_PlayerMode->GetData()->food;
    choose(walk, farm, harvestFood);
    walk.until("the harvest", [&] { return g_PlayerMode->GetData()->food > food; });
    walk.wait(0.4);
}

void finishForGems(Walk& walk) {
    // The farm must be at level 2 by now, where raiseOtherKinds() leaves it if it began at 1. The
    // level bought below then makes it 3.
    upgrade(walk, office);
    const auto gems = g_PlayerMode->getDiamonds();
    choose(walk, farm, levelUp);
    // The first tap only brings up the price; the gems are spent with btn_ok.
    walk.tap("btn_fast").await("btn_ok").wait(0.5);
    walk.picture("price");
    walk.tap("btn_ok");
    walk.until("the farm's third level", [] { return at(farm)->build_level == 3; });
    require(g_PlayerMode->getDiamonds() < gems, "gems were paid");
    walk.wait(0.5);
}

void growTheOffice(Walk& walk) {
    for (const int place : {wall, office}) upgrade(walk, place);
    heedTheAdviser(walk);  // the adviser praises it and shows what the next level needs
    walk.wait(0.8).tap("btn_close").wait(0.3);
}

// For a grown city, where an upgrade of the wall takes hours.
void speedUpByItems(Walk& walk) {
    // The first tap is spent on the call for help. Once need_help is back at its default value,
    // choose() taps the wall again to get its ring.
    tapBuilding(walk, wall);
    walk.until("the call for help", [] { return at(wall)->need_help == m_BuildNeedHelpType{}; });
    choose(walk, wall, speedUp);
    walk.until("the items that speed it up", [&] { return walk.shows("btn_ok"); });
    walk.wait(0.3);
    walk.picture("items");
    // One item may take off just a part of the hours, so an earlier end is awaited and not the
    // next level.
    const auto end = at(wall)->build_finish_time;
    walk.tap("btn_ok");
    walk.until("an earlier end", [&] { return at(wall)->build_finish_time < end; });
    walk.wait(0.5);
}

void lookIntoTheBag(Walk& walk) {
    walk.tap("Button_2", mainMenu);
    walk.until("the bag", [&] { return walk.shows("ListView_1"); });
    walk.wait(0.4);
    walk.picture("bag");
    walk.tap("btn_close").wait(0.3);
}
