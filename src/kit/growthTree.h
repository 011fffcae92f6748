#pragma once
#include <functional>
#include <vector>

#include "kit/ui.h"

// Things to learn, one after another: a tree that grows from left to right in a scroll view.
namespace growthTree {

struct Place {
    int kind{};
    std::vector<int> parents{};  // the kinds before it
    int column = 0;
    double lane = 0;  // from the top
};
struct Plan {
    std::vector<Place> places;  // parents before their children
    int columns = 0, lanes = 0;
};

// Every kind keeps the lane of the one before it; a parent of several stands in their middle.
Plan byLanes(std::vector<Place> places);
// The kinds of a column are spread over its height.
Plan spread(std::vector<Place> places);

struct Spacing {
    double column = 236, row = 68;  // the least height; a lower tree takes all the room there is
};
// Shows the lines at once and some nodes in every frame, so that a large tree doesn't stop the screen.
void show(stage::ScrollView& view, const Plan& plan, std::function<NodePtr(int kind)> makeNode, Spacing spacing = {});
void lookAt(stage::ScrollView& view, const Plan& plan, int kind, Spacing spacing = {}, double glide = 0);  // seconds

}  // namespace growthTree
