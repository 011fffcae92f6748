#pragma once
#include "stage/element.h"
#include "stage/node.h"

// Makes a control from each kind of element.
namespace stage {

// Makes the control without its children. `room` is the size of the parent.
NodePtr makeControl(const Element& element, Size room);
void addChild(Node& parent, const NodePtr& child);
// Arranges the parts that depend on the children.
void finishControl(const Element& element, Node& node);
// Places the control in its parent.
void putInto(Size room, const Element& element, Node& node);

std::string lookedUp(std::string_view text);  // text for "@key"

}  // namespace stage
