/*
 * Checks effects drawn over the scene: icons flying to their target, a countdown, a pulsing fire
 * and clouds that hide a change of map. Play moves the time on, and the tests then look at the
 * nodes under the scene effect root or at a node they hold themselves. Effects that end by
 * themselves must also leave their root, which effects() makes visible as a count. The countdown
 * and the fire are reached through static functions, so their tests also cover repeated calls and
 * calls while there is none.
 */
#include "core/display.h"
#include "core/sceneManager.h"
#include "game/frame/harvestEffect_Fly.h"
#include "kit/changeCloudEffect.h"
#include "kit/kingTime.h"
#include "kit/msgBox.h"
#include "kit/screenFire.h"
#include "stage/armature.h"
#include "stage/director.h"
#include "tests/play/play.h"

namespace effects_test {

std::size_t effects() { return g_sceneManager->root(SceneManager::sceneEffect)->children().size(); }

TEST(Harvest, SendsThreeToTenIcons) {
    Play play;
    // The weight is cut to a whole number and kept within 3 and 10: 5.9 gives 5 icons, 1 gives 3
    // and 500 gives 10.
    for (const auto& [weight, icons] : {std::pair{1.0, 3u}, {5.9, 5u}, {500.0, 10u}})
        EXPECT_EQ(harvestEffect_Fly::create_basic("", {}, {100, 0}, weight, {})->children().size(), icons) << weight;
}

TEST(Harvest, FliesAtASteadyPaceWithinBounds) {
    // The pace is 600 units a second, with the time kept between 0.3 and 1.2 seconds: 360 units
    // take 0.6, 100 would take 0.17 and get 0.3, 1000 would take 1.67 and get 1.2.
    for (const auto& [distance, seconds] : {std::pair{100.0, 0.3}, {360.0, 0.6}, {1000.0, 1.2}}) {
        Play play;
        int landed = 0;
        g_sceneManager->addNodeForSceneEffect(
            harvestEffect_Fly::create_basic("", {100, 100}, {100 + distance, 100}, 3, [&] { ++landed; }));
        // The first icon lands an eighth of a second later than its flight alone would take.
        const double first = 1.0 / 8 + seconds;
        play.wait(first - 0.05);
        EXPECT_EQ(landed, 0) << distance;
        // From 0.05 seconds before the landing to 0.05 after it: one icon is down, the other two
        // are still on their way.
        play.wait(0.1);
        EXPECT_EQ(landed, 1) << distance;
        play.wait(6);
        EXPECT_EQ(landed, 3) << distance;
        EXPECT_EQ(effects(), 0u) << "the flight should have gone by itself";
    }
}

TEST(KingTime, ShowsOneCountdownHoweverOftenItIsAskedFor) {
    Play play;
    for (int i = 0; i < 4; ++i) {
        kingTime::show(5);
        play.wait(1);
        EXPECT_EQ(effects(), 1u);
    }
    // Eight seconds after the first request and five after the last, the countdown has to be gone.
    play.wait(4);
    EXPECT_EQ(effects(), 0u);
    kingTime::show(5);
    EXPECT_EQ(effects(), 1u);
}

TEST(KingTime, KeepsToTheClockHoweverSlowTheFramesAre) {
    Play play;
    kingTime::show(5);
    play.skip(7);
    EXPECT_EQ(effects(), 0u);
}

TEST(KingTime, StandsAsideForQuestionsAndWindows) {
    Play play;
    // Asks whether the countdown is drawn, not whether it exists: it is hidden meanwhile and has
    // to stay in the list. All the waits here add up to about one second, well within its five.
    const auto seen = [&] {
        play.wait(0.1);
        return g_sceneManager->root(SceneManager::sceneEffect)->children().back()->drawn();
    };
    kingTime::show(5);
    EXPECT_TRUE(seen());
    g_msgBox->confirm("?", [] {});
    EXPECT_FALSE(seen());
    play.wait(0.5).tap("btn_ok2");
    EXPECT_TRUE(seen());
    const auto window = std::make_shared<BaseLayer>();
    g_sceneManager->addNodeForUI(window);
    EXPECT_FALSE(seen());
    window->close();
    EXPECT_TRUE(seen());
}

TEST(ScreenFire, PulsesWhileTheCityIsAttacked) {
    Play play;
    screenFire::show();  // no scene has one yet
    screenFire::hide();
    const NodePtr fire = screenFire::create();
    g_sceneManager->addNodeForSceneEffect(fire);
    EXPECT_FALSE(fire->visible());

    screenFire::show();
    play.wait(1);
    EXPECT_LT(fire->opacity(), 10);
    screenFire::show();  // continues unchanged
    play.wait(0.5);
    EXPECT_NEAR(fire->opacity(), 128, 10);
    screenFire::hide();
    EXPECT_FALSE(fire->visible());

    // The new fire is made before the old one goes, as when scenes change. Removing the old one
    // must not make show lose the new one.
    const NodePtr next = screenFire::create();
    fire->remove();
    screenFire::show();
    EXPECT_TRUE(next->visible());
}

TEST(Clouds, CoverTheScreenWhileTheMapIsChanged) {
    Play play;
    int taps = 0;
    auto map = std::make_shared<Panel>(g_display->size);
    stage::onTap(*map, [&](Node&) { ++taps; });
    g_sceneManager->addNodeForMap(map);

    std::vector<int> events;
    bool covered = false, drift = false;
    // Declared apart from its creation because the callback uses it, and it is set only once
    // create has returned.
    NodePtr clouds;
    clouds = changeCloudEffect::create([&](auto event) {
        events.push_back(event);
        if (event != changeCloudEffect::close_complete) return;
        // The map may be swapped only behind a fully opaque sheet.
        covered = clouds->find("sheet")->opacity() == 255;
        const double before = clouds->scaleX();
        // Frames run inside the callback here, and the clouds have to keep moving in them, or the
        // screen would seem frozen.
        stage::director().live(0.1);  // the new map waits for an answer
        drift = clouds->scaleX() != before;
    });
    g_sceneManager->addNodeForTopEffect(clouds);
    // Taps about every 0.1 seconds, for up to 60 rounds, until the clouds have left their parent;
    // none of these taps may reach the map.
    for (int i = 0; i < 60 && clouds->parent(); ++i) play.tapAt({640, 360}).wait(0.1);
    EXPECT_EQ(taps, 0);
    play.tapAt({640, 360});
    EXPECT_EQ(taps, 1) << "once the clouds have gone the map can be tapped again";

    EXPECT_EQ(events, (std::vector<int>{1, 2, 3, 4}));
    EXPECT_TRUE(covered);
    EXPECT_TRUE(drift);
}

}  // namespace effects_test
