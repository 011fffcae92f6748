/*
 * Checks that a request which blocks the game still lets the window draw, while timers and touches
 * of the game stand still.
 */
#include "core/vhHttpEx.h"
#include "tests/play/play.h"
#include "tests/stage/shot.h"

namespace waiting_test {

TEST(Waiting, KeepsThePictureAliveAndTheGameStill) {
    stage::Window& window = shot::window();
    Play play;
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    window.draw();
    play.server.misbehave({.path = "common/ntpdate", .kind = standin::World::Mischief::late, .seconds = 2});

    bool waiting = false;
    int pictures = 0, calls = 0;
    // `waiting` is added as 0 or 1, so pictures and calls outside the blocking request don't
    // count.
    const int shown = window.shown.on([&] { pictures += waiting; });
    const auto call = [&] { calls += waiting; };
    stage::Node& ui = *g_sceneManager->root(SceneManager::ui);
    ui.every(0, call);
    ui.onTouch({.begin = [&](auto&) { return call(), stage::Answer::watch; }, .cancel = [&](auto&) { call(); }});
    // This finger stays down, so a cancel during the request would be counted too.
    stage::director().touchBegin(0, {640, 360});
    ui.later(0, [&] {
        waiting = true;
        EXPECT_TRUE(g_vhHttp->ask("common/ntpdate"));
        waiting = false;
    });
    play.wait(0.1);
    window.shown.off(shown);
    // The answer takes two seconds, so this asks for at least 30 pictures a second.
    EXPECT_GE(pictures, 60);
    EXPECT_EQ(calls, 0);
}

}  // namespace waiting_test
