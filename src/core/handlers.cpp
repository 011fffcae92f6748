/*
 * Lists subscriptions made by an owner in owned_ so that drop can cancel them; those bound to a
 * life aren't listed, so no removal here reaches them.
 */
#include "core/handlers.h"

template <class Which>
void Handlers::drop(Which which, bool onlyFirst) {
    bool found = false;
    // An entry leaves the list in the same step that ends its subscription, so the two stay
    // matched.
    std::erase_if(owned_, [&](const Owned& handler) {
        if ((onlyFirst && found) || !which(handler)) return false;
        messages_[handler.id].off(handler.subscription);
        return found = true;
    });
}

void Handlers::add(int id, const void* owner, Handler handler) {
    // An empty function is ignored.
    if (handler) owned_.push_back({id, owner, messages_[id].on(std::move(handler))});
}

void Handlers::add(int id, const host::Life& life, Handler handler) {
    if (handler) messages_[id].on(life, std::move(handler));
}

void Handlers::removeFirst(int id, const void* owner) {
    drop([&](const Owned& handler) { return handler.id == id && handler.owner == owner; }, true);
}

void Handlers::remove(int id, const void* owner) {
    drop([&](const Owned& handler) { return handler.id == id && handler.owner == owner; });
}

void Handlers::removeAll(const void* owner) {
    drop([&](const Owned& handler) { return handler.owner == owner; });
}
