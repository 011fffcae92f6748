#pragma once
#include "stage/node.h"

// What only nodes, actions and the director know of a node at work.
namespace stage {

constexpr double hair = 1e-9;  // sums of steps miss a whole number by less than this

// One touch handler. Whoever asks it holds it, so it may be taken off while it is called.
struct Listener {
    int id;
    Node* node;  // nothing once it was taken off
    TouchHandler handler;
};
using ListenerPtr = std::shared_ptr<Listener>;

struct Node::Running {
    struct Entry {
        int id, tag;
        std::uint32_t begun;  // the frame in which it began: it goes on with the next
        bool stopped;
        Action action;  // the run points into it
        std::unique_ptr<ActionRun> run;
    };
    std::vector<Entry> entries;
    std::vector<ListenerPtr> touches;
    std::function<bool()> backKey;
    std::size_t place = unlisted;  // among the director's busy nodes
    int now = -1;                  // the entry whose step is going on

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
        entries.erase(tail, entries.end());  // what the callbacks held ends only now, and may come back here
    }
};

}  // namespace stage
