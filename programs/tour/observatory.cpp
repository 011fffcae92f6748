// With a grown account: a draw at the observatory, and a look at the rankings.
#include "app/registry.h"
#include "core/Consts.h"
#include "programs/tour/road.h"

void readTheStars(Walk& walk) {
    // The position is looked up, as it depends on the city. The building has to exist, because the
    // result is used unchecked.
    tapBuilding(walk, g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::stars)->position);
    walk.await("btn_one").settle().picture("observatory");
    walk.tap("btn_one");
    walk.until("the reward", [&] { return walk.shows("btn_again"); });
    walk.wait(0.3).picture("draw");
    // The draw must lie within the last 600 seconds of the server's time: at 10000, anything after
    // 9400 counts.
    require(g_playerInfoData->GetData()->bowl_type1_last_time > g_clock->getCurServerTime() - 600, "the draw counts");
    walk.tap("btn_confirm").tap("btn_close");
}

void seeWhoIsStrongest(Walk& walk) {
    walk.tap("Image_Ranking");
    walk.until("the alliances", [&] { return walk.shows("rank_1"); });
    walk.tap("Button_h3");
    // Needs a server with at least a hundred ranked lords.
    walk.until("a hundred lords", [&] { return walk.shows("rank_100"); });
    walk.picture("leaderboard");
    walk.tap("Button_x");
}
