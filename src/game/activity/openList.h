#pragma once
#include "doors/activity.h"
#include "state/ActivityData.h"

namespace ActivityMainLayer {

// The open list built anew, as far as it belongs into a window of that type. Never asks the server for its list.
std::vector<ActivityEntry> entriesOf(Type type);

}  // namespace ActivityMainLayer
