#pragma once
#include "stage/node.h"

// The state of a node with actions, timers or handlers. Only nodes, actions and the director use it.
namespace stage {

constexpr double hair = 1e-9;  // tolerance, because sums of steps miss whole numbers by a little

// One touch handler. The caller holds it, so it may be removed while it runs.
struct Listener {
    int id;
    Node* node;  // null after it was removed
    TouchHandler handler;
};
using ListenerPtr = std::shared_ptr<Listener>;

struct Node::Running {
    struct Entry {
        int id, tag;
        std::uint32_t begun;  // the frame in which the entry began; it continues with the next one
        bool stopped;
        Action action;  // the run points into this action
        std::unique_ptr<ActionRun> run;
    };
    std::vector<Entry> entries;
    std::vector<ListenerPtr> touches;
    std::function<bool()> backKey;
    std::size_t place = unlisted;  // index among the director's busy nodes
    int now = -1;                  // index of the entry whose step is running

    static constexpr std::size_t unlisted = -1;

    ~Running() { dropTouches(); }

    void dropTouches() {
        for (auto& listener : touches) listener->node = nullptr;
        touches.clear();
    }

    template <class Which>
    void stop(Which which) {
        for (auto& entry : entries)
            if (which(entry)) entry.stopped = true;
        if (now < 0) sweep();
    }
    void sweep() {
        if (std::ranges::none_of(entries, &Entry::stopped)) return;
        const auto tail =
            std::stable_partition(entries.begin(), entries.end(), [](auto& entry) { return !entry.stopped; });
        const std::vector<Entry> ended(std::make_move_iterator(tail), std::make_move_iterator(entries.end()));
        // Objects held by the callbacks end only here, and may call this node again.
        entries.erase(tail, entries.end());
    }
};

}  // namespace stage
