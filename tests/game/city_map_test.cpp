/*
 * Drives the city's map and checks its building menus, bubbles, camera, blur and weather. The
 * tests act through touches or through the functions of homeMapLayer, and look at the shared
 * homeMap::state(), whose root is null while the city is closed. Camera movements, fades and
 * bubbles run over time, so the waits decide whether a check sees the middle of a movement or its
 * end. Most tests remove the frame first, so that its buttons don't take touches meant for the
 * map.
 */
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/city/homeBlurLayer.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/homeScreenEffect.h"
#include "game/city/smallBuildMenu.h"
#include "host/clock.h"
#include "stage/window.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace city_map_test {

using namespace homeMapLayer;
using stage::Vec2;

// Places are the keys of the city's entries. Written as text they are also the names of the
// controls, as the tap on the main city shows.
constexpr int cavalry = 1002, mainCity = 1015, wall = 1016;

// The city without the frame around the maps.
struct BareCity : InCity {
    explicit BareCity(PreparedWorld world = aGrownPlayer()) : InCity(std::move(world)) {
        g_sceneManager->clearRoot(SceneManager::surface);
        wait(0.5);
    }
    stage::MapView& view() { return *homeMap::state().view; }
    // The position is relative to the parent, so the parent converts it. The result is a point on
    // the screen and changes with the camera.
    Vec2 seenAt(int place) {
        return getBuildButtonWithPlace(place)->parent()->toWorld(getBuildButtonWithPlace(place)->position());
    }
    // No bubble lies over any building.
    void clearBubbles() {
        for (const auto& [place, entry] : getEntries()) homeMap::plate(place, "_top_efc")->removeChildren();
    }
    // The way is cut into ten moves, one for each frame of a sixtieth of a second, so the map sees
    // a moving finger and not a jump. The finger lifts without a pause, so the map may still be
    // moving afterwards.
    void drag(Vec2 from, Vec2 to) {
        stage::director().touchBegin(0, from);
        for (int i = 1; i <= 10; ++i) {
            stage::director().touchMove(0, from + (to - from) * (i / 10.0));
            wait(1 / 60.0);
        }
        stage::director().touchEnd(0, to);
    }
};

TEST(City, OpensMenusWithTapsAndNeverWithDrags) {
    BareCity play;
    play.clearBubbles();
    const Vec2 there = play.seenAt(mainCity);
    const Vec2 before = play.view().offset();
    play.drag(there, there + Vec2{-200, 0});
    EXPECT_EQ(getSmallBuildMenu(), nullptr);
    EXPECT_LT(play.view().offset().x, before.x - 150);
    play.wait(2);

    // Time has passed since the first clearing, so new bubbles may lie over the building and would
    // take the tap.
    play.clearBubbles();
    play.tap(std::to_string(mainCity));
    ASSERT_NE(getSmallBuildMenu(), nullptr);
    EXPECT_EQ(getSmallBuildMenu()->place(), mainCity);
    EXPECT_TRUE(homeMap::plate(mainCity, "_Text_6")->visible());
    // An open menu hides the names of the other buildings and leaves that of its own.
    EXPECT_FALSE(homeMap::plate(wall, "_Text_6")->visible());
    closeSmallBuildMenu();
    EXPECT_TRUE(homeMap::plate(wall, "_Text_6")->visible());
}

TEST(City, OpensTheMenuOfTheBuildingThatADoubleTapHits) {
    BareCity play;
    play.clearBubbles();
    // The view starts beside the building, so the first tap sends the camera on a way of some
    // length.
    jumpToCenterWithPositionForGuide(homeMap::widget(mainCity)->position() + Vec2{250, 100});
    const Vec2 there = play.seenAt(mainCity);
    play.tapAt(there).wait(0.15);
    EXPECT_GT((play.seenAt(mainCity) - there).length(), 30) << "the camera moves to the building";
    // The second tap goes to the old point, where the building no longer is. The menu still has to
    // be that of the building the first tap hit.
    play.tapAt(there).wait(0.6);
    ASSERT_NE(getSmallBuildMenu(), nullptr);
    EXPECT_EQ(getSmallBuildMenu()->place(), mainCity);
}

