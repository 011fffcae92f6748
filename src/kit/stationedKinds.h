#pragma once
#include "kit/ui.h"
#include "state/StationedPlayer.h"

// Fills a row of a garrison with the number of soldiers of each kind.
void showStationedKinds(Node& row, const std::vector<StationedUnit>& army);
