#pragma once
#include "kit/ui.h"
#include "state/StationedPlayer.h"

// Fills a row of a garrison with how many soldiers of each kind the army has.
void showStationedKinds(Node& row, const std::vector<StationedUnit>& army);
