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

// The frame around the maps: bars, buttons and lists over the home city, the world map and the battle maps.
//
// - Each part of the frame is a class that derives from `OverlayPart`. It is built once, when the game scene opens.
// - The functions below reach the parts. They do nothing while the part isn't built.
// - `changeMapScene` and `changeBattleScene` lead from map to map. After each change `viewChangeShow` of every part
//   adapts it to the new map.
// - Nobody knows which colours lie under the frame, so a caption always needs a ground. The styles `tile` and
//   `errand` bring one.
// - The lowest 34 points of the screen belong to the announcements.

// The current map, and the changes between the home city and the world map. The map changes behind clouds. `callback`
// runs when the new map is shown; at once if it is shown already.
namespace changeMapScene {

bool isChanging();  // whether such a change is running

// With `isInit` the map is shown at once, without clouds.
void changeToHome(bool isInit = false, std::function<void()> callback = {});
void changeToWorld(bool isInit = false, std::function<void()> callback = {});  // shows the player's castle

// Shows that tile of the world map, also from another map. The second function opens the menu of the element there too.
void gotoWorld_BigTileIndex(int x, int y, std::function<void()> callback = {});
void gotoWorldAndOpenInterface_BigTileIndex(int x, int y, std::function<void()> callback = {});
// Shows that building place of the home city, also from another map. The second function opens its menu too.
void gotoHome_Place(int place, std::function<void()> callback = {});
void gotoHomeAndOpenInterface_Place(int place, std::function<void()> callback = {});

}  // namespace changeMapScene

// The changes from any map to the battle map of a war. `changeMapScene` leads away from it. `callback` runs when the
// map is shown; at once if it is shown already.
namespace changeBattleScene {

// Shows the player's home on the battle map. The war's enter effect hides the change and closes every window; with
// `isInit` the map is shown at once.
void changeToWorld(data::War war, bool isInit = false, std::function<void()> callback = {});
// Builds the map again, because its land has changed.
void reloadMap(data::War war, std::function<void()> callback = {});

// Shows that tile. The second function opens the menu of the element there too, and changes the map behind clouds.
void gotoWorld_BigTileIndex(data::War war, int x, int y, std::function<void()> callback = {});
void gotoWorldAndOpenInterface_BigTileIndex(data::War war, int x, int y, std::function<void()> callback = {});

}  // namespace changeBattleScene

// Shows for a moment what the player has won: items in a row, and resources that fly to their counters.
namespace AwardsToast {
void show(const std::vector<data::DropTriple>& dropGroups);
}

// Rewards appear in the middle of the screen, one after the other, and fly into the bag.
namespace dropFlyEffect {

// The rewards come from the point `from` of the screen, by default from below. `blockTouch` blocks touches meanwhile.
void show(std::span<const data::DropTriple> drops, std::optional<stage::Vec2> from = {}, bool blockTouch = false);

}  // namespace dropFlyEffect

// Harvested resources fly from their building to the counter of the resource. `resource` is a Consts::AllCurrencyType
// from Gold to Iron; `weight` is the number of flying icons, from 3 to 10.
namespace harvestEffect_Fly {

void play(int resource, int place, double weight);  // does nothing when that place of the home city is empty

// A text that pops up over a building, rises and fades.
void playAirText(int place, const std::string& text);

}  // namespace harvestEffect_Fly

// ---- the parts of the frame

namespace mainSurfaceMenu {                 // the menu at the lower right
void closeGatherIcon();                     // hides the rally button
std::optional<stage::Vec2> getBagBtnPos();  // its middle on the screen; empty while the menu isn't built
void showJoinGuildTip();                    // for 20 seconds, if the player has no alliance
void hideJoinGuildTip();
// Asks the server whether the alliance has news, and shows or hides the dot on its button.
void onGuildTipUpdate(std::function<void()> finishCallback = {});
}  // namespace mainSurfaceMenu

namespace mainSurfaceChat {     // the chat line and the buttons beside it
void checkTaskGuideHandShow();  // points at the task line when the player has been idle; called every 12 seconds
void taskUpdate();              // updates the line with the next task
void createFindMosterHand();    // points at the search button for 10 seconds
void updateChatComponent();     // shows the last message and the number of new alliance messages
void setChatBarVisible(bool isVisible);
void viewChangeShow();
stage::Node* getActiveSkillBtn();  // null while the part isn't built
}  // namespace mainSurfaceChat

namespace mainSurfacePlayer {  // the bar at the top
void viewChangeShow();
void updateShowWithData_Res();
void updateShowWithData_Vip();
stage::Node* getWidget();  // the layout, whose buttons the tutorial finds by name; null while it isn't built
void hideSign();           // hides the button to sign in for today
void showActivityBtnEffect(bool isShow);
void updateCrossIcon();
}  // namespace mainSurfacePlayer

namespace mainSurfaceQueue {          // the two building queues
long long chargeQueueResidualTime();  // seconds for which the hired queue remains; 0 without one
void showBuyInterface_with_needTime(long long needTime, std::function<void()> buySucceedCallback = {});
// Offers `count` units of two days.
void showBuyInterface_with_needCount(long long count, std::function<void()> buySucceedCallback = {});
}  // namespace mainSurfaceQueue

namespace mainSurfacePosition {
void updateShow_bigTileIndex(int x, int y);  // the tile in the middle of the world map
}

namespace mainSurfaceQueueWorld {                         // the list of the player's marches
void simulationTouchQueue(const QueueServerData& march);  // does the same as a tap on the march's row
void updateQueueCostIcons();                              // after a change of the price of a speed-up

// The price of speeding up a march on a battle map. `icon` and `count` show it. When the player doesn't own the item,
// `shopId` is the good that has to be bought first.
struct SpeedCost {
    stage::NodePtr icon;
    long long count{};
    int shopId{};
};
SpeedCost getGuildWarSpeedCost();
}  // namespace mainSurfaceQueueWorld

namespace mainSurfaceEventBar {          // the chores at the right edge of the home city
void updateEventBarVisible(bool bAnim);  // shows or hides it as the map demands; with `bAnim` it slides in
void setEventBarVisible(bool bVisible);
}  // namespace mainSurfaceEventBar

namespace mainSurfaceAllianceInvite {
void clearAllInvites();  // for a player who has joined an alliance
}
