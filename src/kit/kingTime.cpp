#include "kit/kingTime.h"

#include "core/display.h"
#include "core/sceneManager.h"
#include "host/fresh.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "stage/director.h"

namespace {
constinit host::Fresh<bool> m_isShow;

bool isAsked() {
    const auto isQuestion = [](const stage::NodePtr& node) { return dynamic_cast<const BaseLayer*>(node.get()); };
    return std::ranges::any_of(g_sceneManager->root(SceneManager::msgBox)->children(), isQuestion);
}

}  // namespace

void kingTime::show() {
    if (*m_isShow) return;
    auto layer = std::make_shared<Node>();
    layer->setPosition(g_display->center);
    layer->entered.on([] { *m_isShow = true; });
    layer->exited.on([] { *m_isShow = false; });
    // Nobody reads a question through the digits.
    layer->eachFrame([layer = layer.get()](double) { layer->setDrawn(!isAsked()); });
    const auto count =
        gameTools::LoadVelaAni("Effect_DaoJiShi", [layer = layer.get()](stage::Movement movement, const std::string&) {
            if (movement != stage::Movement::start) layer->remove();
        });
    layer->add(count);
    g_sceneManager->addNodeForSceneEffect(layer);
    count->play("Animation1");
    stage::director().countNoTimeForNextStep();
}
