#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/json.h"
#include "host/signal.h"

// The application's event bus, and the push channel's session that feeds it.
class GameCommon {
public:
    using Handler = std::function<void(const Value& data)>;

    // Calls the handler whenever that event (Consts::CustomEvent) is raised. `owner` is who drops it again.
    void addEventHandler(int event, Handler handler, const void* owner = nullptr);
    // The same until that life ends; windows use their `listen`, which passes their own.
    void addEventHandler(int event, Handler handler, const void* owner, host::Life life);
    void dispatchEvent(int event, const Value& data = {});
    void removeEventHandler(int event, const void* owner);  // the first one of this owner
    void removeAllEventHandlers(const void* owner);

    void vhNetInit();  // opens the push channel to the chosen server; a second call replaces the first
    void vhNetDeinit();

    // What a push does that raises no event, by its type. Filled by wiring.
    std::vector<std::pair<std::string, std::function<void(const Value& push)>>> pushActions;
    std::function<void()> onLogin = [] {};  // the channel stands (again): what was missed may be asked for

private:
    struct Subscription {
        int event;
        const void* owner;
        bool bound;
        host::Life life;
        Handler handler;
    };
    void subscribe(Subscription subscription);
    void onServerPush(const Value& push);

    std::vector<std::shared_ptr<Subscription>> subscriptions_;
};

inline GameCommon* g_gameCommon = nullptr;
