/*
 * Runs the client: it handles events, advances the game by the time passed, draws and sleeps,
 * until the events or the game end it. Localization comes before the window, whose title is
 * translated.
 */
#include <algorithm>

#include "app/client.h"
#include "app/launch.h"
#include "core/localization.h"
#include "host/clock.h"
#include "programs/checkout.h"
#include "stage/director.h"
#include "stage/sound.h"
#include "stage/window.h"

namespace {

// After a stall of 3 seconds the game advances by 0.1, so it falls behind instead of jumping
// ahead.
constexpr double longestStep = 0.1;

void run(stage::Window& window) {
    Launch game;
    for (double last = host::clock::steady();;) {
        if (!window.handleEvents()) return;
        const double now = host::clock::steady();
        if (!game.frame(std::min(now - last, longestStep))) return;
        if (!stage::director().paused()) window.drawSmoothly();  // in the background nobody sees the picture
        last = now;
        // Sleeps only for what the work has left over: of 16 ms, 5 ms of work leave 11.
        const double spare = game.frameInterval() - (host::clock::steady() - now);
        if (spare > 0) host::clock::sleep(spare);
    }
}

}  // namespace

int main() {
    prepareProcess({checkout::art(), checkout::res()});
    localization::init();
    stage::Window& window = stage::Window::open(stage::designSize, g_tr("gameTitle"));
    run(window);
    // The game is a local of run, so it is already gone when the sound closes.
    stage::sound::close();
}
