#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "core/sceneManager.h"
#include "stage/window.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace {

// The home city while nobody touches it: how long a frame takes before it is drawn, and how many draw calls it needs.
void quietFrame(benchmark::State& state) {
    stage::Window& window = stage::Window::open();
    Play play(aGrownPlayer());
    g_sceneManager->setScene(sceneMode::loading);
    while (g_sceneManager->getCurrentSceneMode() == sceneMode::loading) play.wait(0.01);
    play.wait(15);  // until the clouds and tips are gone
    // Closes the notices that greet a player.
    for (const auto root : {SceneManager::ui, SceneManager::msgBox}) g_sceneManager->clearRoot(root);
    play.wait(0.1);
    for (auto _ : state) {
        const auto [frame, draw] = bench::medians(
            300, [&] { play.wait(1.0 / 60); }, [&] { window.draw(); });
        state.counters["before_drawing_ms"] = frame.cpu;
        state.counters["drawing_ms"] = draw.cpu;
        state.counters["draw_calls"] = window.drawCalls();
    }
}
BENCHMARK(quietFrame)->Name("a quiet frame of the game")->Iterations(1)->Unit(benchmark::kMillisecond);

const bench::Limits frameLimits{
    {"a quiet frame of the game, before drawing", "a quiet frame of the game", "before_drawing_ms", 1},
    {"draw calls of a quiet frame", "a quiet frame of the game", "draw_calls", 40, ""},
};

}  // namespace
