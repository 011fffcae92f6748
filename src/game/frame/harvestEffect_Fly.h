#pragma once
#include "doors/frame.h"

namespace harvestEffect_Fly {

void play_forBeginPosition(int resource, Vec2 point, double weight);  // `point` is on the screen

// Makes a node with the flying icons, which removes itself at the end. `playIconFunc` is called when an icon arrives.
NodePtr create_basic(const std::string& filename, Vec2 beginPosition, Vec2 endPosition, double weight,
                     std::function<void()> playIconFunc);

}  // namespace harvestEffect_Fly
