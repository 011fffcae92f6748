#pragma once
#include "state/map/mapGrid.h"
#include "state/map/mapRecords.h"

// The alliance's buildings.
namespace AllianceManorLayer {
enum Page { fortress = 1, tower, mines, warehouse };

void open(Page page = fortress);
void openToPlace(Tile tile);                    // opens the window to build at that place
Page getIndexByMapElementId(int mapElementId);  // page with buildings of that kind
}  // namespace AllianceManorLayer

// A building of another alliance.
namespace AllianceManorDescription {
void open(const BuildServerData& build);
}

namespace AllianceManorInfoLayer {
void open(int elementId, const BuildServerData& build);
}

// The alliance's warehouse.
namespace AllianceManorResource {
enum Page { store = 1, take };
void open(Page page, const BuildServerData& build);
}  // namespace AllianceManorResource