TEST(City, FiresBubblesBeforeBuildings) {
    constexpr int wood = 2001, food = 3001;
    BareCity play;
    // Brings both bubbles onto the screen, so one drag can pass from one to the other.
    jumpToCenterWithPositionForGuide({660, 310});
    const auto over = [](int place) {
        const Bubble* bubble = homeMapHelper::getAir(place, AirType::harvest);
        return bubble->toWorld({bubble->width() / 2, bubble->height() / 2});
    };
    // A finger fires every bubble that it is drawn over, and the map doesn't scroll.
    const Vec2 before = play.view().offset();
    play.drag(over(wood), over(food));
    EXPECT_EQ(play.server.count("build/gainResource"), 2);
    EXPECT_EQ(play.view().offset(), before);
    play.drag({900, 200}, {1000, 200});
    EXPECT_NE(play.view().offset(), before);

    // A tap on the building fires its bubble, unless that is hiding.
    play.wait(8);
    EXPECT_EQ(getSmallBuildMenu(), nullptr);
    const Bubble* waiting = homeMapHelper::getBuildingFullAir(cavalry);
    ASSERT_NE(waiting, nullptr);
    // The first click fires the bubble, which then can't be clicked while it hides. The second
    // click finds no ready bubble and opens the menu.
    onClickPlace(cavalry);
    EXPECT_FALSE(waiting->isCanClick());
    EXPECT_EQ(getSmallBuildMenu(), nullptr);
    onClickPlace(cavalry);
    EXPECT_NE(getSmallBuildMenu(), nullptr);
}

TEST(City, MovesItsCameraToPlacesWithoutLeavingTheMap) {
    BareCity play;
    moveToCenterForGuide(mainCity);
    play.wait(1);
    EXPECT_NEAR(play.seenAt(mainCity).x, 640, 1);
    // The building comes to rest 95 below the middle of the screen, which is at 640, 360.
    EXPECT_NEAR(play.seenAt(mainCity).y, 360 + 95, 1);
    moveToCenterForGuide(4001);  // at the left edge
    play.wait(1);
    // Centring this place would need a view beyond the left edge, so the offset stops at 0 and the
    // place stays off the middle.
    EXPECT_EQ(play.view().offset().x, 0);

    // The choice of what to build zooms in, even beyond the edge. Afterwards the view is as before.
    const Vec2 before = play.view().offset();
    moveToCenterForBuildSelect(4001);
    play.wait(1);
    EXPECT_NEAR(play.seenAt(4001).x, 640, 1);
    EXPECT_NEAR(play.seenAt(4001).y, 360 + 95, 1);
    moveToOriginForBuildSelect();
    play.wait(1);
    EXPECT_EQ(play.view().offset(), before);
    EXPECT_EQ(homeMap::state().selectZoom->scaleX(), 1);

    for (const double wayBack : {0.1, 1.0}) {  // the next choice may begin while the camera moves back
        moveToCenterForBuildSelect(4001);
        play.wait(1);
        moveToOriginForBuildSelect();
        play.wait(wayBack);
    }
    // The first way back is cut short after 0.1 seconds by the next choice. If that choice took
    // the half-returned view as the one to restore, the offset would not end at 0.
    EXPECT_EQ(play.view().offset().x, 0);
}

TEST(City, ZoomsInAfterTheCameraHasArrived) {
    BareCity play;
    play.view().setZoom(0.8, {640, 360});
    moveToCenterAndScaleToConstForGuide(mainCity);
    play.wait(0.1);
    // The camera is still on its way after 0.1 seconds, so the zoom hasn't changed. After 0.7
    // seconds it has arrived and the zoom is 1.
    EXPECT_EQ(play.view().zoom(), 0.8);
    play.wait(0.6);
    EXPECT_EQ(play.view().zoom(), 1);
    EXPECT_NEAR(play.seenAt(mainCity).x, 640, 1);

    play.view().setZoom(0.8, {640, 360});
    moveToCenterAndScaleToConstForGuide(wall);
    moveToCenterForGuide(mainCity);  // a new movement ends the zoom
    play.wait(1.5);
    EXPECT_EQ(play.view().zoom(), 0.8);

    play.view().setZoom(1.3, {640, 360});
    moveToCenterAndScaleToConstForGuide(wall);
    play.wait(1);
    // The zoom only goes up to 1. A view that is already closer keeps its 1.3.
    EXPECT_EQ(play.view().zoom(), 1.3);
}

