#pragma once
#include <functional>
#include <optional>
#include <string>

#include "core/json.h"
#include "doors/frame.h"
#include "stage/node.h"

// The parts of the frame around every map. Each `create` gives a part for the surface root, `viewChangeShow` fits it to
// the map that shows; what a part offers does nothing while none is built.
namespace mainSurfaceMerryGoRound {  // announcements
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfaceMerryGoRound
namespace mainSurfaceMenu {  // along the bottom
stage::NodePtr create();
void viewChangeShow();
void showGatherIcon(const Value& push);  // an ally calls to a rally
void doGuildTipUpdate(bool haveTip);
void onTaskUpdate();  // counts the rewards that wait among the tasks
void updateMailTips(int unread);
}  // namespace mainSurfaceMenu
namespace mainSurfaceChat {  // the chat line and the buttons beside it
stage::NodePtr create();
void onUpdateTaskGuideHand();  // the player does something: no hint for the idle
std::string taskText();        // what the main task asks for and how far it is, with markup; "" without one
}  // namespace mainSurfaceChat
namespace mainSurfacePlayer {  // along the top
stage::NodePtr create();
std::optional<stage::Vec2> getPositionWorldSpace(int resource);  // of its counter's icon
void playHarvest(int resource);                                  // that icon bounces
void updateShowWithData_All();                                   // everything but the power
void updatePower();
void showPowerUpView(long long gain);  // tells of it; the bar shows the new power once that has flown there
void showExpUpView(long long gain);

// The buttons of features. The tutorial finds them by the names of their nodes.
}  // namespace mainSurfacePlayer
namespace mainSurfaceQueue {  // who builds
stage::NodePtr create();
void viewChangeShow();
void showChargeQueueTips();  // for 3 seconds: how long the hired queue stays

// The hired queue. These answer whether the part is built or not; times are in seconds.
long long chargeQueueEndTime();  // 0 when none was hired
bool haveChargeQueue();
// Whether it stays for longer than that; else offers to hire it for long enough.
bool checkAndTipsChargeQueue(long long needTime, std::function<void()> buySucceedCallback = {});
}  // namespace mainSurfaceQueue
namespace mainSurfacePosition {  // where the map is
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfacePosition
namespace mainSurfaceQueueWorld {  // who marches
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfaceQueueWorld
namespace mainSurfaceEventBar {  // at the right of the home city: what the camps, the institute and the hospital do
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfaceEventBar
namespace mainSurfaceAllianceInvite {
stage::NodePtr create();
void viewChangeShow();
bool isViewShowing();  // an invite is on the screen
}  // namespace mainSurfaceAllianceInvite
namespace mainKingWarLayer {  // the scores of the war for the throne: on the world map only
void viewChangeShow();
}

namespace mainSurfaceModeShow {
void mainScrfaceChangeView();  // fits every part to the map that shows
}
