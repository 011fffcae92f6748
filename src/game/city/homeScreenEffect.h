#pragma once
#include <string_view>

// The weather over the home city.
namespace homeScreenEffect {

std::string_view getCurrentWeather();  // "sunshine" or "rain"

void onPowerSaveOpen();  // no weather is shown
void onPowerSaveClose();

}  // namespace homeScreenEffect
