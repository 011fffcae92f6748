#pragma once
#include "stage/node.h"

namespace stage {

// Calls back when a finger was set down on this node and lifted from it; it may leave and come back in between. A drag
// of the list around it takes the tap away. The id is good for Node::offTouch.
int onTap(Node& node, std::function<void(Node&)> callback);

// The same for controls that show the finger on them.
struct TapHandler {
    std::function<void(bool pressed)> press{};
    std::function<void(const Touch&)> tap{};
};
int onTap(Node& node, TapHandler handler);

// Marks what closes something. The back key taps the topmost of the marked controls, if a finger could.
void tapByBackKey(Node& closer);

}  // namespace stage
