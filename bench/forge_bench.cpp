#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "data/tables.h"
#include "game/smithy/SmithyBaseLayer.h"
#include "standin/rules.h"
#include "tests/play/in_game.h"

namespace {

// Opens the grid of a thousand idle pieces and lets it fill; counts the dearest frame.
void fullForge(benchmark::State& state) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        int left = 1000;
        for (const data::Equipment& row : g_data->equipment)
            if (row.target_equip > 0 && (left -= 2) >= 0)
                standin::addCount(player["PlayerEquipment"], "item_id", row.id, 2);
    }));
    play.wait(3);
    double dearest = 0;
    const auto frame = [&](const auto& work) {
        const double begin = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
        work();
        stage::director().step(1 / 60.0);
        dearest = std::max(dearest, bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - begin);
    };
    for (auto _ : state) {
        frame([] { SmithyBaseLayer::advance(1000201); });
        for (int i = 0; i < 360; ++i) frame([] {});
    }
    state.counters["dearest_ms"] = dearest;
}
BENCHMARK(fullForge)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits limits{{"the dearest frame of the forge with 1,000 pieces", "fullForge", "dearest_ms", 8}};

}  // namespace
