#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/handlers.h"

// The application's event bus, and the push channel's session that feeds it.
class GameCommon {
public:
    using Handler = Handlers::Handler;

    // Calls the handler whenever the event (Consts::CustomEvent) is raised. `owner` is the key for removeEventHandler.
    void addEventHandler(int event, Handler handler, const void* owner = nullptr) {
        events_.add(event, owner, std::move(handler));
    }
    // The same until `life` ends. Windows use their `listen`, which passes their own life.
    void addEventHandler(int event, Handler handler, const host::Life& life) {
        events_.add(event, life, std::move(handler));
    }
    void dispatchEvent(int event, const Value& data = {}) { events_.call(event, data); }
    void removeEventHandler(int event, const void* owner) { events_.removeFirst(event, owner); }  // removes one handler
    void removeAllEventHandlers(const void* owner) { events_.removeAll(owner); }

    void vhNetInit();  // opens the push channel to the chosen server; a second call replaces the first
    void vhNetDeinit();

    // Actions for pushes that raise no event, by the push's type. Filled by app/wiring.cpp.
    std::vector<std::pair<std::string, std::function<void(const Value& push)>>> pushActions;
    // The push channel is connected, for the first time or again: the client can ask for what it missed.
    std::function<void()> onLogin = [] {};

private:
    void onServerPush(const Value& push);

    Handlers events_;
};

inline GameCommon* g_gameCommon = nullptr;
