#pragma once
#include <span>
#include <vector>

#include "stage/node.h"

// Room on the screen between the bars and buttons that stand around a map.
namespace screenRoom {

// Where something solid is seen of that node and those below it: buttons, pictures, plates.
std::vector<stage::Rect> seenOf(const stage::Node& node);

// The shortest way by which these places come clear of the frame, of what else is `taken` and of the screen's edges;
// nothing where they are clear already, or can't be.
stage::Vec2 wayToFree(std::span<const stage::Rect> places, const stage::Rect& taken);

}  // namespace screenRoom
