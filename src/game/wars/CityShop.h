#pragma once

// The shop of a contested city.
namespace CityShop {
void open(int cityId);  // 2001 to 2004
}
