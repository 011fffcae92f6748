/*
 * Covers the screen with one animation and claims the touches on it; when the animation reports
 * anything but its start, the layer calls done, removes itself and lets the tutorial continue.
 */
#include "game/guide/GuideAnimaLayer.h"

#include "core/display.h"
#include "doors/guide.h"
#include "kit/gameTools.h"

GuideAnimaLayer::GuideAnimaLayer(std::function<void()> done) : done_(std::move(done)) {
    setSize(g_display->size);
    onTouch({.begin = [](const stage::Touch&) { return stage::Answer::claim; }});
    animation_ = add(gameTools::LoadVelaAni("Effect_JiuGuanZhaoMu", [this](stage::Movement movement, auto&) {
        if (movement != stage::Movement::start) end();
    }));
    animation_->setScale(g_display->scale);
    animation_->setPosition(g_display->center);
}

void GuideAnimaLayer::play() { animation_->play("Effect_JiuGuanZhaoMuYinXiongCenter", stage::Armature::once); }

void GuideAnimaLayer::end() {
    // Keeps the layer alive while the callback runs and remove gives up the parent's hold.
    const stage::NodePtr alive = shared_from_this();
    if (done_) done_();
    remove();
    g_guideManager->execute();
}
