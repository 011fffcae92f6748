#include "core/Consts.h"
#include "core/clock.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "doors/frame.h"
#include "doors/king.h"
#include "standin/land.h"
#include "standin/records.h"
#include "state/kingInfoData.h"
#include "state/requestManager.h"
#include "tests/play/play.h"
#include "tests/play/ring_steps.h"
#include "tests/play/worlds.h"

namespace king_war_test {

// Sets the war's begin and end, in seconds from now.
void fight(standin::World& world, int begin, int end) {
    // Taken once and copied into the answer below. Read inside the answer, it would move the war
    // further away with each request.
    const std::int64_t now = g_clock->getCurServerTime();
    world.answers["king/getinfo"] = [=](standin::Call& call) {
        call.data["King"] = {
            {"status", 1}, {"start_time", standin::timeText(now + begin)}, {"end_time", standin::timeText(now + end)}};
    };
}

// The war ends 120 seconds after `fight` runs, whatever `begin` is: the default began ten minutes
// ago, while AtWar(20) begins in 20 seconds and lasts 100. The clock must be set before `fight`
// reads it, and the answer must stand before RequestData asks for it. The two waits use up 0.7 of
// the 120 seconds.
struct AtWar : Play {
    explicit AtWar(int begin = -600) : Play(aGrownPlayer()) {
        g_clock->ntpServerTime();  // also sets the server's time zone
        fight(server, begin, 120);
        g_kingInfo->RequestData();
        g_sceneManager->setScene(sceneMode::game);
        wait(0.2);
        changeMapScene::changeToWorld(true);
        wait(0.5);
    }
};

TEST(KingWar, ShowsTheScoresWhileItIsFought) {
    AtWar play;
    EXPECT_TRUE(play.sees("河西盟"));
    EXPECT_TRUE(play.sees(g_tr("kworld_point", {{"num", "0"}})));
    EXPECT_TRUE(play.sees(g_tr("kworld_noneYet")));  // there is no third alliance
    // The map has asked for scores by itself already, so the test compares with this count instead
    // of a fixed number.
    const int asked = play.server.count("King/getScore");
    g_gameCommon->dispatchEvent(Consts::CustomEvent::KingPoint);
    play.wait(0.2);
    EXPECT_EQ(play.server.count("King/getScore"), asked + 1);
    play.wait(120);
    EXPECT_FALSE(play.shows("KingOfWar"));
    EXPECT_TRUE(play.sees(g_tr("kwar_close")));
}

TEST(KingWar, ShowsTheScoresToWhoeverWaitedOutThere) {
    AtWar play(20);
    auto& answer = play.server.answers["king/getinfo"];
    // `told` copies the old answer before the assignment replaces it. This `begin` lies slightly
    // later than the start_time in the answer, because the constructor has waited since, so the
    // status stays 0 until the war's start has passed.
    answer = [told = answer, begin = g_clock->getCurServerTime() + 20](standin::Call& call) {
        told(call);
        call.data["King"]["status"] = call.now < begin ? 0 : 1;
    };
    g_kingInfo->RequestData();
    EXPECT_FALSE(play.wait(10).sees("河西盟"));
    EXPECT_TRUE(play.wait(25).sees("河西盟"));
}

TEST(KingWar, IsSilentBeforeItBeginsAndOnOtherMaps) {
    AtWar play(60);
    EXPECT_FALSE(g_kingInfo->isKingBattleStarted());
    EXPECT_TRUE(g_kingInfo->isKingBtnShow());
    EXPECT_NEAR(static_cast<double>(g_kingInfo->kingBattleSoonTime()), 60, 2);
    EXPECT_EQ(play.server.count("King/getScore"), 0);
    changeMapScene::changeToHome(true);
    // 80 seconds lead past the begin at 60 but not to the end at 120, so the war is on and the
    // missing requests are due to the map.
    play.wait(80);
    EXPECT_TRUE(g_kingInfo->isKingBattleStarted());
    EXPECT_EQ(play.server.count("King/getScore"), 0);
}

TEST(KingWar, TellsOfItsEndToWhoeverIsElsewhere) {
    AtWar play;
    changeMapScene::changeToHome(true);
    // With the 0.7 seconds of the setup this stops at about 115.7, before the end at 120; the next
    // wait leads to about 121.7.
    EXPECT_FALSE(play.wait(115).sees(g_tr("kwar_close")));
    EXPECT_TRUE(play.wait(6).sees(g_tr("kwar_close")));
}

TEST(KingWar, TellsWhoHasWonToWhoeverWatchesItsWindow) {
    AtWar play;
    kingActivityLayer::open();
    EXPECT_TRUE(play.wait(1).sees(g_tr("kwar_Opening")));
    // Stops at about 119.7 seconds, so the winner enters the answer just before the end. The
    // checks below then look at about 121.7, when the window still waits for the result, and at
    // 125.7.
    play.wait(118);
    play.server.answers["king/getinfo"] = [told = play.server.answers["king/getinfo"]](standin::Call& call) {
        told(call);
        call.data["King"].update({{"guild_id", 7}, {"guild_name", "河西盟"}});
    };
    EXPECT_TRUE(play.wait(2).sees(g_tr("kwar_Opening"))) << "until the winner is known";
    EXPECT_TRUE(play.wait(4).sees(g_tr("kwar_allow") + "河西盟"));
    EXPECT_FALSE(play.sees(g_tr("kwar_Opening")));
}

TEST(KingWar, TellsWhoHasWonToWhoeverOpenedItsWindowBeforeItBegan) {
    for (const bool asleep : {false, true}) {
        AtWar play(20);
        changeMapScene::changeToHome(true);
        kingActivityLayer::open();
        play.wait(1);
        const int asked = play.server.count("King/getScore");
        play.server.answers["king/getinfo"] = [told = play.server.answers["king/getinfo"]](standin::Call& call) {
            told(call);
            call.data["King"].update({{"guild_id", 7}, {"guild_name", "河西盟"}});
        };
        // One run passes the end in a single skip, the other plays through it with a look at about
        // 91.7 seconds, in the middle of the war. Both must end with the winner and exactly one
        // more request for scores.
        if (asleep) {
            play.skip(150);
        } else {
            EXPECT_TRUE(play.wait(90).sees(g_tr("kwar_Opening")));
            EXPECT_EQ(play.server.count("King/getScore"), asked) << "its ranks stand still until the end";
            play.wait(30);
        }
        EXPECT_TRUE(play.wait(5).sees(g_tr("kwar_allow") + "河西盟")) << asleep;
        EXPECT_EQ(play.server.count("King/getScore"), asked + 1);
    }
}

TEST(KingWar, NamesTheOwnersOfTheTownsOnceTheyCome) {
    AtWar play;
    // The window opens without the owners. Their answer is installed afterwards, and `caughtUp`
    // has to bring it into the window that is already open.
    play.server.misbehave({.path = "getTownInfo", .kind = standin::World::Mischief::cut});
    kingActivityLayer::open();
    play.wait(1);
    play.server.answers["king/gettowninfo"] = [](standin::Call& call) {
        call.data["kingTown"]["1"] = {{"id", 1}, {"guild_id", 7}, {"guild_short_name", "河西"}};
    };
    g_requestManager->caughtUp();
    EXPECT_TRUE(play.wait(0.3).sees("(河西)"));
}

TEST(KingWar, ItsClockSaysWhatItCountsToWhenTheWarBegins) {
    AtWar play(20);
    kingInfoLayer::open();
    EXPECT_TRUE(play.wait(1).sees(g_tr("kwar_nextOpenTimeStr")));
    EXPECT_TRUE(play.wait(25).sees(g_tr("kwar_nowTimeStr")));
}

TEST(KingWar, TellsWhoHasWonAlthoughTheFirstAnswersAreLost) {
    AtWar play;
    kingActivityLayer::open();
    play.wait(119);
    play.server.answers["king/getinfo"] = [told = play.server.answers["king/getinfo"]](standin::Call& call) {
        told(call);
        call.data["King"].update({{"guild_id", 7}, {"guild_name", "河西盟"}});
    };
    // Two answers are lost on each path, so the winner can't show before a third try; the 20
    // seconds leave room for the repeats.
    for (const char* path : {"King/getInfo", "King/getScore"})
        play.server.misbehave({.path = path, .times = 2, .kind = standin::World::Mischief::cut});
    EXPECT_TRUE(play.wait(20).sees(g_tr("kwar_allow") + "河西盟"));
}

TEST(KingWar, ItsScoresLeaveTheRingOfACampFree) {
    AtWar play;
    const standin::Landmark& camp = standin::thrones()[3];
    changeMapScene::gotoWorldAndOpenInterface_BigTileIndex(camp.x, camp.y);
    play.wait(3);
    // Without an open ring, an empty result below would prove nothing.
    ASSERT_TRUE(play.shows("bar"));
    EXPECT_EQ(ringSteps::covered(play), "");
}

TEST(KingWar, OpensOnceHoweverOftenItIsTappedOnASlowLine) {
    AtWar play;
    // The point is kept because the later taps must hit the same place whatever lies there by
    // then. They come 0.3 seconds apart, well within the two seconds that the answer takes.
    const stage::Vec2 button = play.find("Image_7")->toWorld({10, 10});
    play.server.misbehave({.path = "King/getScore", .seconds = 2});
    for (int tap = 0; tap < 3; ++tap) play.tapAt(button).wait(0.3);
    play.wait(3).tap("btn_close").wait(0.1);
    EXPECT_FALSE(play.shows("Button_wenhao")) << "a second window lies below";
}

TEST(KingWar, PausesWhenNoScoresCome) {
    AtWar play;
    int asked = 0;
    // Counts inside the answer, which then refuses by throwing. A refusal must not lead to another
    // request during the 55 seconds, although the war goes on.
    play.server.answers["king/getscore"] = [&asked](standin::Call&) {
        ++asked;
        throw standin::Refused{10005};
    };
    play.wait(55);
    EXPECT_EQ(asked, 1);
}

}  // namespace king_war_test
