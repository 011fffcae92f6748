#pragma once
#include "kit/DropItemView.h"

// How the icon of a thing is shown in its place in a layout.
struct IconLook {
    bool fits = true;   // as large as the place; otherwise at its own size
    bool count = true;  // shows the number
    bool tip = true;    // a tap explains the thing; otherwise the cell around it gets the tap
};

// Shows the icon of a thing in the middle of a place, and removes the former one.
DropItemView* showIcon(Node& place, const data::DropTriple& thing, IconLook look = {});
