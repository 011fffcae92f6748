#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "core/gameCommon.h"
#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "host/fresh.h"
#include "kit/ui.h"

// The effects of a tap besides the callback.
enum class Taps {
    loud,     // makes a sound; a button that is switched off does nothing
    silent,   // does the same without a sound
    evenOff,  // makes no sound, and also works on a button that is switched off
};

// Common base of windows and list cells. Requests, timers and subscriptions end with the window or cell, so their
// callbacks never have to check whether it still exists.
class Bound : public Node {
public:
    // Sends a request to the server. `done` is dropped with this window; the spinner always ends.
    void post(std::string_view method, Json fields = Json::object(), Answered done = {}, Busy busy = Busy::no);
    // Listens to an application event (Consts::CustomEvent) until this window ends.
    void listen(int event, GameCommon::Handler handler);
    // Runs `act` when the player's true state has arrived after a lost answer. A window that keeps data of its own asks
    // for them again there.
    void whenCaughtUp(std::function<void()> act);

    // Calls `show` with the seconds left until a server time: at once, at each change, and finally with 0. Then it
    // calls `ended` once, but never from within countDown() itself. The returned id is for stop().
    int countDown(std::int64_t end, std::function<void(std::int64_t left)> show, std::function<void()> ended = {});
    // Shows the time left in a label, as 01:02:05.
    int countDown(std::string_view label, std::int64_t end, std::function<void()> ended = {});

    // Returns a control of the layout. A missing control is an error that names the layout.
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
    // Does the same with Taps::evenOff.
    void regBtnCallback(Node* button, std::function<void(Node&)> callback);
    void regBtnCallback(std::string_view name, std::function<void()> callback);
    // Does the same for a control that closes something. The back key then taps it, too.
    void closeOn(std::string_view name, std::function<void()> callback);
};

// A window. The constructor of its class loads a layout, fills it and connects its buttons; openWindow puts it on the
// screen.
class BaseLayer : public Bound {
public:
    BaseLayer();

    // Loads the window's layout, scales its content for narrow screens, and returns its root.
    Node& loadUI(std::string_view url);

    // Removes the window with its timers and subscriptions. Close buttons pass `sound`.
    void close(bool sound = false);
    // Takes the reply to the window's own order, and returns whether the order was carried out. If the answer was lost,
    // nobody knows, and the window closes, because it may offer what is already done.
    bool carriedOut(const Reply& reply);
    using Bound::closeOn;
    void closeOn(std::string_view name, Taps taps = Taps::loud) {
        closeOn(name, [this, taps] { close(taps == Taps::loud); });
    }

    int schedule(std::function<void()> callback, double delay) { return every(delay, std::move(callback)); }
    void unschedule(int timer) { stop(timer); }
    int performWithDelay(std::function<void()> callback, double delay) { return later(delay, std::move(callback)); }
};

// A cell of a list or a page of a window. It is as large as its layout.
class BaseWidget : public Bound {
public:
    Node& LoadUI(std::string_view path);
};

template <class Window>
inline constinit host::Fresh<std::weak_ptr<Node>> newestWindow;

// Returns the open window of a kind that openOnly opens, or nothing.
template <class Window>
Window* theOpen() {
    const NodePtr window = newestWindow<Window>->lock();
    return window && window->parent() ? static_cast<Window*>(window.get()) : nullptr;
}

// Puts a new window above the open ones. The pointer is valid until the window closes.
template <class Window, class... Args>
Window* openWindow(Args&&... args) {
    const auto window = std::make_shared<Window>(std::forward<Args>(args)...);
    g_sceneManager->addNodeForUI(window);
    return window.get();
}

// Does the same, and closes an open window of that kind.
template <class Window, class... Args>
Window* openOnly(Args&&... args) {
    if (Window* before = theOpen<Window>()) before->remove();
    Window* window = openWindow<Window>(std::forward<Args>(args)...);
    *newestWindow<Window> = window->weak_from_this();
    return window;
}
