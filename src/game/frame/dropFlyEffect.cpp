/*
 * Plays a queue of won items: each icon springs from a start point to a spot above the middle of
 * the screen, rests there and shrinks into the bag button. The icons are separate nodes that
 * differ only in their first delay. They share one dark backdrop, which counts the icons that have
 * yet to leave and goes with the last of them.
 */
#include "doors/frame.h"

#include "core/display.h"
#include "core/sceneManager.h"
#include "game/frame/overlay.h"
#include "host/fresh.h"
#include "kit/DropItemView.h"
#include "kit/gameTools.h"
#include "stage/window.h"

namespace {

// Seconds. An icon sets off for the bag 0.45 + 1.05 = 1.5 after it appears and the next one comes
// at 1.6, so the resting place is free again by then.
constexpr double interval = 1.6, flyIn = 0.45, stay = 1.05, flyOut = 0.3;
constexpr double startScale = 0.618, endScale = 0.5;
constexpr double height = 140;  // points above the middle of the screen, where each icon pauses

// The dark background, shared by all icons that are flying.
struct Backdrop {
    Node* layer = nullptr;
    int icons = 0;  // number of icons that haven't left it yet
};
constinit host::Fresh<Backdrop> backdrop;

void darken(bool blockTouch) {
    // A call that comes while the backdrop is up joins it, and the first call's `blockTouch` stays
    // in force.
    if (backdrop->layer) return;
    auto layer = std::make_shared<Node>();
    auto* veil = layer->make<Panel>(stage::designSize);
    veil->setSkin({.box = stage::Box{.top = {0, 0, 0}, .bottom = {0, 0, 0}}});
    veil->setOpacity(150);
    veil->setBlocking(blockTouch);
    layer->add(gameTools::LoadVelaUI("system_tips_award", gameTools::Place::center));
    layer->exited.on([] { *backdrop = {}; });  // a change of the scene may remove it while icons fly
    backdrop->layer = layer.get();
    g_sceneManager->addNodeForSceneEffect(layer);
}

void addGlow(Node& icon) {
    const auto glow = gameTools::LoadVelaAni("Effect_LingQuTuBiaoBeiGuang");
    glow->setPosition(icon.width() / 2, icon.height() / 2);
    icon.add(glow, -1);
    glow->play("Animation1");
}

void leave() {
    // The layer is tested first: once the backdrop has been reset, late icons must not count below
    // zero.
    if (backdrop->layer && --backdrop->icons == 0) backdrop->layer->remove();
}

}  // namespace

void dropFlyEffect::show(std::span<const data::DropTriple> drops, std::optional<Vec2> from, bool blockTouch) {
    using namespace stage;
    // With no icon to count down, a backdrop raised here would stay.
    if (drops.empty()) return;
    const Vec2 middle = g_display->center, start = from.value_or(middle - Vec2{0, 300});
    const Vec2 shown = middle + Vec2{0, height},
               bag = mainSurfaceMenu::getBagBtnPos().value_or(g_display->right_bottom);
    darken(blockTouch);
    // All icons are counted before the first one starts, so the backdrop also lasts through the
    // gaps between them.
    backdrop->icons += static_cast<int>(drops.size());

    double wait = 0;
    for (const data::DropTriple& drop : drops) {
        auto icon = std::make_shared<DropItemView>(drop);
        icon->setNameVisible(true);
        icon->setNameColor({255, 255, 255});
        icon->setScale(startScale);
        icon->setVisible(false);
        icon->setPosition(start);
        // `leave` runs before the flight to the bag, so the screen brightens as the last icon sets
        // off.
        icon->run(sequence({
            delay(wait),
            stage::show(),
            eased(together({scaleTo(flyIn, 1), moveTo(flyIn, shown)}), backOut),
            callWith(addGlow),
            delay(stay),
            call(leave),
            eased(together({scaleTo(flyOut, endScale), moveTo(flyOut, bag)}), backIn),
            removeSelf(),
        }));
        g_sceneManager->addNodeForSceneEffect(icon);
        wait += interval;
    }
}
