#pragma once
#include <cstdint>

// The only access to any clock. Tests replace the time and play an hour in milliseconds.
namespace host::clock {

double wall();           // seconds since 1970, with a fraction
std::int64_t seconds();  // the same in whole seconds
double steady();         // seconds that never jump; for durations
void sleep(double seconds);

// Stops the clock: from now on only advance() moves it. `wall` is the first time.
void takeOver(double wall);
void advance(double seconds);
void release();
bool taken();

// Minutes by which this device's time zone is ahead of UTC at that time, including summer time.
int zoneMinutes(std::int64_t time);

}  // namespace host::clock
