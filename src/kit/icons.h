#pragma once
#include "kit/DropItemView.h"

// How the icon of a thing lies in the place that a layout keeps for it.
struct IconLook {
    bool fits = true;   // as large as the place, else at its own size
    bool count = true;  // tells how many
    bool tip = true;    // a tap tells what it is; else taps go to the cell around it
};

// The icon of a thing in the middle of that place, instead of the one that was there.
DropItemView* showIcon(Node& place, const data::DropTriple& thing, IconLook look = {});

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
