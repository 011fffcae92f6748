#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/handlers.h"

// The application's event bus, and the push channel's session that feeds it.
class GameCommon {
public:
    using Handler = Handlers::Handler;

    // Calls the handler whenever that event (Consts::CustomEvent) is raised. `owner` is who drops it again.
    void addEventHandler(int event, Handler handler, const void* owner = nullptr) {
        events_.add(event, owner, std::move(handler));
    }
    // The same until that life ends; windows use their `listen`, which passes their own.
    void addEventHandler(int event, Handler handler, const host::Life& life) {
        events_.add(event, life, std::move(handler));
    }
    void dispatchEvent(int event, const Value& data = {}) { events_.call(event, data); }
    void removeEventHandler(int event, const void* owner) { events_.removeFirst(event, owner); }  // one of them
    void removeAllEventHandlers(const void* owner) { events_.removeAll(owner); }

    void vhNetInit();  // opens the push channel to the chosen server; a second call replaces the first
    void vhNetDeinit();

    // What a push does that raises no event, by its type. Filled by wiring.
    std::vector<std::pair<std::string, std::function<void(const Value& push)>>> pushActions;
    std::function<void()> onLogin = [] {};  // the channel stands (again): what was missed may be asked for

private:
    void onServerPush(const Value& push);

    Handlers events_;
};

inline GameCommon* g_gameCommon = nullptr;
