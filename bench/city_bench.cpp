#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/once.h"
#include "bench/scrolling.h"
#include "core/sceneManager.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/homeMapTimers.h"
#include "programs/checkout.h"
#include "stage/window.h"
#include "tests/play/in_game.h"
#include "tests/play/network.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// The home city of a player who has built everything, with the controls around it.
namespace {

double cpu() { return bench::milliseconds(CLOCK_THREAD_CPUTIME_ID); }

void scrollCity(benchmark::State& state) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window& window = stage::Window::open();
    InCity play;
    play.wait(2.5);
    stage::MapView& view = *homeMap::state().view;
    bench::measureScrolling(state, window, [&](int frame) {
        view.setOffset({-1200 - 1000 * std::sin(frame * 0.02), -400 - 300 * std::cos(frame * 0.02)});
    });
}
BENCHMARK(scrollCity)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(300));

void redrawPlace(benchmark::State& state) {
    InCity play;
    play.wait(2.5);
    const auto main = g_PlayerBuildMode->FindBuild_OriginID(1);
    for (auto _ : state) {
        homeMapLayer::updateBuildingWithMsgDataAndPlace(main, main->position);
        state.PauseTiming();
        stage::director().step(0);  // frees the removed nodes
        state.ResumeTiming();
    }
}
BENCHMARK(redrawPlace)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(200));

// Runs the city's five timers once. The fastest comes every two seconds, so a second costs at most half of this. The
// stand-in's work isn't counted.
void runTimers(benchmark::State& state) {
    InCity play;
    play.wait(2.5);
    double served = 0, all = 0;
    host::http::playNetwork([&](const host::http::Post& post) {
        const double begin = cpu();
        auto said = answer(play.server, post);
        served += cpu() - begin;
        return said;
    });
    auto* beats = stage::director().scene()->make<stage::Node>();
    for (auto _ : state) {
        served = 0;
        const double begin = cpu();
        homeMapTimers::start(*beats);
        all += cpu() - begin - served;
        beats->stopAll();
        play.wait(1 / 60.0);
    }
    state.counters["client_ms"] = all / static_cast<double>(state.iterations());
    play.wait(5);
}
BENCHMARK(runTimers)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(100));

const bench::Limits cityLimits{
    {"a frame of the scrolling city, before drawing", "scrollCity", "step_ms", 2},
    {"draw calls of the scrolling city", "scrollCity", "draw_calls", 60, ""},
    {"a place of the city drawn anew", "redrawPlace", "", 0.2},
    {"the city's five timers, all at once (1 ms a second)", "runTimers", "client_ms", 2},
};

}  // namespace
