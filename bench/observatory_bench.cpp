/*
 * Times the slowest frame of two windows, a leaderboard of 100 rows and the reveal of a draw. Each
 * bench prepares its data first, then starts the watch, opens the window and plays six seconds
 * before it closes the window with a tap.
 */
#include "bench/first_showing.h"
#include "doors/rankings.h"
#include "game/observatory/CorReward.h"

// A long leaderboard and the reveal of ten draws: how long the slowest frame takes before anything is drawn.
namespace {

double listALeaderboard() {
    bench::Arrived play;
    standin::Json rows;
    for (int rank = 1; rank <= 100; ++rank)
        rows.push_back({{"rank", rank}, {"value", 900000 / rank}, {"name", "联盟"}, {"avatar", 1001}, {"gpd", rank}});
    // The handler refers to the local rows, so they must outlive the window's request.
    play.server.answers["player/getrank"] = [&](standin::Call& call) { call.data["Rank"] = rows; };
    const FrameWatch watch;
    RankView::open();
    play.wait(6).tap("Button_x");
    return watch.slowest();
}
const bench::FirstShowing board{"listALeaderboard", listALeaderboard, "a leaderboard of 100 rows, slowest frame", 8};

double revealTenDraws() {
    bench::Arrived play;
    DrawResult draw{.data = std::vector<data::DropTriple>(11, {2, 51001, 1}), .times = 10, .tab = DrawResult::meteor};
    // Ten of the eleven drops stay alike; only the fifth gets another id.
    draw.data[4].id = 41001;
    const FrameWatch watch;
    openWindow<CorReward>(draw);
    play.wait(6).tap("btn_confirm");
    return watch.slowest();
}
const bench::FirstShowing draws{"revealTenDraws", revealTenDraws, "ten draws being revealed, slowest frame", 8};

}  // namespace
