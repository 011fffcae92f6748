#pragma once

// The window of all activities.
namespace ActivityMainLayer {
void show(int activityId);  // says so when that one isn't open
}
