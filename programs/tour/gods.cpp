// With a grown account: a general turns god in the shrine, and is fed.
#include "doors/gods.h"
#include "programs/tour/road.h"
#include "state/GeneralMode.h"

void turnAGeneralGod(Walk& walk) {
    constexpr int god = 10050;
    GodGeneralEnhance::open(god);
    walk.tap("Button_hs");
    walk.until("the god", [&] { return walk.shows("tab_wash"); });
    const long long exp = g_GeneralMode->getGeneralById(god)->exp;
    walk.wait(4).tap("material_51025");  // the animation of the new god swallows every touch
    walk.until("the god's experience", [&] { return g_GeneralMode->getGeneralById(god)->exp > exp; });
    walk.picture("god");
    walk.tap("btn_close");
}
