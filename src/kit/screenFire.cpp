#include "kit/screenFire.h"

#include "core/display.h"
#include "host/fresh.h"
#include "stage/window.h"

namespace {

constexpr int pulse = 45612874;
constinit host::Fresh<Node*> m_current;

// Each picture stands with its lower edge on an edge of the screen and points inwards.
void addFlames(Node& layer, Vec2 place, double rotation, bool alongWidth) {
    auto* flames = layer.make<Image>("homeImage/screenFire.png");
    flames->setAnchor(0.5, 0);
    flames->setPosition(place);
    flames->setRotation(rotation);
    if (alongWidth) flames->setScale(std::max(1.0, g_display->visibleSize.width / flames->width()), 1);
}

}  // namespace

NodePtr screenFire::create() {
    auto layer = std::make_shared<Node>();
    layer->setSize(stage::designSize);
    layer->setVisible(false);
    addFlames(*layer, g_display->top_center, 180, true);
    addFlames(*layer, g_display->bottom_center, 0, true);
    addFlames(*layer, g_display->left_center, 90, false);
    addFlames(*layer, g_display->right_center, -90, false);
    layer->cleaned.on([layer = layer.get()] {
        if (*m_current == layer) *m_current = nullptr;
    });
    *m_current = layer.get();
    return layer;
}

void screenFire::show() {
    using namespace stage;
    Node* layer = *m_current;
    if (!layer) return;
    layer->setVisible(true);
    if (!layer->isRunningTagged(pulse)) layer->run(forEver(sequence({fadeTo(1, 0), fadeTo(1, 255)})), pulse);
}

void screenFire::hide() {
    Node* layer = *m_current;
    if (!layer) return;
    layer->setVisible(false);
    layer->stopTagged(pulse);
}
