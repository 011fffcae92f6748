#pragma once
#include "host/fresh.h"

namespace playerVisit {
int number();  // of the one that lasts
void end();
}  // namespace playerVisit

// Private state of a module that is one player's: as host::Fresh, and it also begins anew when he has left.
template <class State>
class PerPlayer {
public:
    State& operator*() {
        if (held_->visit != playerVisit::number()) *held_ = {playerVisit::number(), {}};
        return held_->state;
    }
    State* operator->() { return &**this; }

private:
    struct Held {
        int visit;
        State state;
    };
    host::Fresh<Held> held_;
};
