#pragma once
#include "stage/element.h"
#include "stage/node.h"

// How each kind of element becomes a control.
namespace stage {

// The control without its children. `room` is the size of the parent.
NodePtr makeControl(const Element& element, Size room);
void addChild(Node& parent, const NodePtr& child);
// Sets out what waits for its children.
void finishControl(const Element& element, Node& node);
// Gives the control its place in the parent.
void putInto(Size room, const Element& element, Node& node);

std::string lookedUp(std::string_view text);  // "@key" through the text lookup

}  // namespace stage
