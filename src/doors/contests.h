#pragma once
#include "stage/node.h"

struct PageContext;

// Contests of players and alliances: archery, the board walk with its card game, the alliance's missions and the
// time-limited match. Each is a page of the activity window. `create` makes the page. The other functions tell
// whether its tab is marked, and never wait for the server. Fights on the world map that belong to the alliance's
// missions (the rebels, the jade, the strongholds) have windows of their own.
namespace activityArrowMatchView {
stage::NodePtr create(const PageContext& context);
}

namespace ActivityZhuanPanLayer {
stage::NodePtr create(const PageContext& context);
bool redPointShow();  // whether the die can be thrown
}  // namespace ActivityZhuanPanLayer

namespace ActivityAllianceMission {
stage::NodePtr create(const PageContext& context);  // `para` is the mission to show first
bool hasNewMission();
}  // namespace ActivityAllianceMission

namespace ActivityTimeLimitMatch {
stage::NodePtr create(const PageContext& context);
bool isNew();
}  // namespace ActivityTimeLimitMatch

// The window of the rebels who march at the alliance's fortress.
namespace ActivityHuangJinQiYi {
void show();
}

// The window of the hunt for jade.
namespace ActivityJadeMainLayer {
void open();
}

// The window that lists strongholds to take.
namespace strongholdFindView {
void open();
}
