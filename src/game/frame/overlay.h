#pragma once
#include <optional>

#include "core/json.h"
#include "stage/node.h"

// The parts of the frame around every map. Each `create` gives a part for the surface root; what else a part offers
// does nothing while none is shown.
namespace mainSurfaceMerryGoRound {  // announcements
stage::NodePtr create();
}
namespace mainSurfaceMenu {  // along the bottom
stage::NodePtr create();
void showGatherIcon(const Value& push);     // an ally calls to a rally
void closeGatherIcon();
std::optional<stage::Vec2> getBagBtnPos();  // on the screen; nothing while the menu isn't there
}  // namespace mainSurfaceMenu
namespace mainSurfaceChat {  // the chat line and the buttons beside it
stage::NodePtr create();
void onUpdateTaskGuideHand();  // the player does something: no hint for the idle
void createFindMosterHand();   // points at the search button for 10 seconds
}  // namespace mainSurfaceChat
namespace mainSurfacePlayer {  // along the top
stage::NodePtr create();
std::optional<stage::Vec2> getPositionWorldSpace(int resource);  // of its counter's icon
void playHarvest(int resource);                                  // that icon bounces
}  // namespace mainSurfacePlayer
namespace mainSurfaceQueue {  // who builds
stage::NodePtr create();
}
namespace mainSurfacePosition {  // where the map is
stage::NodePtr create();
}
namespace mainSurfaceQueueWorld {  // who marches
stage::NodePtr create();
}
namespace mainSurfaceEventBar {
stage::NodePtr create();
}
namespace mainSurfaceAllianceInvite {
stage::NodePtr create();
}
