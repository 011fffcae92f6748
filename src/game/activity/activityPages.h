#pragma once
#include "game/activity/ActivityPage.h"

// Which page an activity has, and when its tab is marked: the table in activityPages.cpp.
namespace ActivityMainLayer {

NodePtr createSubActivityLayer(int activityId, const PageContext& context);  // nothing for one without a page
bool isTipByActivityId(int activityId);                                      // something waits there
bool isNewByActivityId(int activityId);                                      // the player hasn't seen it yet

}  // namespace ActivityMainLayer
