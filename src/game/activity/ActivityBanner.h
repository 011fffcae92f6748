#pragma once

// What is going on today, shown at the first entry.
namespace ActivityBanner {
void show(int activityId);
void showAll();  // the list of everything that is open
}  // namespace ActivityBanner
