#pragma once
#include <functional>
#include <vector>

#include "kit/ui.h"

// A tree of things to learn that grows from left to right in a scroll view.
namespace growthTree {

struct Place {
    int kind{};
    std::vector<int> parents{};  // the kinds that must be learnt before
    int column = 0;
    double lane = 0;  // from the top
};
struct Plan {
    std::vector<Place> places;  // parents before their children
    int columns = 0, lanes = 0;
};

// Every kind keeps the lane of the kind before it. A parent of several kinds stands in their middle.
Plan byLanes(std::vector<Place> places);
// Spreads the kinds of a column over its height.
Plan spread(std::vector<Place> places);

struct Spacing {
    double column = 236, row = 68;  // the smallest height of a row; a lower tree uses the whole height
};
// Shows the lines at once and a few nodes in each frame, so that a large tree doesn't stop the picture.
void show(stage::ScrollView& view, const Plan& plan, std::function<NodePtr(int kind)> makeNode, Spacing spacing = {});
// Glide in seconds.
void lookAt(stage::ScrollView& view, const Plan& plan, int kind, Spacing spacing = {}, double glide = 0);

}  // namespace growthTree
