#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "game/observatory/CorReward.h"
#include "game/rankings/RankView.h"
#include "tests/play/in_game.h"

// A long leaderboard and the reveal of ten draws: what the dearest frame costs before anything is drawn.
namespace {

// Glyphs and pictures are there after a first showing.
void dearestFrame(benchmark::State& state, Play& play, const std::function<void()>& open, const char* close) {
    constexpr int frames = 6 * 60;
    double worst = 0;
    const auto show = [&] {
        worst = 0;
        for (int frame = 0; frame < frames; ++frame) {
            const double before = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
            frame == 0 ? open() : void(play.wait(1.0 / 60));
            worst = std::max(worst, bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - before);
        }
        play.tap(close).wait(0.1);
    };
    show();
    for (auto _ : state) show();
    state.counters["dearest_ms"] = worst;
}

void listALeaderboard(benchmark::State& state) {
    InCity play;
    standin::Json rows;
    for (int rank = 1; rank <= 100; ++rank)
        rows.push_back({{"rank", rank}, {"value", 900000 / rank}, {"name", "联盟"}, {"avatar", 1001}, {"gpd", rank}});
    play.server.answers["player/getrank"] = [&](standin::Call& call) { call.data["Rank"] = rows; };
    dearestFrame(state, play, RankView::open, "Button_x");
}
BENCHMARK(listALeaderboard)->Unit(benchmark::kMillisecond)->Iterations(1);

void revealTenDraws(benchmark::State& state) {
    InCity play;
    DrawResult draw{.data = std::vector<data::DropTriple>(11, {2, 51001, 1}), .times = 10, .tab = DrawResult::meteor};
    draw.data[4].id = 41001;
    const auto open = [&] { openWindow<CorReward>(draw); };
    dearestFrame(state, play, open, "btn_confirm");
}
BENCHMARK(revealTenDraws)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits limits{
    {"a leaderboard of 100 rows, dearest frame", "listALeaderboard", "dearest_ms", 8},
    {"ten draws being revealed, dearest frame", "revealTenDraws", "dearest_ms", 8},
};

}  // namespace
