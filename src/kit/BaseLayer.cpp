/*
 * Ties requests, events, timers and taps to the life of a window or cell, and loads layouts into
 * it. The listeners are registered with life() or wrapped by bound(). The variants for buttons and
 * closing controls all end in the static actOn(), which picks the way a tap is heard.
 */
#include "kit/BaseLayer.h"

#include "core/clock.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "host/log.h"
#include "kit/gameTools.h"
#include "stage/window.h"
#include "state/format.h"
#include "state/requestManager.h"

// An empty `done` is passed on as empty, because a wrapped one would look like a real callback.
void Bound::post(std::string_view method, Json fields, Answered done, Busy busy) {
    g_vhHttp->post(method, std::move(fields), done ? Answered(bound(std::move(done))) : Answered(), busy);
}

void Bound::listen(int event, GameCommon::Handler handler) {
    g_gameCommon->addEventHandler(event, std::move(handler), life());
}

void Bound::whenCaughtUp(std::function<void()> act) { g_requestManager->caughtUp.on(life(), std::move(act)); }

// With three seconds left it shows 3 at once, then 2, 1 and 0 from the timer, and then calls
// `ended`. An end in the past shows 0 at once, and `ended` follows from the timer's first run.
int Bound::countDown(std::int64_t end, std::function<void(std::int64_t)> show, std::function<void()> ended) {
    const auto left = [end] { return std::max<std::int64_t>(end - g_clock->getCurServerTime(), 0); };
    const std::int64_t first = left();
    show(first);
    // Checked in each frame, because a timer of one second would drift against the server's clock and skip a number now
    // and then.
    const auto timer = std::make_shared<int>();
    // The callback needs its own timer's id, which every() returns only after the callback was
    // made, so both share it through a pointer.
    return *timer = every(0, [=, this, shown = first]() mutable {
        const std::int64_t now = left();
        if (now != std::exchange(shown, now)) show(now);
        // show() may have stopped this timer, and then `ended` must not follow.
        if (now > 0 || !isRunning(*timer)) return;
        // Copied first, because stop() may destroy this callback together with what it captured.
        const auto whenEnded = ended;
        stop(*timer);
        if (whenEnded) whenEnded();
    });
}

int Bound::countDown(std::string_view label, std::int64_t end, std::function<void()> ended) {
    Label& shown = ui<Label>(label);
    const auto show = [&shown](std::int64_t left) { shown.setText(gameTools::convertSecondToString(left)); };
    // Bound to the label and not just to the window, because `show` holds a reference to the
    // label.
    return countDown(end, shown.bound(show), std::move(ended));
}

void Bound::setPicture(std::string_view image, int spriteId) {
    ui<Image>(image).setPath(resManager::getResPath(spriteId));
}

void Bound::regBtnCallback(Node* button, std::function<void(Node&)> callback) {
    if (!button) return host::warn("=== nil button");
    actOn(
        *button, [button, callback = std::move(callback)] { callback(*button); }, Taps::evenOff);
}

void Bound::regBtnCallback(std::string_view name, std::function<void()> callback) {
    actOn(get<Node>(name), std::move(callback), Taps::evenOff);
}

void Bound::closeOn(std::string_view name, std::function<void()> callback) {
    regBtnCallback(name, std::move(callback));
    stage::tapByBackKey(ui(name));
}

void Bound::actOn(Node& control, std::function<void()> callback, Taps taps) {
    const auto act = [callback = std::move(callback), taps](Node&) {
        if (taps == Taps::loud) g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        callback();
    };
    // A switched-off button ignores clicks, so evenOff listens for the bare tap, as is done for
    // controls that are no buttons.
    auto* button = taps == Taps::evenOff ? nullptr : dynamic_cast<Button*>(&control);
    if (button)
        button->onClick(act);
    else
        stage::onTap(control, act);
}

BaseLayer::BaseLayer() { setSize(stage::designSize); }

Node& BaseLayer::loadUI(std::string_view url) { return *add(gameTools::LoadVelaUI(url, gameTools::Place::center)); }

void BaseLayer::close(bool sound) {
    remove();
    if (sound) g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
}

// A refusal returns false and leaves the window open, so that the player can try something else.
bool BaseLayer::carriedOut(const Reply& reply) {
    if (!reply && !reply.refused) close();
    return reply.ok;
}

Node& BaseWidget::LoadUI(std::string_view path) {
    Node* layout = add(stage::loadLayout(path));
    setSize(layout->size());
    return *layout;
}
