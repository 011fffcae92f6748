#pragma once
#include <cstdint>

// The only door to any clock. A test puts its own time behind it and plays an hour in milliseconds.
namespace host::clock {

double wall();           // seconds since 1970, with a fraction
std::int64_t seconds();  // the same in whole seconds
double steady();         // seconds that never jump; for durations
void sleep(double seconds);

// From now on time stands still but for advance(); `wall` is where it starts.
void takeOver(double wall);
void advance(double seconds);
void release();
bool taken();

// Minutes east of Greenwich, where this device is, at that time of a year with summer time or without.
int zoneMinutes(std::int64_t time);

}  // namespace host::clock
