#pragma once

namespace data {
struct Talent;
}

// How far the lord has come in a kind of talent.
namespace talents {

enum class State { locked, open, learnt, atTop };
struct Shown {
    const data::Talent* row = nullptr;  // of the level learnt, or the first one
    int level = 0;
    State state = State::locked;
};
Shown shownOf(int kind);

}  // namespace talents
