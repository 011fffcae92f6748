/*
 * Opens the window with the durability, armies and status of a building.
 */
#pragma once
#include "game/world/mapRecords.h"

namespace AllianceManorInfoLayer {
void open(int elementId, const BuildServerData& build);
}
