#pragma once
#include "host/fresh.h"

namespace playerVisit {
int number();  // grows each time that a player leaves the game
void end();
}  // namespace playerVisit

// Private state of a module that belongs to one player. It works like host::Fresh, and is also reset when the player
// leaves.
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
