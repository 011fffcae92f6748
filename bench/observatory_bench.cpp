#include <benchmark/benchmark.h>

#include "bench/dearest_frame.h"
#include "bench/limits.h"
#include "game/observatory/CorReward.h"
#include "game/rankings/RankView.h"
#include "tests/play/in_game.h"

// A long leaderboard and the reveal of ten draws: what the dearest frame costs before anything is drawn.
namespace {

constexpr int frames = 6 * 60;

void listALeaderboard(benchmark::State& state) {
    InCity play;
    standin::Json rows;
    for (int rank = 1; rank <= 100; ++rank)
        rows.push_back({{"rank", rank}, {"value", 900000 / rank}, {"name", "联盟"}, {"avatar", 1001}, {"gpd", rank}});
    play.server.answers["player/getrank"] = [&](standin::Call& call) { call.data["Rank"] = rows; };
    bench::dearestFrame(state, play, RankView::open, frames, "Button_x");
}
BENCHMARK(listALeaderboard)->Unit(benchmark::kMillisecond)->Iterations(1);

void revealTenDraws(benchmark::State& state) {
    InCity play;
    DrawResult draw{.data = std::vector<data::DropTriple>(11, {2, 51001, 1}), .times = 10, .tab = DrawResult::meteor};
    draw.data[4].id = 41001;
    const auto open = [&] { openWindow<CorReward>(draw); };
    bench::dearestFrame(state, play, open, frames, "btn_confirm");
}
BENCHMARK(revealTenDraws)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits limits{
    {"a leaderboard of 100 rows, dearest frame", "listALeaderboard", "dearest_ms", 8},
    {"ten draws being revealed, dearest frame", "revealTenDraws", "dearest_ms", 8},
};

}  // namespace
