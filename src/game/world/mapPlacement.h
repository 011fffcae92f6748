#pragma once
#include "doors/world.h"

namespace mapPlacement {

void openInputMenu_moveCity(Placing placing);  // calls onOK only after the player has agreed to the price
void openInputMenu_invite(Placing placing);    // a place for another member's castle

}  // namespace mapPlacement
