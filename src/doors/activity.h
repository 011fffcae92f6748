#pragma once
#include "data/activities.h"

// Activities: offers and contests that run for a time. Their code is in game/activity/, that of the contests in
// game/contests/.
//
// The window lists the open activities in a fixed order. The server runs most of them, and the client opens the others
// by its own rules. Each activity has a page, which derives from ActivityPage, and a row in
// game/activity/activityPages.cpp, which names the page and the tests for the red dot and the "new" mark of its tab.
//
// At the first entry of a day an advertisement greets the player. In played tests `Play::wait` closes it.
namespace ActivityMainLayer {

enum ActivityType { All = -1, Normal, Operation, openService };  // path_type of the activity table

bool checkIsVaildActivity(int activityId);        // whether it is open; false while the server's list is missing
bool checkIsHaveTip(ActivityType type = Normal);  // whether an open one has a red dot or is new
bool isAnyOpen(ActivityType type);                // waits for the server's list if it is missing

// A new window replaces an open one.
void showType(ActivityType type);
void show(data::ActivityId activity, int para = 0);  // shows a toast if it isn't open; `para` goes to its page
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

// The advertisement of today's activities. A step of the tutorial closes it.
namespace ActivityBanner {
void show(data::ActivityId contest);  // the limited match or the alliance's missions
void showAll();                       // the list of everything that is advertised
}  // namespace ActivityBanner
