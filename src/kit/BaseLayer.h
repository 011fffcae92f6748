#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "core/gameCommon.h"
#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "host/fresh.h"
#include "kit/ui.h"

// What a tap does beside calling back.
enum class Taps {
    loud,     // it sounds, and a button that is switched off keeps still
    silent,   // the same without a sound
    evenOff,  // without a sound, and also on a button that is switched off
};

// What windows and list cells share: whatever they ask for, wait for or listen to ends with them. None of them needs to
// know whether it is still there when an answer comes.
class Bound : public Node {
public:
    // Asks the server; `done` is forgotten with this window, the spinner never is.
    void post(std::string_view method, Json fields = Json::object(), Answered done = {}, Busy busy = Busy::no);
    // Hears an application event (Consts::CustomEvent) for as long as it lives.
    void listen(int event, GameCommon::Handler handler);
    // Runs when the player's true state has come after an answer was lost: whatever this window keeps to itself may be
    // stale, so it asks for that again.
    void whenCaughtUp(std::function<void()> act);

    // Tells `show` the seconds left until a server time: at once, then whenever they change, and 0 last. `ended`
    // follows once, never from within this call. The id is good for stop().
    int countDown(std::int64_t end, std::function<void(std::int64_t left)> show, std::function<void()> ended = {});
    // The same into a label, as 01:02:05.
    int countDown(std::string_view label, std::int64_t end, std::function<void()> ended = {});

    // A control of the layout; a missing one is an error that names the layout.
    template <class T = Node>
    T& ui(std::string_view name) const {
        return get<T>(name);
    }
    void setText(std::string_view label, std::string_view text) { ui<Label>(label).setText(text); }
    void setPicture(std::string_view image, int spriteId);

    // Calls back when a tap began and ended on this control.
    void actOn(std::string_view name, std::function<void()> callback, Taps taps = Taps::loud) {
        actOn(ui(name), std::move(callback), taps);
    }
    static void actOn(Node& control, std::function<void()> callback, Taps taps = Taps::loud);
    // The same with Taps::evenOff.
    void regBtnCallback(Node* button, std::function<void(Node&)> callback);
    void regBtnCallback(std::string_view name, std::function<void()> callback);
    // The same for a control that closes something, so that the back key does it, too.
    void closeOn(std::string_view name, std::function<void()> callback);
};

// A window: its class loads a layout, fills it and wires its buttons in the constructor; openWindow puts it on the
// screen.
class BaseLayer : public Bound {
public:
    BaseLayer();

    // Loads the window's layout, its content scaled for narrow screens, and gives its root.
    Node& loadUI(std::string_view url);

    // Removes the window, its timers and subscriptions. From a close button it sounds, from code it is silent.
    void close(bool sound = false);
    using Bound::closeOn;
    void closeOn(std::string_view name) {
        closeOn(name, [this] { close(true); });
    }

    int schedule(std::function<void()> callback, double delay) { return every(delay, std::move(callback)); }
    void unschedule(int timer) { stop(timer); }
    int performWithDelay(std::function<void()> callback, double delay) { return later(delay, std::move(callback)); }
};

// A cell of a list or a page of a window, as large as its layout.
class BaseWidget : public Bound {
public:
    Node& LoadUI(std::string_view path);
};

template <class Window>
inline constinit host::Fresh<std::weak_ptr<Node>> newestWindow;

// The window of a kind of which openOnly opens one at a time, or nothing.
template <class Window>
Window* theOpen() {
    const NodePtr window = newestWindow<Window>->lock();
    return window && window->parent() ? static_cast<Window*>(window.get()) : nullptr;
}

// Puts a new window above those that are open. The pointer is good until it closes.
template <class Window, class... Args>
Window* openWindow(Args&&... args) {
    const auto window = std::make_shared<Window>(std::forward<Args>(args)...);
    g_sceneManager->addNodeForUI(window);
    return window.get();
}

// The same in place of an open one of its kind.
template <class Window, class... Args>
Window* openOnly(Args&&... args) {
    if (Window* before = theOpen<Window>()) before->remove();
    Window* window = openWindow<Window>(std::forward<Args>(args)...);
    *newestWindow<Window> = window->weak_from_this();
    return window;
}
