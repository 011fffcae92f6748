/*
 * Plays the countdown in the middle of the screen by the server's clock. show() works out when the
 * digits begin; after that each frame picks the picture for the time gone, until the clip is over
 * and the layer removes itself. A flag that follows the layer in and out of the scene refuses a
 * second countdown.
 */
#include "kit/kingTime.h"

#include <cmath>

#include "core/clock.h"
#include "core/display.h"
#include "core/sceneManager.h"
#include "host/fresh.h"
#include "kit/gameTools.h"
#include "kit/openWindows.h"
#include "stage/director.h"

namespace {
constinit host::Fresh<bool> m_isShow;
}

void kingTime::show(long long secondsLeft) {
    if (*m_isShow) return;
    constexpr double digits = 5, framesPerSecond = 60;
    // Called at 100.4 with 8 seconds left, the digits begin at 100 + 8 - 5 = 103.
    const double begin = std::floor(g_clock->getCurServerTimeMsecs()) + static_cast<double>(secondsLeft) - digits;
    auto layer = std::make_shared<Node>();
    layer->setPosition(g_display->center);
    layer->entered.on([] { *m_isShow = true; });
    layer->exited.on([] { *m_isShow = false; });
    stage::Armature* count = layer->add(gameTools::LoadVelaAni("Effect_DaoJiShi"));
    // It follows the clock, however slow the frames are.
    layer->eachFrame([layer = layer.get(), count, begin](double) {
        const double gone = g_clock->getCurServerTimeMsecs() - begin;
        if (gone >= count->seconds("Animation1")) return layer->remove();
        count->showFrame(static_cast<int>(gone * framesPerSecond));
        layer->setDrawn(!windowHoldsPlayer());  // so that the digits don't hide a window
    });
    g_sceneManager->addNodeForSceneEffect(layer);
    stage::director().countNoTimeForNextStep();
}
