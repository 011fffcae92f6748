#pragma once
#include "kit/DropItemView.h"

// The icon of a thing in the middle of the place that a layout keeps for it. Unlike a reward's (kit/rewards.h) it takes
// no taps, which go to the cell around it. `thing` is what a DropItemView is made of.

// At its own size.
template <class... Thing>
DropItemView* placeIcon(Node& place, const Thing&... thing) {
    auto* icon = place.make<DropItemView>(thing...);
    icon->setPosition(place.width() / 2, place.height() / 2);
    return icon;
}

// As wide as the place.
template <class... Thing>
DropItemView* fitIcon(Node& place, const Thing&... thing) {
    DropItemView* icon = placeIcon(place, thing...);
    if (icon->width() > 0) icon->setScale(place.width() / icon->width());
    return icon;
}
