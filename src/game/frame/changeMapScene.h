#pragma once
#include "doors/frame.h"

namespace changeMapScene {
// Goes from the city to the world map, or from any other map to the city.
void changeToChange(std::function<void()> callback = {});
}  // namespace changeMapScene
