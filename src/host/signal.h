#pragma once
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "host/log.h"

namespace host {

// Calls a callback and catches its errors: they are logged, and play goes on.
template <class Work>
bool guarded(const char* where, Work&& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        host::error(where, ": ", error.what());
    } catch (...) {
        host::error(where, ": unknown error");
    }
    return false;
}

// A life lasts as long as its token exists. Callbacks that are bound to it are dropped afterwards.
using Life = std::weak_ptr<const void>;

// A list of subscribers. They are called in the order in which they came, even while subscribers come or leave. A
// subscriber that comes during a call is first called the next time. Without subscribers the signal is one pointer
// large.
template <class... Args>
class Signal {
public:
    using Handler = std::function<void(Args...)>;

    // Until `off(id)`.
    int on(Handler handler) { return add({}, false, std::move(handler)); }
    // Until `off(id)` or the end of that life.
    int on(Life life, Handler handler) { return add(std::move(life), true, std::move(handler)); }

    void off(int id) {
        if (!list_) return;
        for (auto& subscriber : list_->subscribers)
            if (subscriber->id == id) subscriber->off = true;
        sweep();
    }

    void operator()(Args... args) {
        if (empty()) return;
        sweep();
        const auto walk = list_->subscribers;  // from here on the signal itself may end
        for (const auto& subscriber : walk)
            if (!subscriber->gone()) guarded("signal", [&] { subscriber->handler(args...); });
    }

    void clear() {
        if (!list_) return;
        for (auto& subscriber : list_->subscribers) subscriber->off = true;
        list_->subscribers.clear();
    }
    bool empty() const { return !list_ || list_->subscribers.empty(); }

private:
    struct Subscriber {
        int id;
        Life life;
        bool bound;
        Handler handler;
        bool off = false;
        bool gone() const { return off || (bound && life.expired()); }
    };
    struct List {
        std::vector<std::shared_ptr<Subscriber>> subscribers;
        int last = 0;
    };

    int add(Life life, bool bound, Handler handler) {
        if (!list_) list_ = std::make_unique<List>();
        const int id = ++list_->last;
        list_->subscribers.push_back(
            std::make_shared<Subscriber>(Subscriber{id, std::move(life), bound, std::move(handler)}));
        return id;
    }

    void sweep() {
        std::erase_if(list_->subscribers, [](const auto& subscriber) { return subscriber->gone(); });
    }

    std::unique_ptr<List> list_;
};

}  // namespace host
