#pragma once
#include "game/activity/ActivityPage.h"

// Pages of activities and marks of their tabs, by the table in activityPages.cpp.
namespace ActivityMainLayer {

NodePtr createSubActivityLayer(int activityId, const PageContext& context);  // null without a page
bool isTipByActivityId(int activityId);                                      // red dot: a reward or a free try waits
bool isNewByActivityId(int activityId);                                      // "new" mark: not seen yet

}  // namespace ActivityMainLayer
