#pragma once
#include <functional>

#include "stage/geometry.h"

// A touch asks the nodes it hits, topmost first, in the reverse order of drawing. The answer to its begin decides who
// hears the rest of it. All handlers of one node are asked before a claim ends the search.
namespace stage {

class Node;

struct Touch {
    int finger{};
    Vec2 start, before, place;  // on the design surface
};

enum class Answer {
    refuse,   // not for me: ask the next one below
    watch,    // I follow it, and those below are asked too
    claim,    // mine: I follow it, nobody below is asked
    swallow,  // nobody hears of it any more, neither do I
};

struct TouchHandler {
    std::function<Answer(const Touch&)>
        begin;  // asked wherever the touch falls; none: claims what falls inside the node
    std::function<void(const Touch&)> move{};
    std::function<void(const Touch&)> end{};
    std::function<void(const Touch&)> cancel{};
    bool watches = false;  // never takes a touch: Director::hit looks through it
};

}  // namespace stage
