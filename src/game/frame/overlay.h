#pragma once
#include <functional>
#include <optional>
#include <string>

#include "core/json.h"
#include "doors/frame.h"
#include "stage/node.h"

// The parts of the frame around the maps, as far as only the frame itself and the wiring need them. `create` makes a
// part for the surface root, `viewChangeShow` adapts it to the current map. All other functions do nothing while the
// part isn't built.
namespace mainSurfaceMerryGoRound {  // the announcements
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfaceMerryGoRound
namespace mainSurfaceMenu {  // the menu at the lower right
stage::NodePtr create();
void viewChangeShow();
void showGatherIcon(const Value& push);  // a member of the alliance has called a rally
void doGuildTipUpdate(bool haveTip);
void onTaskUpdate();  // shows the number of tasks whose reward can be taken
void updateMailTips(int unread);
}  // namespace mainSurfaceMenu
namespace mainSurfaceChat {  // the chat line and the buttons beside it
stage::NodePtr create();
void onUpdateTaskGuideHand();  // the player has touched the screen: hides the hint for idle players
std::string taskText();        // the main task and its progress, with markup; "" without one
}  // namespace mainSurfaceChat
namespace mainSurfacePlayer {  // the bar at the top
stage::NodePtr create();
std::optional<stage::Vec2> getPositionWorldSpace(int resource);  // the icon of the resource's counter
void playHarvest(int resource);                                  // makes that icon bounce
void updateShowWithData_All();                                   // updates everything except the power
void updatePower();
void showPowerUpView(long long gain);  // shows the gain; the bar shows the new power when the animation ends
void showExpUpView(long long gain);
}  // namespace mainSurfacePlayer
namespace mainSurfaceQueue {  // the two building queues
stage::NodePtr create();
void viewChangeShow();
void showChargeQueueTips();  // shows for 3 seconds how long the hired queue remains

// The hired queue. These functions also work while the part isn't built. Times are in seconds.
long long chargeQueueEndTime();  // 0 when none is hired
bool haveChargeQueue();
// Whether the hired queue remains for longer than `needTime`. If not, offers to hire it for long enough.
bool checkAndTipsChargeQueue(long long needTime, std::function<void()> buySucceedCallback = {});
}  // namespace mainSurfaceQueue
namespace mainSurfacePosition {  // the coordinates in the middle of the world map
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfacePosition
namespace mainSurfaceQueueWorld {  // the list of the player's marches
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfaceQueueWorld
namespace mainSurfaceEventBar {  // the chores at the right edge of the home city
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfaceEventBar
namespace mainSurfaceAllianceInvite {
stage::NodePtr create();
void viewChangeShow();
bool isViewShowing();  // whether an invitation is on the screen
}  // namespace mainSurfaceAllianceInvite
namespace mainKingWarLayer {  // the scores of the war for the throne, on the world map only
void viewChangeShow();
}

namespace mainSurfaceModeShow {
void mainScrfaceChangeView();  // adapts every part to the current map
}
