/*
 * Scatters bursts over the four quarters of the screen and its middle, at most 14 in all. show
 * only draws the places and delays at random; g_autoCallback later calls burst for each, so the
 * show is spread over up to three seconds.
 */
#include "kit/fireworks.h"

#include "core/autoCallback.h"
#include "core/display.h"
#include "core/sceneManager.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "kit/playOn.h"
#include "stage/director.h"

namespace {

void burst(Vec2 place) {
    const auto sparks = gameTools::LoadVelaAni("Effect_YanHua");
    sparks->setPosition(place);
    g_sceneManager->addNodeForSceneEffect(sparks);
    // The sparks are already in the scene when one of the two clips is chosen and played.
    playAndGo(*sparks, host::random(0, 1) ? "Effect_YanHuaOne" : "Effect_YanHuaTwo");
}

}  // namespace

void fireworks::show() {
    const Display& screen = *g_display;
    const Vec2 middle = screen.center;
    const double w = 0.35 * screen.visibleSize.width, h = 0.35 * screen.visibleSize.height;
    struct Group {
        int least, most;
        double left, right, bottom, top;
    };
    // The first four groups make sure that no quarter stays empty; gaps of 10 at the middle and 20
    // at the edges bound them. The fifth covers the central 70 percent of the width and height,
    // across all quarters.
    const Group groups[] = {
        {1, 3, middle.x + 10, screen.right - 20, middle.y + 10, screen.top - 20},
        {1, 3, screen.left + 20, middle.x - 10, middle.y + 10, screen.top - 20},
        {1, 3, screen.left + 20, middle.x - 10, screen.bottom + 20, middle.y - 10},
        {1, 3, middle.x + 10, screen.right - 20, screen.bottom + 20, middle.y - 10},
        {1, 2, middle.x - w, middle.x + w, middle.y - h, middle.y + h},
    };
    const auto between = [](double from, double to) {
        return host::random(static_cast<int>(from), static_cast<int>(to));
    };
    for (const Group& group : groups)
        for (int count = host::random(group.least, group.most); count > 0; --count) {
            const Vec2 place(between(group.left, group.right), between(group.bottom, group.top));
            // `place` is captured by value, because the burst comes after show has returned.
            g_autoCallback->addVelaList([place] { burst(place); }, host::random(1, 30) * 0.1);
        }
    stage::director().countNoTimeForNextStep();
}