TEST(City, PointsAtEmptyPlaces) {
    BareCity play(aNewPlayer());
    int empty = 0;
    // Looks for a place without a building whose control is visible all the same. The last match
    // is taken, and 0 means that there was none.
    for (const auto& [place, widget] : homeMap::state().widgets)
        if (!getEntry(place) && widget->visible()) empty = place;
    ASSERT_NE(empty, 0);
    moveToCenterAndOpenInterfaceForGuide(empty);
    EXPECT_NE(homeMap::state().menus->child(homeMap::handTag), nullptr);
    EXPECT_EQ(getSmallBuildMenu(), nullptr);
    // Moving on to another place takes the hand away, so it can't keep pointing at the old one.
    moveToCenterForGuide(mainCity);
    EXPECT_EQ(homeMap::state().menus->child(homeMap::handTag), nullptr);
}

TEST(City, RemovesTheFingerAfterTheUpgradeByABubble) {
    constexpr int tavern = 1006;
    BareCity play;
    // The finger is looked up anew each time, so the last check sees the present state and not a
    // node kept from before.
    const auto finger = [] { return homeMap::state().menus->child(homeMap::handTag); };
    moveToCenterAndOpenInterfaceForGuide(tavern);
    play.wait(1.5);
    ASSERT_TRUE(finger());
    const Bubble& bubble = *homeMapHelper::getAir(tavern, AirType::levelUp_free);
    // The tap goes to the middle of the bubble itself, not to the building. The finger has to go
    // at once, without a wait.
    play.tapAt(bubble.toWorld({bubble.width() / 2, bubble.height() / 2}));
    EXPECT_FALSE(finger());
}

TEST(City, FadesANameWhileAButtonOfTheFrameLiesOverIt) {
    InCity play;
    const stage::Node& name = *homeMap::plate(mainCity, "_Text_6");
    stage::MapView& view = *homeMap::state().view;
    // Moves the view by the distance between the name and the wanted point. The 0.4 seconds let
    // the name finish its fade.
    const auto bringTo = [&](Vec2 point) {
        view.setOffset(view.offset() + point - name.toWorld({}));
        play.wait(0.4);
    };
    const Vec2 underTheBag = mainSurfaceMenu::getBagBtnPos().value(), free{640, 400};
    bringTo(underTheBag);
    EXPECT_EQ(name.opacity(), 0);
    bringTo(free);
    EXPECT_EQ(name.opacity(), 255);
    // The name belongs to the ring of the building, so it stays while that is open.
    openSmallBuildMenu(mainCity);
    bringTo(underTheBag);
    EXPECT_EQ(name.opacity(), 255);
}

TEST(City, DoesNothingWhileItIsNotShown) {
    BareCity play;
    changeMapScene::changeToWorld(true);
    play.wait(0.2);
    EXPECT_EQ(homeMap::state().root, nullptr);
    // None of these calls may fail or change anything without a city. Those with a result give an
    // empty one, such as a null entry or the zero point.
    onClickPlace(mainCity);
    moveToCenterForGuide(mainCity);
    moveToCenterAndOpenInterfaceForGuide(mainCity);
    moveToCenterForBuildSelect(mainCity);
    openBlurForSmallMenu();
    updateShowScreenGaussianBlur();
    closeBlurForBuildInterface();
    addAutoEffectTop(mainCity, std::make_shared<stage::Node>());
    EXPECT_EQ(getEntry(mainCity), nullptr);
    EXPECT_EQ(convertToProgressNodeSpace({5, 5}), Vec2());
    bool ended = false;
    // The guide must still report its end, because whoever waits for the callback could not go on
    // otherwise.
    playGuide_1([&] { ended = true; });
    EXPECT_TRUE(ended);
}

