#pragma once
#include "game/world/mapGrid.h"

// A member is to move his castle there.
namespace AllianceMoveInvite {
void open(Tile tile);
}
