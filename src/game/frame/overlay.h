#pragma once
#include <functional>
#include <optional>

#include "core/json.h"
#include "stage/node.h"

struct QueueServerData;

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
void taskUpdate();              // the line with the next task
void createFindMosterHand();    // points at the search button for 10 seconds
void updateChatComponent();     // shows what was said last, and how much of the alliance's talk is new
void setChatBarVisible(bool isVisible);
stage::Node* getActiveSkillBtn();  // nothing while there is none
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

// The buttons of features. The tutorial finds them by the names of their nodes.
stage::Node* getWidget();  // the bar's layout; nothing while it isn't there
void hideSign();           // the player has signed in for today
void showActivityBtnEffect(bool isShow);
void updateCrossIcon();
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
void simulationTouchQueue(const QueueServerData& march);  // as a tap on its row, whether it has one or not
void updateQueueCostIcons();                              // what speeding up costs has changed
// What it costs to speed up a march on a battle map: `icon` shows it and `count` says how much. Without the item in the
// bag `shopId` is the good to buy first.
struct SpeedCost {
    stage::NodePtr icon;
    long long count{};
    int shopId{};
};
SpeedCost getGuildWarSpeedCost();
}  // namespace mainSurfaceQueueWorld
namespace mainSurfaceEventBar {  // at the right of the home city: what the camps, the institute and the hospital do
stage::NodePtr create();
void viewChangeShow();
void updateEventBarVisible(bool bAnim);  // shows it where it belongs; with bAnim it comes in from the side
void setEventBarVisible(bool bVisible);
}  // namespace mainSurfaceEventBar
namespace mainSurfaceAllianceInvite {
stage::NodePtr create();
void viewChangeShow();
bool isViewShowing();    // an invite is on the screen
void clearAllInvites();  // the player has an alliance
}  // namespace mainSurfaceAllianceInvite
namespace mainKingWarLayer {  // the scores of the war for the throne: on the world map only
void viewChangeShow();
}

namespace mainSurfaceModeShow {
void mainScrfaceChangeView();  // fits every part to the map that shows
}
