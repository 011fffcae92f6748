/*
 * Sends requests to a scripted server and checks what reaches the callbacks, the player's state
 * and the screen. Play supplies the g_ objects and a server that counts requests by path and can
 * be told to misbehave on one of them. A request goes out either through post, whose answer
 * arrives while the test lets time pass with wait, or through ask and RequestData, which return
 * only when the outcome is known. Misbehaviour has to be set up before the request that should
 * meet it, and counts are compared with a number taken beforehand wherever earlier traffic could
 * blur them.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "host/http.h"
#include "kit/BaseLayer.h"
#include "kit/msgBox.h"
#include "state/PlayerMode.h"
#include "tests/play/in_game.h"

namespace request_test {

using Mischief = standin::World::Mischief;

TEST(Request, BringsTheReplyAndThePlayersState) {
    Play play;
    ASSERT_TRUE(g_PlayerMode->GetData());  // fetched by the first read
    EXPECT_EQ(g_PlayerMode->getDiamonds(), 1000);

    // The wanted parts travel as a list even when there is just one, so the server sees ["Player"]
    // and not "Player".
    const standin::Json& sent = play.server.last("data/index");
    EXPECT_EQ(sent["name"], standin::Json::array({"Player"}));
    EXPECT_EQ(sent["game_version"], 1);
    EXPECT_EQ(sent["uuid"], "_qirv");
}

// Runs each kind of bad answer twice, once through the waiting RequestData and once through post
// with a callback. Whichever way is used, the state held before must still be there afterwards.
TEST(Request, EndsEveryMisbehaviourWithoutTouchingTheState) {
    struct Case {
        const char* what;
        Mischief mischief;
        // An empty text means that no message is checked for this case.
        const char* sees;  // the message that the player sees
        // False for the code after which a restart is pending: the callback is then not run at
        // all, while the other failures run it once with a false reply.
        bool answered = true;
    };
    const Case cases[] = {
        {"late", {.kind = Mischief::late}, "网络"},
        {"cut off", {.kind = Mischief::cut}, "网络"},
        {"a server error", {.kind = Mischief::status, .number = 500}, "网络"},
        {"no JSON", {.kind = Mischief::notJson}, "数据"},
        {"nothing", {.kind = Mischief::empty}, "数据"},
        {"no code", {.kind = Mischief::noCode}, "数据"},
        {"a text as code", {.kind = Mischief::textCode}, "0"},
        {"an unknown code", {.kind = Mischief::code, .number = 1234}, "error: not found error id : 1234"},
        {"maintenance", {.kind = Mischief::code, .number = 9996}, ""},
        {"kicked off", {.kind = Mischief::code, .number = 9999}, "", false},
    };
    for (const bool waits : {true, false}) {
        for (const Case& c : cases) {
            SCOPED_TRACE(std::string(c.what) + (waits ? ", waiting" : ", not waiting"));
            Play play;
            // The first read fetches the state while the server still behaves, so the failing
            // request has something that it could spoil.
            const auto before = g_PlayerMode->GetData();
            // The path and the number of times are the same for all cases, so they are filled in
            // on a copy and the table stays constant.
            Mischief mischief = c.mischief;
            mischief.path = "data/index";
            mischief.times = 2;  // the quiet fetch after it fails too
            play.server.misbehave(mischief);

            int answers = 0;
            if (waits) {
                EXPECT_FALSE(g_PlayerMode->RequestData());
            } else {
                g_vhHttp->post("data/index", {{"name", {"Player"}}}, [&](const Reply& reply) {
                    ++answers;
                    EXPECT_FALSE(reply);
                });
                // Only the late answer needs the long wait: the game has to give up on it within
                // 12.1 seconds, because the count is checked right after.
                play.wait(mischief.kind == Mischief::late ? 12.1 : 0.1);
                EXPECT_EQ(answers, c.answered ? 1 : 0);
            }
            // Gives the message time to appear, in the waiting branch too, where no time has been
            // let pass since the request.
            play.wait(0.1);
            EXPECT_TRUE(!*c.sees || play.sees(c.sees));
            EXPECT_EQ(g_PlayerMode->held(), before);
            EXPECT_EQ(g_msgBox->isRestartPending(), !c.answered);
        }
    }
}

TEST(Request, TellsWhoeverHasTappedThatTheLineIsDead) {
    InCity play;
    // The huge count keeps the failure from running out during the minutes that this test lets
    // pass.
    play.server.misbehave({.times = 1'000'000, .kind = Mischief::cut});
    const std::string dead = g_tr("msgBox_netError");
    // This request is what the first, empty act learns from; the two later acts tap something
    // themselves.
    g_vhHttp->post("common/ntpdate");
    const std::function<void()> acts[] = {
        [] {},                                  // learns of it for the first time
        [&] { play.tap("Button_dituanniu"); },  // opens the world map
        [&] {
            play.tapAt({640, 360}).wait(1);
        }  // taps the empty land
    };
    for (const auto& act : acts) {
        // The difference of the two pointers is the index of the act, 0 to 2, which names the
        // failing round.
        SCOPED_TRACE(&act - acts);
        act();
        // The message has to be up ten seconds after the act. Once it is confirmed, a minute
        // without any tap must not bring it back, and the next act starts from that quiet state.
        EXPECT_TRUE(play.wait(10).sees(dead));
        play.tap("btn_ok");
        EXPECT_FALSE(play.wait(60).sees(dead)) << "who does nothing is left in peace";
    }
}

// A failed request can be followed by a quiet fetch of the player's state. For a request posted as
// Busy::quiet that extra fetch must not happen, whether the line was cut or the answer made no
// sense.
TEST(Request, LeavesNoDoubtAboutWhatTheGameRepeatsByItself) {
    for (const Mischief::Kind kind : {Mischief::cut, Mischief::empty, Mischief::textCode}) {
        SCOPED_TRACE(static_cast<int>(kind));
        Play play;
        // Loads the state now, so that its own fetch is already in the count taken below.
        ASSERT_TRUE(g_PlayerMode->GetData());
        play.server.misbehave({.path = "common/ntpdate", .kind = kind});
        const int fetched = play.server.count("data/index");
        g_vhHttp->post("common/ntpdate", {}, {}, Busy::quiet);
        play.wait(0.2);
        EXPECT_EQ(play.server.count("data/index"), fetched);
    }
}

TEST(Request, NothingIsSentOnceARestartIsDue) {
    Play play;
    // Code 9997 makes a restart due. From then on post and ask must leave the server's count
    // alone, and the callback of the later post must not run, not even with a failure.
    play.server.misbehave({.path = "common/ntpdate", .kind = Mischief::code, .number = 9997});
    EXPECT_FALSE(g_vhHttp->ask("common/ntpdate"));
    // Taken after the request that brought the code, so that one is included and any further one
    // shows.
    const int asked = play.server.count("common/ntpdate");
    g_vhHttp->post("common/ntpdate", {}, [](const Reply&) { ADD_FAILURE() << "called back"; });
    EXPECT_FALSE(g_vhHttp->ask("common/ntpdate"));
    play.wait(1);
    EXPECT_EQ(play.server.count("common/ntpdate"), asked);
    play.tap("btn_ok");
    EXPECT_TRUE(play.client().wantsRestart());
}

// The letters record the order of events: a for the outer answer, b for the ask made inside it, c
// for the request posted before that ask, p for each notice of a changed state. A dash stands for
// a failure.
TEST(Request, CanWaitInsideAnotherAnswer) {
    Play play;
    std::string order;
    g_vhHttp->post("common/ntpdate", {}, [&](const Reply& first) {
        order += first ? "a" : "-";
        // Posted before the ask below, yet its callback has to wait until the outer one is done.
        // If it ran during the ask, the order would be "acb".
        g_vhHttp->post("common/ntpdate", {}, [&](const Reply&) { order += "c"; });
        order += g_vhHttp->ask("common/ntpdate") ? "b" : "-";
    });
    const auto follower = g_PlayerMode->changed.on([&](auto&, auto&) {
        order += "p";
        // The length limit ends the recursion. It starts at "abc" with 3 letters, each notice adds
        // one and asks again, and the sixth p makes 9, so no further request follows.
        if (order.size() < 9) g_PlayerMode->RequestData();  // sends another request while it is being notified
    });
    play.wait(0.1);
    EXPECT_EQ(order, "abc");
    g_PlayerMode->RequestData();
    EXPECT_EQ(order, "abcpppppp");
    // The follower refers to the local string, so it is taken off while that string still exists.
    g_PlayerMode->changed.off(follower);
}

TEST(Request, PutsTheClockRightWhenTheServerAsksForIt) {
    Play play;
    // Code 9995 makes the game fetch the server's time once. The request that brought the code
    // still counts as failed.
    play.server.misbehave({.path = "data/index", .kind = Mischief::code, .number = 9995});
    EXPECT_FALSE(g_vhHttp->ask("data/index"));
    EXPECT_EQ(play.server.count("common/ntpdate"), 1);
    EXPECT_TRUE(g_clock->isTimeCollated());
    // Here the clock request itself is answered with 9995. Both calls must come back with false
    // instead of asking for the time again and again.
    play.server.misbehave({.path = "common/ntpdate", .times = 100, .kind = Mischief::code, .number = 9995});
    EXPECT_FALSE(g_clock->ntpServerTime());
    EXPECT_FALSE(g_vhHttp->ask("common/ntpdate"));
}

// A callback posted through a window belongs to that window. The test keeps its own pointer, so it
// is close, not destruction, that has to drop the callback.
TEST(Request, ForgetsWindowsThatAreGone) {
    Play play;
    const auto window = std::make_shared<BaseLayer>();
    g_sceneManager->addNodeForUI(window);
    int answers = 0;
    window->post(
        "common/ntpdate", {}, [&](const Reply&) { ++answers; }, Busy::yes);
    // One child in this layer counts as uncovered; the spinner is what comes on top of it.
    const auto covered = [] { return g_sceneManager->root(SceneManager::msgBox)->children().size() > 1; };
    EXPECT_TRUE(covered());
    // No time has passed since the post, so the window is gone before its answer can be delivered.
    window->close();
    play.wait(0.1);
    EXPECT_EQ(answers, 0);
    EXPECT_FALSE(covered());  // the spinner ends with its request
}

TEST(Request, CoversTheScreenUntilTheLastAnswer) {
    Play play;
    const auto covered = [] { return g_sceneManager->root(SceneManager::msgBox)->children().size() > 1; };
    // One answer takes 2 seconds and the other comes at once. After 0.5 seconds the cover must
    // still be there for the late one, and after 2.5 seconds both are done.
    play.server.misbehave({.path = "common/ntpdate", .kind = Mischief::late, .seconds = 2});
    g_vhHttp->post("common/ntpdate", {}, {}, Busy::yes);
    g_vhHttp->post("data/index", {{"name", {"Player"}}}, {}, Busy::yes);
    play.wait(0.5);
    EXPECT_TRUE(covered());
    play.wait(2);
    EXPECT_FALSE(covered());
}

}  // namespace request_test
