/*
 * Builds a hidden layer of screen size with a picture on each of the four edges, and lets its
 * opacity pulse while it is shown. create keeps the newest layer in m_current, through which show
 * and hide reach it, and the layer's cleaned handler clears that pointer again.
 */
#include "kit/screenFire.h"

#include "host/fresh.h"
#include "stage/window.h"

namespace {

constexpr int pulse = 45612874;
constinit host::Fresh<Node*> m_current;

// Each picture stands with its lower edge on an edge of the design surface, and points inwards.
void addFlames(Node& layer, Vec2 place, double rotation, bool alongWidth) {
    auto* flames = layer.make<Image>("homeImage/screenFire.png");
    flames->setAnchor(0.5, 0);
    flames->setPosition(place);
    flames->setRotation(rotation);
    // Only widens: a picture of 400 on a width of 1200 gets the factor 3, a picture wider than the
    // screen keeps 1.
    if (alongWidth) flames->setScale(std::max(1.0, stage::designSize.width / flames->width()), 1);
}

}  // namespace

NodePtr screenFire::create() {
    auto layer = std::make_shared<Node>();
    layer->setSize(stage::designSize);
    layer->setVisible(false);
    const auto [width, height] = stage::designSize;
    addFlames(*layer, {width / 2, height}, 180, true);
    addFlames(*layer, {width / 2, 0}, 0, true);
    addFlames(*layer, {0, height / 2}, 90, false);
    addFlames(*layer, {width, height / 2}, -90, false);
    layer->cleaned.on([layer = layer.get()] {
        // An older layer may be cleaned after a newer one was made, and must not clear the pointer
        // to the newer one.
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
    // The tag keeps a repeated show from starting a second pulse beside the first.
    if (!layer->isRunningTagged(pulse)) layer->run(forEver(sequence({fadeTo(1, 0), fadeTo(1, 255)})), pulse);
}

void screenFire::hide() {
    Node* layer = *m_current;
    if (!layer) return;
    layer->setVisible(false);
    layer->stopTagged(pulse);
}
