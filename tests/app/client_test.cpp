/*
 * Plays the client against the test's own server and checks what has to vanish, stay or be read
 * again when it restarts, changes its scene, meets the back key or goes to the background. Each
 * test owns a Play, and time passes for the game in play.wait, so the order of calls and waits is
 * part of what is checked. Two tests call keepBusy first, which leaves requests, timers and
 * windows open that must not reach the next run or player.
 */
#include "core/autoCallback.h"
#include "core/gameCommon.h"
#include "core/gameManager.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "host/http.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "stage/layout.h"
#include "state/PlayerMode.h"
#include "tests/play/play.h"

namespace client_test {

using enum sceneMode;

// Everything that could call back later.
void keepBusy(Play& play) {
    // The answer takes five seconds but keepBusy waits for one, so the requests and both
    // two-second timers are still open when it returns.
    play.server.misbehave({.path = "common/ntpdate", .kind = standin::World::Mischief::late, .seconds = 5});
    g_gameCommon->vhNetInit();
    g_airBox->show("粮草已入仓");
    g_msgBox->show("确定？", {.cancellable = true});
    g_autoCallback->addVelaList([] { ADD_FAILURE() << "a delayed callback outlived its run"; }, 2);
    const auto window = std::make_shared<BaseLayer>();
    window->listen(1, [](const Value&) {});
    window->later(2, [] { ADD_FAILURE() << "a timer outlived its window"; });
    window->exited.on([] { g_vhHttp->post("common/ntpdate"); });  // too late: no request is sent at the end
    g_sceneManager->addNodeForUI(window);
    g_vhHttp->post(
        "common/ntpdate", {}, [](const Reply&) { ADD_FAILURE() << "answered after the end"; }, Busy::yes);
    play.wait(1);
}

TEST(Client, BeginsAnewAnyNumberOfTimesAndLeavesNothing) {
    // Layouts kept for reuse are forgotten first, so that they don't count as nodes left behind.
    const auto nodes = [] {
        stage::forgetLayouts();
        return stage::Node::alive();
    };
    // Counted before Play exists and again after its block has ended, so whatever the client built
    // must be gone by then.
    const int before = nodes();
    {
        Play play;
        for (int run = 0; run < 4; ++run) {
            keepBusy(play);
            g_gameManager->reStartGame();
            // Once a restart is asked for, the frame reports that the run is over, and whoever
            // drives the client has to start it anew.
            EXPECT_FALSE(play.client().frame(0));
            EXPECT_TRUE(play.client().wantsRestart());
            play.restart();
            EXPECT_EQ(host::http::pending(), 0);
            EXPECT_EQ(g_sceneManager->getLastSceneMode(), unknou);
            // Six seconds outlast the late answer and both timers, so a callback that survived the
            // restart would fail the test here.
            play.wait(6);
        }
    }
    EXPECT_EQ(nodes(), before);
}

TEST(Scenes, StandOnTenLayersInEveryMode) {
    Play play;
    // Game follows itself once, because setting the present mode again has to build a whole scene
    // too and make game the last mode as well.
    for (const sceneMode mode : {cg, loading, game, game, login, game}) {
        const sceneMode last = g_sceneManager->getCurrentSceneMode();
        g_sceneManager->setScene(mode);
        EXPECT_EQ(g_sceneManager->getCurrentSceneMode(), mode);
        EXPECT_EQ(g_sceneManager->getLastSceneMode(), last);
        play.wait(0.1);
        EXPECT_TRUE(play.shows("msgLevelTouchEvent"));
        // Starts at 1 because each root is compared with the one below it; equal heights would
        // leave the drawing order open.
        for (int root = 1; root < SceneManager::roots; ++root) {
            const stage::Node* one = g_sceneManager->root(static_cast<SceneManager::Root>(root));
            EXPECT_TRUE(one->running());
            EXPECT_GT(one->z(), g_sceneManager->root(static_cast<SceneManager::Root>(root - 1))->z());
        }
    }
}

TEST(Scenes, LeaveTheCutSceneThroughTheClearOne) {
    Play play;
    g_sceneManager->setScene(clear);
    play.wait(1);
    EXPECT_EQ(g_sceneManager->getCurrentSceneMode(), clear);  // no cut-scene was shown before it
    g_sceneManager->setScene(cg);
    // No frame runs between the two calls, so the way on to loading must depend on the mode before
    // and not on time spent in the cut-scene.
    g_sceneManager->setScene(clear);
    play.wait(0.1);
    EXPECT_EQ(g_sceneManager->getCurrentSceneMode(), loading);
}

TEST(Scenes, AreClearedForTheTutorial) {
    Play play;
    g_sceneManager->setScene(game);
    g_msgBox->show("确定？");
    g_busyTip->show_1();
    const auto map = std::make_shared<stage::Node>();
    g_sceneManager->addNodeForMap(map);
    // A null window has to be accepted without harm.
    g_sceneManager->addNodeForUI(nullptr);
    g_sceneManager->clearInterfaceForGuide();
    play.wait(0.1);
    EXPECT_FALSE(play.sees("确定？"));
    EXPECT_TRUE(map->running());
    EXPECT_TRUE(play.shows("msgLevelTouchEvent"));
    // One child remains in this root after the clearing, so below a count of 2 means that the
    // spinner is there and 1 that it is gone.
    EXPECT_EQ(g_sceneManager->root(SceneManager::msgBox)->children().size(), 1u);

    g_busyTip->show_1();  // a new spinner, because the first was removed
    EXPECT_EQ(g_sceneManager->root(SceneManager::msgBox)->children().size(), 2u);
    // Two shows and two hides since the clearing must balance. The show before the clearing no
    // longer counts, or the spinner would stay.
    g_busyTip->show_1();
    g_busyTip->hide_1();
    g_busyTip->hide_1();
    EXPECT_EQ(g_sceneManager->root(SceneManager::msgBox)->children().size(), 1u);
}

TEST(Scenes, LeaveNothingOfThePlayerToTheNextOne) {
    Play play;
    ASSERT_TRUE(g_PlayerMode->GetData());
    g_sceneManager->setScene(game);
    keepBusy(play);
    g_sceneManager->setScene(login);
    EXPECT_EQ(g_PlayerMode->held(), nullptr);
    EXPECT_LE(host::http::pending(), 1) << "more than the login screen's own request";
    // Long enough for the late answer and the timers of keepBusy to fail the test if the change of
    // scene left them alive.
    play.wait(10);
}

TEST(BackKey, ClosesWhatLiesOnTopBeforeItAsksWhetherToLeave) {
    Play play;
    g_sceneManager->setScene(game);
    play.wait(0.5);
    // Removes what the game scene opened by itself, so that the presses below meet just the
    // windows of this test.
    for (const auto root : {SceneManager::ui, SceneManager::msgBox}) g_sceneManager->clearRoot(root);
    const auto open = [](const char* layout, const char* closer) {
        const auto window = std::make_shared<BaseLayer>();
        window->loadUI(layout);
        window->closeOn(closer);
        window->setName(layout);
        g_sceneManager->addNodeForUI(window);
    };
    open("favorites_popup_input", "btn_close");
    open("Useprops_message_popup_1", "mask");  // the window has no button for it
    g_msgBox->show("确定？", {.cancellable = true});
    play.wait(0.5);

    const auto press = [&] {
        stage::director().backKey();
        play.wait(0.1);
    };
    // While the spinner is up, the key must do nothing. The presses after that take the message
    // box, then the newer window, then the older one, and the last press finds nothing to close
    // and asks about leaving.
    g_busyTip->show_1();
    press();
    g_busyTip->hide_1();
    EXPECT_TRUE(play.sees("确定？")) << "a finger couldn't reach it either";
    press();
    EXPECT_FALSE(play.sees("确定？"));
    press();
    EXPECT_FALSE(play.shows("Useprops_message_popup_1"));
    EXPECT_TRUE(play.shows("favorites_popup_input"));
    press();
    EXPECT_FALSE(play.shows("favorites_popup_input"));
    EXPECT_FALSE(play.sees(g_tr("exitGameAgain")));
    press();
    EXPECT_TRUE(play.sees(g_tr("exitGameAgain")));
}

TEST(Background, StopsTheGameAndRefreshesItAfterwards) {
    Play play;
    g_sceneManager->setScene(game);
    play.wait(1);
    int frames = 0;
    g_sceneManager->root(SceneManager::ui)->eachFrame([&](double) { ++frames; });
    // Returns how many time requests one stay caused. No frame runs between the two stays, so the
    // count of frames must still be 0 at the end of the second.
    const auto stay = [&](double seconds) {
        const int asked = play.server.count("common/ntpdate");
        g_gameManager->onDidEnterBackground();
        play.wait(seconds);
        g_gameManager->onWillEnterForeground();
        EXPECT_EQ(frames, 0);
        return play.server.count("common/ntpdate") - asked;
    };
    // The limit for a refresh lies between these two stays: 45 seconds ask for nothing, 47 ask for
    // the time once.
    EXPECT_EQ(stay(45), 0);
    EXPECT_EQ(stay(47), 1);
    play.wait(0.1);
    EXPECT_GT(frames, 0);
}

TEST(Start, FollowsTheSavedSettings) {
    Play play;
    EXPECT_TRUE(g_musicManager->isOpenMusic() && g_musicManager->isOpenEffects());
    EXPECT_DOUBLE_EQ(play.client().frameInterval(), 1.0 / 60);
    for (const char* key : {"sound_music", "sound_sound"}) g_saveCache->set(key, 0);
    g_saveCache->set("power_save", 1);
    // The saved values take effect at the start of a run, which is why the client is restarted
    // before they are checked. Saving power halves the frames from 60 to 30 a second.
    play.restart();
    EXPECT_FALSE(g_musicManager->isOpenMusic() || g_musicManager->isOpenEffects());
    EXPECT_DOUBLE_EQ(play.client().frameInterval(), 1.0 / 30);
}

}  // namespace client_test
