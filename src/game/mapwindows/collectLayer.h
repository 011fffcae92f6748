#pragma once
#include "game/world/mapGrid.h"
#include "game/world/mapRecords.h"

// The places on the maps that the player has marked.
namespace collectLayer {

void open();  // the list

// Marks a place, under a name that tells what stands there; both may be nothing.
void add(Tile tile, const data::Map_Element* row = nullptr, const BuildServerData* build = nullptr);

}  // namespace collectLayer
