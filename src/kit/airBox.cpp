#include "kit/airBox.h"

#include <algorithm>

#include "core/display.h"
#include "core/sceneManager.h"
#include "kit/gameTools.h"
#include "stage/armature.h"
#include "stage/director.h"
#include "stage/window.h"

namespace {

constexpr double toastHeight = 66, unfold = 0.13, folded = 0.1;
constexpr double toastMargin = 60, narrowest = 260;
constexpr double turnsASecond = 1, patience = 0.3, darkening = 0.5;
constexpr int busyDark = 128;

NodePtr darkLayer(int opacity) {
    auto layer = std::make_shared<Panel>(stage::designSize);
    layer->setSkin({.box = stage::Box{.top = {0, 0, 0}, .bottom = {0, 0, 0}}});
    layer->setOpacity(opacity);
    layer->setCascade(false, false);
    return layer;
}

NodePtr busyLayer(int opacity) {
    NodePtr layer = darkLayer(opacity);
    auto* wheel = layer->make<Image>("worldmap_image_loading.png");
    wheel->setName("wheel");
    wheel->setAnchor(0.5, 0.5);
    wheel->setPosition(g_display->center);
    return layer;
}

}  // namespace

void AirBox::show(const std::string& text, Ctp ctp) {
    using namespace stage;
    NodePtr toast = gameTools::LoadVelaUI("system_tips_alert", gameTools::Place::center);
    auto& label = toast->get<Label>("text");
    label.setText(text);
    label.setColor(colorOf(ctp));
    Node& ground = toast->get("ground");  // as wide as its text, so that a stack hides little
    ground.setSize({std::clamp(label.textSize().width + toastMargin, narrowest, ground.width()), ground.height()});
    toast->setScale(1, folded);
    // The words of an open dialog stay uncovered.
    toast->setPosition(toast->position().x, std::max(toast->position().y, g_msgBox->top() + toastHeight / 2));

    toast->entered.on([this, node = toast.get()] {
        for (Node* earlier : shown_) earlier->run(moveBy(unfold, {0, toastHeight}));
        shown_.push_back(node);
    });
    toast->exited.on([this, node = toast.get()] { std::erase(shown_, node); });
    toast->run(sequence({scaleTo(unfold, 1, 1), delay(2.5), scaleTo(unfold, 1, folded), removeSelf()}));
    // Above web pages, too: the announcement opens by itself, and would hide the reason why the player is back at the
    // login.
    toast->setZ(1);
    g_sceneManager->addNodeForWebView(toast);
}

void AirBox::makeRoom(double top) {
    if (shown_.empty()) return;
    const double missing = top + toastHeight / 2 - shown_.back()->position().y;
    for (Node* line : shown_) line->setPosition(line->position() + stage::Vec2{0, std::max(missing, 0.0)});
}

void BusyTip::show_1() {
    using namespace stage;
    if (layer_) {
        layer_->detach();
    } else {
        last_ = layer_ = busyLayer(busyDark);
        layer_->onTouch({.begin = [](const Touch&) { return Answer::swallow; }});
        layer_->get("wheel").run(forEver(rotateBy(1 / turnsASecond, 360)));
        layer_->cleaned.on([this] { layer_ = nullptr; });  // a new scene has removed it
    }
    g_sceneManager->addNodeForMsgBox(layer_);
    director().cancelTouches(layer_.get());  // a finger that is down must not finish a tap under the spinner
}

void BusyTip::hide_1() {
    if (const NodePtr layer = std::exchange(layer_, nullptr)) layer->remove();
}

void BusyTip::drawOver(stage::Canvas& canvas, double waited) const {
    const NodePtr seen = last_.lock();
    if (seen && stage::director().stood(*seen)) {
        // The waiting callback may have removed the layer. The spinner turns until the wait is over.
        if (!seen->running()) seen->get("wheel").setRotation(waited * turnsASecond * 360);
        return;
    }
    if (waited < patience) return;
    const NodePtr layer = busyLayer(static_cast<int>(busyDark * std::min(1.0, (waited - patience) / darkening)));
    layer->get("wheel").setRotation(waited * turnsASecond * 360);
    stage::drawTree(*layer, canvas);
}

void PoorNetworkTip::show() {
    if (layer_) return;
    layer_ = darkLayer(30);
    auto* signal = layer_->make<stage::Armature>("WiFi");
    signal->setPosition(g_display->center);
    signal->play("Animation1");
    layer_->cleaned.on([this] { layer_ = nullptr; });
    g_sceneManager->addNodeForMsgBox(layer_);
}

void PoorNetworkTip::hide() {
    if (const NodePtr layer = std::exchange(layer_, nullptr)) layer->remove();
}
