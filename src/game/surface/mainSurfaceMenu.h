#pragma once
#include <optional>

#include "stage/geometry.h"

// The bottom menu over the maps.
namespace mainSurfaceMenu {

std::optional<stage::Vec2> getBagBtnPos();  // on the screen; nothing while the menu isn't there

}  // namespace mainSurfaceMenu
