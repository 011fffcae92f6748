#pragma once
#include <optional>
#include <string>
#include <vector>

struct ActivityEntry;

// The window of all activities, and the list of those that are open: what the server runs and what the client opens by
// its own rules, in the order of showing.
namespace ActivityMainLayer {

enum Type { All = -1, Normal, Operation, openService };  // path_type of the activity table

// ---- the open list. While the server's list is missing it is empty, and that one is asked for.
void updateActivityOpenList();
const std::vector<ActivityEntry>& getOpenList();  // good until the next call of any function here
bool checkIsVaildActivity(int activityId);
std::optional<ActivityEntry> getServerOpenInfoByActivityId(int activityId);
bool checkIsHaveTip(Type type = Normal);  // an open one has a reward or is new

// These two wait for the server's list when it is missing.
std::vector<ActivityEntry> getOpenListByActivityType(Type type);
bool isAnyOpen(Type type);

// The key in the settings under which a page keeps what this player has seen of it.
std::string getActivityCacheTag(int activityId);

// ---- the window; there is one at a time, and a new one takes the place of the old
void showType(Type type);
void show(int activityId, int para = 0);  // says so when that one isn't open; `para` is handed to its page
bool isShown();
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
void show(int activityId);  // today's contest: the limited match or the alliance's missions
void showAll();             // the list of everything that is advertised
bool isShown();
void close();
}  // namespace ActivityBanner
