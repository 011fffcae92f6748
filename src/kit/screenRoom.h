#pragma once
#include <span>
#include <vector>

#include "stage/node.h"

// Free room on the screen between the bars and buttons around a map.
namespace screenRoom {

// The screen areas of the visible solid parts of a node and its children: buttons, pictures, plates.
std::vector<stage::Rect> seenOf(const stage::Node& node);

// The shortest move by which these areas come clear of the frame, of the areas in `taken` and of the screen's edges.
// Empty when they are clear already, or can't be.
stage::Vec2 wayToFree(std::span<const stage::Rect> places, const stage::Rect& taken);

}  // namespace screenRoom
