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
