#include <benchmark/benchmark.h>

#include "bench/dearest_frame.h"
#include "bench/limits.h"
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
    bench::dearestFrame(
        state, play, [] { SmithyBaseLayer::advance(1000201); }, 360, "btn_close");
}
BENCHMARK(fullForge)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits limits{{"the dearest frame of the forge with 1,000 pieces", "fullForge", "dearest_ms", 8}};

}  // namespace
