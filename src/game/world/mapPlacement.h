#pragma once
#include "doors/world.h"

namespace mapPlacement {

void openInputMenu_moveCity(Placing placing);  // OK only once the player has agreed to the price
void openInputMenu_invite(Placing placing);    // for a member's castle

}  // namespace mapPlacement
