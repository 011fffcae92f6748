#pragma once
#include <functional>
#include <vector>

#include "data/guideAnimation.h"
#include "kit/BaseLayer.h"
#include "state/map/mapGrid.h"

// What steps show and do besides pointing.
namespace guideHelper {

using Done = std::function<void()>;

// Lies over the game and takes every touch, until it is removed.
Bound& createTouchLayer();
void showPicture(int spriteId, Done tapped);

// Closes every window and goes to the home city.
void gohome(Done arrived = {});

// Asks the server for a tile and shows it on the world map, until something stands there. `done` gets nothing when
// that takes too long. The layer that is given stays for as long as the search does.
stage::Node& findTile(std::string method, Json fields, std::function<void(std::optional<Tile>)> done);

// New buttons show themselves in the middle of the screen and fly to their places. Hidden ones are left out.
void playIconOpenEffect(std::vector<stage::Node*> buttons, Done done);

// Plays the animation of a step on a touch layer. `done` may come at once; it never does when false is given: then
// there is nothing to show.
bool playAnimation(const data::GuideSteps& step, stage::Node& layer, Done done);

}  // namespace guideHelper
