#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/once.h"
#include "bench/scrolling.h"
#include "game/duel/tournament.h"
#include "programs/checkout.h"
#include "tests/play/duels.h"
#include "tests/play/worlds.h"

namespace {

void thousandDuels(benchmark::State& state) {
    Play play;
    for (auto _ : state)
        for (unsigned seed = 0; seed < 1000; ++seed)
            benchmark::DoNotOptimize(duels::fought(duels::red(), duels::blue(), seed));
}
BENCHMARK(thousandDuels)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(2));

// The first bout of a replay. The duel's stage has read its files when it opened.
void watchDuel(benchmark::State& state) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window& window = stage::Window::open();
    Play play(aGrownPlayer());
    const duel::StepLog log = duels::fought(duels::red(), duels::blue(), 1);
    tournament_backplay::show(log, {"红方", "蓝方"});
    play.wait(1);
    bench::measureScrolling(state, window, [](int) {});
}
BENCHMARK(watchDuel)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(600));

const bench::Limits duelLimits{
    {"a thousand automatic duels", "thousandDuels", "", 2000},
    {"the busiest frame of a duel, before drawing", "watchDuel", "slowest_ms", 1},
    {"draw calls of a duel", "watchDuel", "draw_calls", 30, ""},
};

}  // namespace
