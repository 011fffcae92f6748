#pragma once
#include <functional>

#include "stage/geometry.h"

// A touch asks the nodes that it hits, topmost first, against the order of drawing. The answer to its begin decides
// which nodes hear the rest of the touch. All handlers of one node are asked before a claim ends the search.
namespace stage {

class Node;

struct Touch {
    int finger{};
    Vec2 start, before, place;  // on the design surface
};

enum class Answer {
    refuse,   // this handler ignores the touch: the next node below is asked
    watch,    // this handler follows the touch, and the nodes below are asked, too
    claim,    // this handler follows the touch, and no node below is asked
    swallow,  // no handler hears of the touch any more, not even this one
};

struct TouchHandler {
    std::function<Answer(const Touch&)>
        begin;  // asked wherever the touch falls; without it, the handler claims touches inside the node
    std::function<void(const Touch&)> move{};
    std::function<void(const Touch&)> end{};
    std::function<void(const Touch&)> cancel{};
    bool watches = false;  // Director::hit ignores the handler, since it takes few touches or none
};

}  // namespace stage
