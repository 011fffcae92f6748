#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "game/warhall/BattleRecordInfoView.h"
#include "standin/battles.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// The log of a great battle: what its dearest frame costs before anything is drawn.
namespace {

void readBattleLog(benchmark::State& state) {
    constexpr int playersASide = 50, frames = 180;
    Play play(aGrownPlayer());
    const auto party = [](int firstId) {
        standin::Party side;
        for (int id = firstId; id < firstId + playersASide; ++id)
            side.fighters.push_back({id, "领主" + std::to_string(id), 1 + id % 16, standin::madeUpTroops(22, id)});
        return side;
    };
    // The stand-in shares the thread: what it takes to write its answer is none of the client's.
    double serving = 0;
    const standin::Json detail = standin::battleReport(standin::fight(party(100), party(200)), 1);
    play.server.answers["army/getbattlelogdetail"] = [&](standin::Call& call) {
        const double before = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
        call.data["guildBattleLogDetail"] = {{"id", 1}, {"type", "1"}, {"is_win", "1"}, {"detail", detail}};
        serving = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - before;
    };

    double worst = 0;
    const auto show = [&] {
        worst = 0;
        for (int frame = 0; frame < frames; ++frame) {
            const double before = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
            frame == 0 ? BattleRecordInfoView::open(1) : void(play.wait(1.0 / 60));
            worst = std::max(worst, bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - before - std::exchange(serving, 0));
        }
        play.tap("btn_close").wait(0.1);
    };
    show();  // glyphs and pictures are there afterwards
    for (auto _ : state) show();
    state.counters["dearest_ms"] = worst;
}
BENCHMARK(readBattleLog)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits limits{
    {"a battle log of 50 players a side, dearest frame", "readBattleLog", "dearest_ms", 8},
};

}  // namespace
