#pragma once

// A contested city: who holds it, what it gives, and the way to its sign-up or battle.
namespace CityShow {
void open(int cityId);
}
