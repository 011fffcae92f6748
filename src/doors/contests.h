#pragma once
#include "stage/node.h"

struct PageContext;

// The contests' pages of the activity window, and the marks of their tabs. No test waits for the server.
namespace activityArrowMatchView {
stage::NodePtr create(const PageContext& context);
}

namespace ActivityZhuanPanLayer {
stage::NodePtr create(const PageContext& context);
bool redPointShow();  // the die can be thrown
}  // namespace ActivityZhuanPanLayer

namespace ActivityAllianceMission {
stage::NodePtr create(const PageContext& context);  // its `para` is the mission to show first
bool hasNewMission();
}  // namespace ActivityAllianceMission

namespace ActivityTimeLimitMatch {
stage::NodePtr create(const PageContext& context);
bool isNew();
}  // namespace ActivityTimeLimitMatch

// The rebels who march at the alliance's fortress.
namespace ActivityHuangJinQiYi {
void show();
}

// The hunt for the jade.
namespace ActivityJadeMainLayer {
void open();
}

// Where a stronghold can be taken.
namespace strongholdFindView {
void open();
}
