#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "core/sceneManager.h"
#include "stage/window.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace {

// From the login to the first picture of the game, with all data fetched from the stand-in. Pauses take no real time.
void LoadsTheGame(benchmark::State& state) {
    stage::Window& window = stage::Window::open();
    Play play(aGrownPlayer());
    for (auto _ : state) {
        g_sceneManager->setScene(sceneMode::loading);
        while (g_sceneManager->getCurrentSceneMode() == sceneMode::loading) play.wait(0.01);
        window.draw();
        state.PauseTiming();
        g_sceneManager->setScene(sceneMode::login);
        play.wait(0.1);
        state.ResumeTiming();
    }
}
BENCHMARK(LoadsTheGame)->Unit(benchmark::kMillisecond);

const bench::Limits loadingLimits{{"loading the game, without its pauses", "LoadsTheGame", "", 1000}};

}  // namespace
