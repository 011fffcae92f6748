#pragma once
#include <functional>
#include <string>

#include "kit/ui.h"

// What was harvested flies from its building to the counter of that resource. Resources are Consts::AllCurrencyType,
// Gold to Iron; the weight says how many icons fly, 3 to 10.
namespace harvestEffect_Fly {

void play(int resource, int place, double weight);  // nothing without a building at that place of the home city
void play_forBeginPosition(int resource, Vec2 point, double weight);  // a point of the screen

// A text that pops up over a building, rises and fades.
void playAirText(int place, const std::string& text);

// The flight alone: a node that holds the icons and goes by itself. `playIconFunc` is called at each arrival.
NodePtr create_basic(const std::string& filename, Vec2 beginPosition, Vec2 endPosition, double weight,
                     std::function<void()> playIconFunc);

}  // namespace harvestEffect_Fly
