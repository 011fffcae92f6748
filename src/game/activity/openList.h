#pragma once
#include <optional>

#include "doors/activity.h"
#include "state/ActivityData.h"

namespace ActivityMainLayer {

// ---- the open list. While the server's list is missing it is empty, and that one is asked for.
void updateActivityOpenList();
const std::vector<ActivityEntry>& getOpenList();  // good until the next call of any function here
std::optional<ActivityEntry> getServerOpenInfoByActivityId(int activityId);

// Built anew, as far as it belongs into a window of that type.
std::vector<ActivityEntry> entriesOf(ActivityType type);                  // never asks the server for its list
std::vector<ActivityEntry> getOpenListByActivityType(ActivityType type);  // waits for it when it is missing

// The key in the settings under which a page keeps what this player has seen of it.
std::string getActivityCacheTag(int activityId);

}  // namespace ActivityMainLayer
