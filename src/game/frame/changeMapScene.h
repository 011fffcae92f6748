#pragma once
#include "doors/frame.h"

namespace changeMapScene {
void changeToChange(
    std::function<void()> callback = {});  // from the city to the world map, or from any other map to the city
}
