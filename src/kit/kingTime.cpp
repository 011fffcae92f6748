#include "kit/kingTime.h"

#include "core/display.h"
#include "core/sceneManager.h"
#include "host/fresh.h"
#include "kit/gameTools.h"
#include "kit/openWindows.h"
#include "stage/director.h"

namespace {
constinit host::Fresh<bool> m_isShow;
}

void kingTime::show() {
    if (*m_isShow) return;
    auto layer = std::make_shared<Node>();
    layer->setPosition(g_display->center);
    layer->entered.on([] { *m_isShow = true; });
    layer->exited.on([] { *m_isShow = false; });
    // Nobody reads a window through the digits.
    layer->eachFrame([layer = layer.get()](double) { layer->setDrawn(!windowHoldsPlayer()); });
    const auto count =
        gameTools::LoadVelaAni("Effect_DaoJiShi", [layer = layer.get()](stage::Movement movement, const std::string&) {
            if (movement != stage::Movement::start) layer->remove();
        });
    layer->add(count);
    g_sceneManager->addNodeForSceneEffect(layer);
    count->play("Animation1");
    stage::director().countNoTimeForNextStep();
}
