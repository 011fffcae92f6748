#pragma once
#include "stage/node.h"

namespace stage {

// Calls back when a finger was set down on this node and lifted from it. In between it may leave the node and come
// back. When a list around the node is dragged, there is no tap. The returned id is for Node::offTouch.
int onTap(Node& node, std::function<void(Node&)> callback);

// Does the same for controls that look different while they are pressed.
struct TapHandler {
    std::function<void(bool pressed)> press{};
    std::function<void(const Touch&)> tap{};
};
int onTap(Node& node, TapHandler handler);

// Marks a control that closes something. The back key taps the topmost marked control that a finger could reach.
void tapByBackKey(Node& closer);

}  // namespace stage
