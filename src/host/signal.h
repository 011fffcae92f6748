#pragma once
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "host/log.h"

namespace host {

// Runs one callback at a border: an error in it is written down, and play goes on.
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

// Whoever holds the token lives; callbacks bound to it are dropped once it is gone.
using Life = std::weak_ptr<const void>;

// A list of subscribers. They are called in the order in which they came, also while some of them leave or come.
template <class... Args>
class Signal {
public:
    using Handler = std::function<void(Args...)>;

    // Until `off(id)`.
    int on(Handler handler) { return add({}, false, std::move(handler)); }
    // Until `off(id)` or the end of that life.
    int on(Life life, Handler handler) { return add(std::move(life), true, std::move(handler)); }

    void off(int id) {
        for (auto& subscriber : subscribers_)
            if (subscriber->id == id) subscriber->handler = nullptr;
        std::erase_if(subscribers_, [&](const auto& s) { return s->id == id; });
    }

    void operator()(Args... args) {
        std::erase_if(subscribers_, [](const auto& s) { return s->bound && s->life.expired(); });
        const auto walk = subscribers_;
        for (const auto& subscriber : walk) {
            if (!subscriber->handler || (subscriber->bound && subscriber->life.expired())) continue;
            const Handler handler = subscriber->handler;  // it may unsubscribe while it runs
            guarded("signal", [&] { handler(args...); });
        }
    }

    void clear() { subscribers_.clear(); }
    bool empty() const { return subscribers_.empty(); }

private:
    struct Subscriber {
        int id;
        Life life;
        bool bound;
        Handler handler;
    };
    int add(Life life, bool bound, Handler handler) {
        subscribers_.push_back(std::make_shared<Subscriber>(Subscriber{++last_, std::move(life), bound, std::move(handler)}));
        return last_;
    }

    std::vector<std::shared_ptr<Subscriber>> subscribers_;
    int last_ = 0;
};

}  // namespace host
