#pragma once
#include <string_view>

#include "stage/node.h"

// The weather over the home city.
namespace homeScreenEffect {

stage::NodePtr create();
std::string_view getCurrentWeather();  // "sunshine" or "rain"
void updateForScrollViewTrans(stage::Size view, stage::Size content, stage::Vec2 offset);

void onPowerSaveOpen();  // hides the weather
void onPowerSaveClose();

}  // namespace homeScreenEffect
