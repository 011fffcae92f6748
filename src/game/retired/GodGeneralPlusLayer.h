#pragma once
#include <functional>

// The skills of all gods, each beside its next level.
namespace GodGeneralPlusLayer {
void open(int generalId = 0, std::function<void(bool changed)> closed = {});
}

// Only a frame: the older shrine has no stars to raise.
namespace GodGeneralStarLayer {
void open();
}
