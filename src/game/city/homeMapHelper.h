#pragma once
#include <vector>

#include "game/city/homeAir.h"

// The marks of a building: its effects, its bubbles and the bar of a running job.
namespace homeMapHelper {

void updateShowForLocalData(const PlaceEntry& entry);  // brings all marks up to date
std::vector<Bubble*> getAirs(int place);               // the topmost first, with hidden ones
Bubble* getAir(int place, AirType type);
Bubble* getBuildingFullAir(int place);  // the one that a tap on the building fires; null without one

}  // namespace homeMapHelper
