#pragma once
#include <functional>

// Lists the skills of all gods, each beside its next level.
namespace GodGeneralPlusLayer {
void open(int generalId = 0, std::function<void(bool changed)> closed = {});
}

// An empty frame, because the older shrine can't raise stars.
namespace GodGeneralStarLayer {
void open();
}
