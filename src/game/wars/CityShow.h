#pragma once

// The window of a contested city, with its holder, its output, and a button to its sign-up or battle.
namespace CityShow {
void open(int cityId);
}
