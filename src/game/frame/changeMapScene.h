#pragma once
#include "doors/frame.h"

namespace changeMapScene {
void changeToChange(std::function<void()> callback = {});  // out of the city, or back into it
}
