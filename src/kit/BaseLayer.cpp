#include "kit/BaseLayer.h"

#include "core/musicManager.h"
#include "host/log.h"
#include "kit/gameTools.h"
#include "stage/window.h"

void Bound::post(std::string_view method, Json fields, Answered done, Busy busy) {
    g_vhHttp->post(method, std::move(fields), done ? Answered(bound(std::move(done))) : Answered(), busy);
}

void Bound::listen(int event, GameCommon::Handler handler) {
    g_gameCommon->addEventHandler(event, std::move(handler), this, life());
}

BaseLayer::BaseLayer() { setSize(stage::designSize); }

Node& BaseLayer::loadUI(std::string_view url) { return *add(gameTools::LoadVelaUI(url, gameTools::Place::center)); }

void BaseLayer::close(bool sound) {
    remove();
    if (sound) g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
}

void BaseLayer::regBtnCallback(Node* button, std::function<void(Node&)> callback) {
    if (!button) return host::warn("=== nil button");
    stage::onTap(*button, std::move(callback));
}

void BaseLayer::regBtnCallback(std::string_view name, std::function<void()> callback) {
    stage::onTap(get<Node>(name), [callback = std::move(callback)](Node&) { callback(); });
}

void BaseLayer::actOn(std::string_view name, std::function<void()> callback) {
    const auto act = [callback = std::move(callback)](Node&) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        callback();
    };
    Node& control = get<Node>(name);
    if (auto* button = dynamic_cast<Button*>(&control))
        button->onClick(act);
    else
        stage::onTap(control, act);
}

Node& BaseWidget::LoadUI(std::string_view path) {
    Node* layout = add(stage::loadLayout(path));
    setSize(layout->size());
    return *layout;
}
