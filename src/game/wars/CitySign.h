#pragma once

// Signs the player up for the battle of a city in one of three ways, or moves an earlier sign-up there.
namespace CitySign {
void open(int cityId);
}
