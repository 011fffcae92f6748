#pragma once
#include "doors/frame.h"

namespace harvestEffect_Fly {

void play_forBeginPosition(int resource, Vec2 point, double weight);  // from a point of the screen

// The flight alone: a node that holds the icons and goes by itself. `playIconFunc` is called at each arrival.
NodePtr create_basic(const std::string& filename, Vec2 beginPosition, Vec2 endPosition, double weight,
                     std::function<void()> playIconFunc);

}  // namespace harvestEffect_Fly
