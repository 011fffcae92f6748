#include "core/clock.h"
#include "core/sceneManager.h"
#include "core/session.h"
#include "game/login/sdkManager.h"
#include "host/channel.h"
#include "state/PlayerMode.h"
#include "tests/play/play.h"

using enum sceneMode;

namespace {

bool inScene(sceneMode mode) { return g_sceneManager->getCurrentSceneMode() == mode; }

// Opens a scene and plays on until another one shows.
sceneMode sceneAfter(Play& play, sceneMode first, double longest = 60) {
    g_sceneManager->setScene(first);
    for (double passed = 0; passed < longest && inScene(first); passed += 0.1) play.wait(0.1);
    return g_sceneManager->getCurrentSceneMode();
}

TEST(Loading, FetchesWhatTheGameNeedsAndOpensIt) {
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
        play.server.misbehave({.path = request, .times = 1, .kind = World::Mischief::cut});
        EXPECT_EQ(sceneAfter(play, loading), game) << request;
        play.server.misbehave({.path = request, .times = 2, .kind = World::Mischief::cut});
        EXPECT_EQ(sceneAfter(play, loading), login) << request;
        EXPECT_TRUE(play.sees("进入游戏失败，请重新登录"));
        EXPECT_EQ(sceneAfter(play, loading), game) << request;
    }
}

TEST(Loading, ReportsThePushClientOfAPhone) {
    using host::channel::Platform;
    auto& services = host::channel::services();
    const auto before = services;
    {
        Play play;
        services.platform = Platform::iphone;
        services.pushClientId = [] { return std::string("client-7"); };
        sdkManager::updateQuenTaClientId();
        EXPECT_EQ(sceneAfter(play, loading), game);
        EXPECT_EQ(play.server.last("player/updateClientId")["clientId"], "client-7");
        EXPECT_EQ(play.server.last("player/updateClientId")["deviceType"], 1);

        play.server.misbehave({.path = "updateClientId", .kind = standin::World::Mischief::cut});
        EXPECT_EQ(sceneAfter(play, loading), game) << "nobody stays outside for want of notices";
    }
    services = before;
}

TEST(Opening, LeadsThroughTheClearSceneToTheLoadingScreen) {
    Play play;
    g_sceneManager->setScene(cg);
    play.wait(0.5);
    EXPECT_FALSE(play.shows("Panel_renwu1"));
    sceneAfter(play, cg, 30);  // played to its end
    play.wait(0.05);
    EXPECT_TRUE(inScene(loading));

    g_sceneManager->setScene(cg);
    play.wait(0.1).tap("Button_1");
    EXPECT_TRUE(inScene(loading));
}

}  // namespace
