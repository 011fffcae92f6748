#include "core/handlers.h"

// Those whose life has ended go along unasked.
template <class Which>
void Handlers::drop(Which which, bool onlyFirst) {
    bool found = false;
    std::erase_if(entries_, [&](const auto& entry) {
        if (entry->bound && entry->life.expired()) return true;
        if ((onlyFirst && found) || !which(*entry)) return false;
        return entry->gone = found = true;
    });
}

void Handlers::add(int id, const void* owner, Handler handler) {
    if (handler) entries_.push_back(std::make_shared<Entry>(Entry{id, owner, std::move(handler), false, {}}));
}

void Handlers::add(int id, const void* owner, Handler handler, host::Life life) {
    drop([](const Entry&) { return false; });
    if (handler)
        entries_.push_back(std::make_shared<Entry>(Entry{id, owner, std::move(handler), true, std::move(life)}));
}

void Handlers::call(int id, const Value& data) const {
    const auto walk = entries_;
    for (const auto& entry : walk) {
        if (entry->id != id || entry->gone) continue;
        const auto alive = entry->life.lock();
        if (!entry->bound || alive) host::guarded("handler", [&] { entry->handler(data); });
    }
}

void Handlers::removeFirst(int id, const void* owner) {
    drop([&](const Entry& entry) { return entry.id == id && entry.owner == owner; }, true);
}

void Handlers::remove(int id, const void* owner) {
    drop([&](const Entry& entry) { return entry.id == id && entry.owner == owner; });
}

void Handlers::removeAll(const void* owner) {
    drop([&](const Entry& entry) { return entry.owner == owner; });
}
