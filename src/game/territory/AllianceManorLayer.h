#pragma once
#include "game/world/mapGrid.h"

// The alliance's buildings.
namespace AllianceManorLayer {
void open(int elementId = 0);  // on the page of that kind of building
void openToPlace(Tile tile);   // to put one there
}  // namespace AllianceManorLayer
