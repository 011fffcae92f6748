#pragma once
#include <optional>

#include "doors/activity.h"
#include "state/ActivityData.h"

namespace ActivityMainLayer {

// ---- the list of open activities. While the server's list is missing, it is empty, and the server's list is fetched.
void updateActivityOpenList();
const std::vector<ActivityEntry>& getOpenList();  // valid until the next call of a function of this file
std::optional<ActivityEntry> getServerOpenInfoByActivityId(int activityId);

// These build the list anew, limited to the activities of a window of that type.
std::vector<ActivityEntry> entriesOf(ActivityType type);                  // never asks the server
std::vector<ActivityEntry> getOpenListByActivityType(ActivityType type);  // waits for a missing list

// The key in the settings that remembers what this player has seen of an activity.
std::string getActivityCacheTag(int activityId);

}  // namespace ActivityMainLayer
