#pragma once
#include "game/world/mapGrid.h"

// The alliance's buildings.
namespace AllianceManorLayer {
void open(int elementId);
void openToPlace(Tile tile);  // to put one there
}  // namespace AllianceManorLayer
