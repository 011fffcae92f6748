// With a grown account: a draw at the observatory, and a look at who is strongest.
#include "app/registry.h"
#include "game/observatory/CornucopiaView.h"
#include "game/rankings/RankView.h"
#include "programs/tour/road.h"

void readTheStars(Walk& walk) {
    CornucopiaView::open();
    walk.wait(0.5).picture("observatory");
    walk.tap("btn_one");
    walk.until("the reward", [&] { return walk.shows("btn_again"); });
    walk.wait(0.3).picture("draw");
    require(g_playerInfoData->GetData()->bowl_type1_last_time > g_clock->getCurServerTime() - 600, "the draw counts");
    walk.tap("btn_confirm").wait(0.3).tap("btn_close").wait(0.3);
}

void seeWhoIsStrongest(Walk& walk) {
    RankView::open();
    walk.until("the alliances", [&] { return walk.shows("rank_1"); });
    walk.wait(0.3).tap("Button_h3");
    walk.until("a hundred lords", [&] { return walk.shows("rank_100"); });
    walk.picture("leaderboard");
    walk.tap("Button_x").wait(0.3);
}
