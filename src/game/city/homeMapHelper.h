#pragma once
#include <vector>

#include "game/city/homeAir.h"

// What a building shows beside itself: effects, bubbles and the bar of a running job.
namespace homeMapHelper {

void updateShowForLocalData(const PlaceEntry& entry);  // brings them in line with the state of things
std::vector<Bubble*> getAirs(int place);               // those over it now, the topmost first, hidden ones too
Bubble* getAir(int place, AirType type);
Bubble* getBuildingFullAir(int place);  // the one that a tap on the building would mean

}  // namespace homeMapHelper
