#pragma once
#include "data/activities.h"

// The window of all activities, and the list of those that are open: what the server runs and what the client opens by
// its own rules, in the order of showing.
namespace ActivityMainLayer {

enum ActivityType { All = -1, Normal, Operation, openService };  // path_type of the activity table

bool checkIsVaildActivity(int activityId);        // it is open; while the server's list is missing none is
bool checkIsHaveTip(ActivityType type = Normal);  // an open one has a reward or is new
bool isAnyOpen(ActivityType type);                // waits for the server's list when it is missing

// There is one window at a time, and a new one takes the place of the old.
void showType(ActivityType type);
void show(data::ActivityId activity, int para = 0);  // says so when that one isn't open; `para` is handed to its page
void close();

}  // namespace ActivityMainLayer

// The gift for staying online.
namespace ActivityLimitedReward {
void createLayer();
}

// The gifts for signing in day by day.
namespace activity_signAward {
void open();
}

// What is going on today, shown at the first entry. A step of the tutorial closes it.
namespace ActivityBanner {
void show(data::ActivityId contest);  // the limited match or the alliance's missions
void showAll();                       // the list of everything that is advertised
}  // namespace ActivityBanner
