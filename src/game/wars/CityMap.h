#pragma once
#include <map>

#include "doors/wars.h"

// The map of the three camps, with their capitals and the cities between them.
namespace CityMap {

// ---- for the windows above the map; these do nothing while the map isn't open
using GiftData = std::map<int, long long>;  // city -> time of the last collection; cities without output are missing
GiftData* GetGiftData();
void UpdateSign();

}  // namespace CityMap
