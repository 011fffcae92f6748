#pragma once
#include <functional>
#include <vector>

#include "data/guideAnimation.h"
#include "kit/BaseLayer.h"
#include "state/map/mapGrid.h"

// The parts of the tutorial's steps that don't point at anything.
namespace guideHelper {

using Done = std::function<void()>;

// Adds a transparent layer over the game that takes every touch until it is removed.
Bound& createTouchLayer();
void showPicture(int spriteId, Done tapped);

// Closes every window and goes to the home city.
void gohome(Done arrived = {});

// Asks the server for a tile, shows it on the world map and waits until the map has loaded an element there. `done`
// gets no tile when that takes too long. The returned layer exists for as long as the search lasts.
stage::Node& findTile(std::string method, Json fields, std::function<void(std::optional<Tile>)> done);

// New buttons appear in the middle of the screen and fly to their places. Hidden buttons are left out.
void playIconOpenEffect(std::vector<stage::Node*> buttons, Done done);

// Plays the animation of a step on a touch layer. `done` may be called before this returns. When there is nothing to
// show it returns false and never calls `done`.
bool playAnimation(const data::GuideSteps& step, stage::Node& layer, Done done);

}  // namespace guideHelper
