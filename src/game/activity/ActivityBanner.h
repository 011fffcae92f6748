#pragma once

// What is going on today, shown at the first entry. A step of the tutorial closes it.
namespace ActivityBanner {
void show(int activityId);  // today's contest: the limited match or the alliance's missions
void showAll();             // the list of everything that is advertised
bool isShown();
void close();
}  // namespace ActivityBanner
