#pragma once
#include <functional>
#include <optional>

#include "core/json.h"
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
void closeGatherIcon();
std::optional<stage::Vec2> getBagBtnPos();  // on the screen; nothing while the menu isn't there
void showJoinGuildTip();                    // reminds a player without an alliance, for 20 seconds
void hideJoinGuildTip();
// Asks whether the alliance has news, and marks its button.
void onGuildTipUpdate(std::function<void()> finishCallback = {});
void doGuildTipUpdate(bool haveTip);
void onTaskUpdate();  // counts the rewards that wait among the tasks
void updateMailTips(int unread);
}  // namespace mainSurfaceMenu
namespace mainSurfaceChat {  // the chat line and the buttons beside it
stage::NodePtr create();
void viewChangeShow();
void onUpdateTaskGuideHand();   // the player does something: no hint for the idle
void checkTaskGuideHandShow();  // the home city asks every 12 seconds: a hint for who has been idle
void createFindMosterHand();    // points at the search button for 10 seconds
}  // namespace mainSurfaceChat
namespace mainSurfacePlayer {  // along the top
stage::NodePtr create();
void viewChangeShow();
std::optional<stage::Vec2> getPositionWorldSpace(int resource);  // of its counter's icon
void playHarvest(int resource);                                  // that icon bounces
void updateShowWithData_All();                                   // everything but the power
void updateShowWithData_Res();
void updateShowWithData_Vip();
void updatePower();
void showPowerUpView(long long gain);  // tells of it; the bar shows the new power once that has flown there
void showExpUpView(long long gain);
}  // namespace mainSurfacePlayer
namespace mainSurfaceQueue {  // who builds
stage::NodePtr create();
void viewChangeShow();
void showChargeQueueTips();  // for 3 seconds: how long the hired queue stays

// The hired queue. These answer whether the part is built or not; times are in seconds.
long long chargeQueueEndTime();  // 0 when none was hired
long long chargeQueueResidualTime();
bool haveChargeQueue();
// Whether it stays for longer than that; else offers to hire it for long enough.
bool checkAndTipsChargeQueue(long long needTime, std::function<void()> buySucceedCallback = {});
void showBuyInterface_with_needTime(long long needTime, std::function<void()> buySucceedCallback = {});
void showBuyInterface_with_needCount(long long count, std::function<void()> buySucceedCallback = {});  // of two days
}  // namespace mainSurfaceQueue
namespace mainSurfacePosition {  // where the map is
stage::NodePtr create();
void viewChangeShow();
void updateShow_bigTileIndex(int x, int y);  // the world map was moved: this tile is in the middle
}  // namespace mainSurfacePosition
namespace mainSurfaceQueueWorld {  // who marches
stage::NodePtr create();
void viewChangeShow();
}  // namespace mainSurfaceQueueWorld
namespace mainSurfaceEventBar {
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
