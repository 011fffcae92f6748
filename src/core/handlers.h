#pragma once
#include <functional>
#include <map>
#include <vector>

#include "core/json.h"
#include "host/signal.h"

// Handlers of numbered messages. A removed handler is never called again, not even for the message that is being
// delivered.
class Handlers {
public:
    using Handler = std::function<void(const Value& data)>;

    void add(int id, const void* owner, Handler handler);       // until removed by its owner
    void add(int id, const host::Life& life, Handler handler);  // until `life` ends
    void call(int id, const Value& data) {
        if (const auto message = messages_.find(id); message != messages_.end()) message->second(data);
    }
    void removeFirst(int id, const void* owner);
    void remove(int id, const void* owner);
    void removeAll(const void* owner);

private:
    struct Owned {
        int id;
        const void* owner;
        int subscription;
    };
    template <class Which>
    void drop(Which which, bool onlyFirst = false);

    std::map<int, host::Signal<const Value&>> messages_;
    std::vector<Owned> owned_;
};
