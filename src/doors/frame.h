#pragma once
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/json.h"
#include "data/values.h"
#include "data/wars.h"
#include "kit/ui.h"
#include "stage/geometry.h"
#include "stage/node.h"
#include "state/map/mapRecords.h"
#include "state/map/mapStatus.h"

// Which map the game shows, and the way between the home city and the world. A way leads behind clouds; `callback`
// comes when the player has arrived, at once where he is there already.
namespace changeMapScene {

bool isChanging();  // the clouds of a way between home and world are on the screen

// With isInit the map stands there at once, without clouds.
void changeToHome(bool isInit = false, std::function<void()> callback = {});
void changeToWorld(bool isInit = false, std::function<void()> callback = {});  // at the player's castle

// Shows that tile of the world map, from wherever the player is; the second one opens the menu of what stands there.
void gotoWorld_BigTileIndex(int x, int y, std::function<void()> callback = {});
void gotoWorldAndOpenInterface_BigTileIndex(int x, int y, std::function<void()> callback = {});
// Shows that building place of the home city, from wherever the player is; the second one opens its menu.
void gotoHome_Place(int place, std::function<void()> callback = {});
void gotoHomeAndOpenInterface_Place(int place, std::function<void()> callback = {});

}  // namespace changeMapScene

// The ways into the map of a war, from any other; `changeMapScene` leads out again. `callback` comes when the map
// stands, at once where it does already.
namespace changeBattleScene {

// To the player's home there, behind the war's enter effect, which closes every window. With isInit at once.
void changeToWorld(data::War war, bool isInit = false, std::function<void()> callback = {});
void reloadMap(data::War war, std::function<void()> callback = {});  // the same although it shows: the land has changed

// Shows that tile; the second one opens the menu of what stands there, and comes behind clouds.
void gotoWorld_BigTileIndex(data::War war, int x, int y, std::function<void()> callback = {});
void gotoWorldAndOpenInterface_BigTileIndex(data::War war, int x, int y, std::function<void()> callback = {});

}  // namespace changeBattleScene

// Tells for a moment what the player has just won: things in a row, resources that fly to their counters.
namespace AwardsToast {
void show(const std::vector<data::DropTriple>& dropGroups);
}

// Gains that appear in the middle of the screen, one after the other, and fly into the bag.
namespace dropFlyEffect {

// From a place on the screen, by default from below. `blockTouch`: the player can do nothing meanwhile.
void show(std::span<const data::DropTriple> drops, std::optional<stage::Vec2> from = {}, bool blockTouch = false);

}  // namespace dropFlyEffect

// What was harvested flies from its building to the counter of that resource. Resources are Consts::AllCurrencyType,
// Gold to Iron; the weight says how many icons fly, 3 to 10.
namespace harvestEffect_Fly {

void play(int resource, int place, double weight);  // nothing without a building at that place of the home city

// A text that pops up over a building, rises and fades.
void playAirText(int place, const std::string& text);

}  // namespace harvestEffect_Fly

// ---- the parts of the frame around every map. What they offer does nothing while they aren't built

namespace mainSurfaceMenu {                 // along the bottom
void closeGatherIcon();                     // the rallies were seen
std::optional<stage::Vec2> getBagBtnPos();  // on the screen; nothing while the menu isn't there
void showJoinGuildTip();                    // reminds a player without an alliance, for 20 seconds
void hideJoinGuildTip();
// Asks whether the alliance has news, and marks its button.
void onGuildTipUpdate(std::function<void()> finishCallback = {});
}  // namespace mainSurfaceMenu

namespace mainSurfaceChat {     // the chat line and the buttons beside it
void checkTaskGuideHandShow();  // the home city asks every 12 seconds: a hint for who has been idle
void taskUpdate();              // the line with the next task
void createFindMosterHand();    // points at the search button for 10 seconds
void updateChatComponent();     // shows what was said last, and how much of the alliance's talk is new
void setChatBarVisible(bool isVisible);
void viewChangeShow();
stage::Node* getActiveSkillBtn();  // nothing while there is none
}  // namespace mainSurfaceChat

namespace mainSurfacePlayer {  // along the top
void viewChangeShow();
void updateShowWithData_Res();
void updateShowWithData_Vip();
stage::Node* getWidget();  // the bar's layout, whose buttons the tutorial finds by name; nothing while it isn't there
void hideSign();           // the player has signed in for today
void showActivityBtnEffect(bool isShow);
void updateCrossIcon();
}  // namespace mainSurfacePlayer

namespace mainSurfaceQueue {          // who builds
long long chargeQueueResidualTime();  // of the hired queue, in seconds; 0 when none was hired
void showBuyInterface_with_needTime(long long needTime, std::function<void()> buySucceedCallback = {});
void showBuyInterface_with_needCount(long long count, std::function<void()> buySucceedCallback = {});  // of two days
}  // namespace mainSurfaceQueue

namespace mainSurfacePosition {
void updateShow_bigTileIndex(int x, int y);  // the world map was moved: this tile is in the middle
}

namespace mainSurfaceQueueWorld {                         // who marches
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
void updateEventBarVisible(bool bAnim);  // shows it where it belongs; with bAnim it comes in from the side
void setEventBarVisible(bool bVisible);
}  // namespace mainSurfaceEventBar

namespace mainSurfaceAllianceInvite {
void clearAllInvites();  // the player has an alliance
}
