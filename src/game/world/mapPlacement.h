#pragma once
#include <functional>

#include "game/world/mapGrid.h"

// Choosing a place on the map that shows: a pale copy of what shall stand there is dragged about, and shows which tiles
// are free. It takes the place of whatever menu is open, and is gone by the time a callback runs.
namespace mapPlacement {

struct Placing {
    Tile start;
    std::function<void(Tile origin)> onOK;
    std::function<void()> onCancel{};
};

void openInputMenu_moveCity(Placing placing);  // OK only once the player has agreed to the price
void openInputMenu_build(int elementId, Placing placing);
void openInputMenu_invite(Placing placing);  // for a member's castle

}  // namespace mapPlacement
