#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "core/json.h"
#include "host/signal.h"

// Handlers of numbered messages, each with the owner who drops it again. One that is dropped is never called any more,
// not even by the message that is being told just then.
class Handlers {
public:
    using Handler = std::function<void(const Value& data)>;

    void add(int id, const void* owner, Handler handler);
    void add(int id, const void* owner, Handler handler, host::Life life);  // ends with that life too
    void call(int id, const Value& data) const;
    void removeFirst(int id, const void* owner);
    void remove(int id, const void* owner);
    void removeAll(const void* owner);

private:
    struct Entry {
        int id;
        const void* owner;
        Handler handler;
        bool bound;
        host::Life life;
        bool gone = false;
    };
    template <class Which>
    void drop(Which which, bool onlyFirst = false);

    std::vector<std::shared_ptr<Entry>> entries_;
};
