#pragma once
#include <map>

#include "doors/wars.h"

// The war of the camps: their capitals, and the cities between them.
namespace CityMap {

// What the windows above the open map tell it, or ask; nothing happens without one.
using GiftData = std::map<int, long long>;  // when a city's output was last fetched; missing: nothing is to be had
GiftData* GetGiftData();
void UpdateSign();

}  // namespace CityMap
