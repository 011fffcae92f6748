#pragma once
#include <algorithm>

#include "kit/gameTools.h"

// Shows the picture of a map element in the middle of a place, and removes the former one.
inline void showElementLook(Node& place, int elementId, double largest = 0.7) {
    place.removeChildren();
    const NodePtr look = gameTools::getWorldMapElementDisplay(elementId);
    look->setScale(std::min(
        {largest, place.width() / std::max(1.0, look->width()), place.height() / std::max(1.0, look->height())}));
    look->setPosition(place.width() / 2, place.height() / 2);
    place.add(look);
}
