/*
 * Runs the loading scene with a healthy server, with lost answers and with a dead network, and
 * checks whether the player ends in the game or back at the login. `sceneAfter` opens a scene and
 * plays on until another takes over, so its result tells how the loading ended. The parameterised
 * suite breaks the network before each loading step in turn. The last test covers the opening
 * scene that leads to the loading.
 */
#include "core/clock.h"
#include "core/sceneManager.h"
#include "core/session.h"
#include "game/login/loadingFunc.h"
#include "game/login/sdkManager.h"
#include "state/PlayerMode.h"
#include "tests/game/login.h"
#include "tests/play/network.h"
#include "tests/play/package.h"

namespace loading_test {

using enum sceneMode;

// Opens a scene and waits until another one is shown.
sceneMode sceneAfter(Play& play, sceneMode first, double longest = 60) {
    g_sceneManager->setScene(first);
    // Plays in steps of a tenth of a second. When the time runs out, the result is still `first`,
    // so a scene that hangs fails the comparison instead of blocking the test.
    for (double passed = 0; passed < longest && isIn(first); passed += 0.1) play.wait(0.1);
    return g_sceneManager->getCurrentSceneMode();
}

TEST(Loading, FetchesThePlayersDataAndOpensTheGame) {
    Play play;
    EXPECT_EQ(sceneAfter(play, loading), game);
    EXPECT_TRUE(g_clock->isTimeCollated());
    EXPECT_TRUE(g_PlayerMode->held());
    EXPECT_EQ(play.server.first("data/index")["name"].size(), 25u);
    EXPECT_EQ(play.server.last("common/combo")["combo"].size(), 8u);
    EXPECT_EQ(play.server.last("common/combo")["combo"][0]["url"], "king/getinfo");
    EXPECT_EQ(play.server.count("player/updateClientId"), 0);
}

TEST(Loading, TriesAStepTwiceAndThenGoesBackToTheLogin) {
    using World = standin::World;
    for (const char* request : {"common/ntpdate", "common/combo", "data/index"}) {
        Play play;
        // One lost answer is made good by the second try. The two lost further down use up both
        // tries, and the last run succeeds because no fault is left.
        play.server.misbehave({.path = request, .times = 1, .kind = World::Mischief::cut});
        EXPECT_EQ(sceneAfter(play, loading), game) << request;
        play.server.misbehave({.path = request, .times = 2, .kind = World::Mischief::cut});
        EXPECT_EQ(sceneAfter(play, loading), login) << request;
        EXPECT_TRUE(play.sees("进入游戏失败，请重新登录"));
        EXPECT_EQ(sceneAfter(play, loading), game) << request;
    }
}

// The network fails before the step with this number, and works again after the player was told.
class LoadingWithoutNetwork : public testing::TestWithParam<std::size_t> {};

TEST_P(LoadingWithoutNetwork, TellsThePlayerAndContinuesWhenItIsBack) {
    Play play;
    bool dead = false;
    // `dead` is captured by reference and read at each request, so the test can cut and restore
    // the network while the scene runs.
    host::http::playNetwork([&](const host::http::Post& post) {
        return dead ? host::http::Played{{.failure = "no network"}} : answer(play.server, post);
    });
    signIn(play);
    play.tap("btn_login").wait(0.5);
    g_sceneManager->setScene(loading);
    // The bar tells which step is reached. With ten steps, step 3 starts at 30 percent, and the
    // loop ends once percent times ten reaches 299; the 1 leaves room for rounding. For step 0 the
    // bound is -1, so nothing is waited for.
    const auto& bar = dynamic_cast<stage::LoadingBar&>(*play.find("LoadingBar_1"));
    while (bar.percent() * loadingFunc::steps().size() < 100.0 * GetParam() - 1) play.wait(0.001);
    dead = true;
    play.wait(2);

    // A failure in steps 0 to 2 ends at the login. From step 3 on the game opens and reports the
    // lost connection itself.
    constexpr std::size_t requests = 3;
    ASSERT_TRUE(isIn(GetParam() < requests ? login : game));
    EXPECT_TRUE(play.sees(isIn(login) ? "进入游戏失败" : "网络连接失败"));
    dead = false;
    play.tap("btn_ok").wait(1);
    if (isIn(login)) {
        play.tap("btn_confirm").wait(5);
        play.tap("btn_login").wait(2);
    }
    EXPECT_TRUE(isIn(game));
    EXPECT_FALSE(play.sees("网络连接失败"));
    EXPECT_EQ(g_PlayerMode->held()->id, play.server.players.at("88001_qirv").id);
}

INSTANTIATE_TEST_SUITE_P(From, LoadingWithoutNetwork, testing::Range<std::size_t>(0, loadingFunc::steps().size()));

TEST(Loading, ReportsThePushClientOfAPhone) {
    Package package;
    package.services = {.platform = host::channel::Platform::iphone, .pushClientId = [] { return "client-7"; }};
    Play play;
    sdkManager::updateQuenTaClientId();
    EXPECT_EQ(sceneAfter(play, loading), game);
    EXPECT_EQ(play.server.last("player/updateClientId")["clientId"], "client-7");
    EXPECT_EQ(play.server.last("player/updateClientId")["deviceType"], 1);

    play.server.misbehave({.path = "updateClientId", .kind = standin::World::Mischief::cut});
    EXPECT_EQ(sceneAfter(play, loading), game) << "nobody stays outside for want of notices";
}

TEST(Opening, LeadsThroughTheClearSceneToTheLoadingScreen) {
    Play play;
    g_sceneManager->setScene(cg);
    play.wait(0.5);
    EXPECT_FALSE(play.shows("Panel_renwu1"));
    sceneAfter(play, cg, 30);  // the scene runs to its end
    play.wait(0.05);
    EXPECT_TRUE(isIn(loading));

    // The second way out: the button ends the scene at once, without its running to the end.
    g_sceneManager->setScene(cg);
    play.wait(0.1).tap("Button_1");
    EXPECT_TRUE(isIn(loading));
}

}  // namespace loading_test
