/*
 * Checks the list of rallies and the joining of one. GatherView is tested by the windows and
 * buttons it puts on the screen, joinRally by the requests it sends and the answers it passes to
 * its callback. The server's march time and the player's stamina are fixed in the test, so the
 * outcome depends on the seconds left and on the useMove flag.
 */
#include "core/localization.h"
#include "core/sceneManager.h"
#include "game/warhall/GatherView.h"
#include "game/warhall/rallies.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace warhall_rallies_test {

std::size_t windows() { return g_sceneManager->root(SceneManager::ui)->children().size(); }

TEST(Rallies, OpenNoWindowWithoutTheirList) {
    Play play(aGrownPlayer());
    // The fault hits only the first request, so the second open() succeeds and brings the count to
    // 1.
    play.server.misbehave({.path = "warArmyInfo", .kind = standin::World::Mischief::code, .number = 1});
    GatherView::open();
    EXPECT_EQ(windows(), 0u);
    GatherView::open();
    EXPECT_EQ(windows(), 1u);
}

TEST(Rallies, CantBeJoinedAfterTheyHaveSetOff) {
    Play play(aGrownPlayer());
    GatherView::open();
    EXPECT_TRUE(play.wait(0.2).shows("btn_join"));
    play.skip(3600).wait(1.2);
    EXPECT_TRUE(play.sees(g_tr("battleArmyGo")));
    EXPECT_FALSE(play.shows("btn_join"));
}

TEST(Rallies, AskForStaminaWhenAnArmyWouldComeTooLate) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player["Player"]["x"] = 100;
        player["Player"]["y"] = 100;
        player["Player"]["move"] = 20;
        player["Player"]["move_in_time"] = 0;
    }));
    play.server.answers["map/getgototime"] = [](standin::Call& call) { call.data = {{"time", {{"7", 500}}}}; };
    play.server.answers["map/gotogather"] = [](standin::Call&) {};
    const Rally rally = {{.id = 9, .from_x = 200, .from_y = 100}};
    int joined = 0;
    const auto count = [&](const Reply& list) { joined += list.ok; };

    // Army 7 needs 500 seconds, so with 500 left it is just in time, while with 300 it would be
    // late.
    joinRally(500, rally, 7, false, count);
    EXPECT_EQ(play.server.last("map/gotoGather")["useMove"], 0) << "it comes in time";
    joinRally(300, rally, 7, true, count);
    EXPECT_EQ(play.server.last("map/gotoGather")["useMove"], 1) << "it marches faster already";
    EXPECT_EQ(joined, 2);

    joinRally(300, rally, 7, false, count);
    play.wait(0.5);
    // The faster march costs 29 points and the player has 20. The missing 9 are offered for 360,
    // and the army joins only after that purchase is confirmed.
    EXPECT_TRUE(play.sees("29"));
    play.tap("btn_ok2").wait(0.5);
    EXPECT_TRUE(play.sees("360")) << "nine points are missing";
    EXPECT_EQ(joined, 2);
    play.tap("btn_ok");
    EXPECT_EQ(joined, 3);
}

}  // namespace warhall_rallies_test
