#pragma once

// The war of the camps.
namespace CityMap {
void open();
}