TEST(CityBlur, IsOpenForOneWindowAtATime) {
    stage::Window::open();
    BareCity play;
    HomeBlur& blur = *homeMap::state().blur;
    const auto drawn = [] { return homeMap::state().land->drawn(); };
    EXPECT_FALSE(blur.visible());
    openBlurForSmallMenu();
    EXPECT_TRUE(blur.visible());
    EXPECT_FALSE(drawn());
    // The small menu has opened the blur, so closing it for the other window has no effect.
    closeBlurForBuildInterface();
    EXPECT_TRUE(blur.visible());

    moveToCenterForBuildSelect(mainCity);
    // The build interface takes the blur over, which starts again at step 0. From here on the
    // small menu can't close it.
    openBlurForBuildInterface();
    EXPECT_EQ(blur.blurStep(), 0);
    closeBlurForSmallMenu();
    play.wait(1);
    EXPECT_EQ(blur.blurStep(), 2);
    closeBlurForBuildInterface();
    // The land is drawn again as soon as the blur begins to fade, since it shows through.
    EXPECT_TRUE(drawn());
    EXPECT_TRUE(blur.visible());  // it still fades
    play.wait(1);
    EXPECT_FALSE(blur.visible());
}

TEST(CityBlur, ShowsItsLastPictureAfterTheCityHasClosed) {
    stage::Window& window = stage::Window::open();
    BareCity play;
    openBlurForSmallMenu();
    play.wait(0.1);
    changeMapScene::changeToWorld(true);
    ASSERT_EQ(homeMap::state().root, nullptr);
    // Draws the stage as it stood, with the blur's picture, after the city's nodes are gone.
    // Nothing is compared, so the test passes if the drawing gets through.
    window.setScene([](stage::Canvas& canvas) { stage::director().drawAsItStood(canvas); });
    window.draw();
    window.setScene({});
}

TEST(Weather, IsHiddenWithTheWaterWhilePowerIsSaved) {
    BareCity play;
    const auto expect = [](bool shown) {
        // The root is fetched on each call, because the city is built a second time further down.
        const stage::Node& city = *homeMap::state().root;
        EXPECT_EQ(city.find("wave")->visible(), shown);
        EXPECT_EQ(city.find("Effect_ZhuChengRain")->parent()->visible(), shown);
    };
    expect(true);
    onPowerSaveOpen();
    expect(false);
    onPowerSaveClose();
    expect(true);

    g_saveCache->set("power_save", 1);
    g_sceneManager->clearRoot(SceneManager::map);
    // Power saving begins while no city exists. The one built next has to start with the water and
    // the rain hidden.
    onPowerSaveOpen();
    g_sceneManager->addNodeForMap(homeMapLayer::create());
    expect(false);
    onPowerSaveClose();
    expect(true);
}

TEST(Weather, StaysForAMinuteAndWhileThePlayerIsAway) {
    Play play;
    g_sceneManager->addNodeForMap(homeScreenEffect::create());
    int changes = 0;
    for (int minute = 0; minute < 40; ++minute) {
        const auto weather = homeScreenEffect::getCurrentWeather();
        // 40 seconds are less than a minute, so the weather has to be the same. The 20 seconds
        // further down complete the minute and allow a change.
        host::clock::advance(40);
        play.wait(6.1);
        EXPECT_EQ(homeScreenEffect::getCurrentWeather(), weather);
        host::clock::advance(20);
        play.wait(6.1);
        // A new minute may bring the same weather again, so the changes are counted over 40
        // minutes and one is enough.
        changes += homeScreenEffect::getCurrentWeather() != weather;
    }
    EXPECT_GT(changes, 0);
    const auto weather = homeScreenEffect::getCurrentWeather();
    // The effect is removed and created again without moving the clock, so the new one has to go
    // on with the same weather.
    g_sceneManager->clearRoot(SceneManager::map);
    g_sceneManager->addNodeForMap(homeScreenEffect::create());
    EXPECT_EQ(homeScreenEffect::getCurrentWeather(), weather);
}

}  // namespace city_map_test
