#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "kit/ui.h"

// Tools that many screens share; those that show nothing stand in state/money.h under the same name.
namespace gameTools {

// The nine places of the visible screen, in reading order.
enum class Place {
    leftTop = 1,
    topCenter,
    rightTop,
    leftCenter,
    center,
    rightCenter,
    leftBottom,
    bottomCenter,
    rightBottom
};

// A window's layout: its child "scale_node" scaled for this screen, its root put at one of the nine places.
NodePtr LoadVelaUI(std::string_view name, Place place);
void ResetUIPlace(Node& node, Place place);

}  // namespace gameTools
