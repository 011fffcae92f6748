#pragma once
#include <algorithm>

#include "kit/gameTools.h"

// Shows the picture of a map element in the middle of a place, and removes the former one.
inline void showElementLook(Node& place, int elementId, double largest = 0.7) {
    place.removeChildren();
    const NodePtr look = gameTools::getWorldMapElementDisplay(elementId);
    // Beasts and houses rise above the tiles that they stand on, and may be wider.
    Size whole = look->size();
    for (const NodePtr& picture : look->children()) {
        whole.width = std::max(whole.width, picture->width());
        whole.height = std::max(whole.height, picture->position().y + picture->height());
    }
    const double scale =
        std::min({largest, place.width() / std::max(1.0, whole.width), place.height() / std::max(1.0, whole.height)});
    look->setScale(scale);
    look->setPosition(place.width() / 2, (place.height() - (whole.height - look->height()) * scale) / 2);
    place.add(look);
}
