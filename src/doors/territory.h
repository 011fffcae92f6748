#pragma once
#include "state/map/mapGrid.h"
#include "state/map/mapRecords.h"

// The alliance's buildings.
namespace AllianceManorLayer {
enum Page { fortress = 1, tower, mines, warehouse };

void open(Page page = fortress);
void openToPlace(Tile tile);                    // to put one there
Page getIndexByMapElementId(int mapElementId);  // where that kind of building stands
}  // namespace AllianceManorLayer

// A building of another alliance.
namespace AllianceManorDescription {
void open(const BuildServerData& build);
}

namespace AllianceManorInfoLayer {
void open(int elementId, const BuildServerData& build);
}

// Its warehouse.
namespace AllianceManorResource {
enum Page { store = 1, take };
void open(Page page, const BuildServerData& build);
}  // namespace AllianceManorResource
