#pragma once

// Things that the player owns or uses: the bag, the windows that use items, and the lists of ways to get more.
//
// Items, equipment and the lord's treasures are three models: state/BagMode.h, state/EquipmentlMode.h and
// state/MasterMode.h. `BagActions` uses things from the bag, `UseActions` spends items on running jobs and marches.
// The window that speeds up a job (`GeneralPropsLayer`) suggests items by state/speedUpPlan.h. The player can change
// the suggestion, and nothing is used before the player confirms it.

#include <functional>
#include <vector>

#include "core/Consts.h"
#include "core/json.h"
#include "data/values.h"
#include "stage/node.h"
#include "state/BagMode.h"

// The bag: items, materials, equipment and the lord's treasures.
namespace BagView {
void open();
void pickMaterial(std::function<void(int itemId)> picked);  // for the forge; closes after the choice
}  // namespace BagView

// Offers items from the bag and the shop that give more of a currency.
namespace UseResourceView {

void show(int currency, std::function<void()> gained = {});  // Consts::AllCurrencyType

}  // namespace UseResourceView

// Speeds up the job of a building with items from the bag.
namespace GeneralPropsLayer {

enum Job {  // the family of items that fits the job
    Build = Consts::UseItemType::Build,
    Soldier = Consts::UseItemType::Soldier,
    Health = Consts::UseItemType::Health,
    Study = Consts::UseItemType::Study,
    Trap = Consts::UseItemType::Trap
};

// `callback` runs after items were used. Nothing opens in the last minute of a job, or when the player has no fitting
// item. `ispddj` means that the player asked for the window: then it also opens in the last minute, and a message says
// that there is no fitting item.
void open(int place, Job job, std::function<void()> callback = {}, bool ispddj = false);

}  // namespace GeneralPropsLayer

// Uses several potions at once, for the lord's experience or for stamina.
namespace UsePropsLayer {

enum Potions { EXP = Consts::UseItemType::EXP, MOVE = Consts::UseItemType::MOVE };

// `used` runs after each use. The window stays open.
void createLayer(Potions potions, std::function<void()> used = {});

}  // namespace UsePropsLayer

// Spends items on running jobs and marches. Each function waits for the server and returns whether it agreed. By then
// the models hold the new state, and the player has been told of a refusal.
namespace UseActions {

constexpr int withStamina = -1;
bool useQuickItem(long long queueId, int itemId);  // speeds up a march on the shown map, then fetches the map anew
bool shopBuy(int shopId, int count);               // buys goods of the shop into the bag

}  // namespace UseActions

// Orders for things in the bag. Callbacks run only when the server has agreed.
namespace BagActions {

using Drops = std::vector<data::DropTriple>;

// Asks first when the warehouse wouldn't protect what the item gives.
void itemUse(int itemId, int count, std::function<void(const Drops& got)> done = {});
void shopBuy(int shopId, std::function<void()> done = {});  // buys one piece and uses it at once
void changePosition(std::function<void()> done = {});       // moves the castle to a random tile and shows it

// ---- questions before an item is used
bool isShield(int itemId);      // whether the item protects the city from attacks
bool refuseShield(int itemId);  // true for a newcomer, who is still protected; tells the player so

}  // namespace BagActions

// Rebuilds a castle that was burnt down, on another tile of the map.
namespace recastView {
void checkShowForInGame_haveGuide();  // in the tutorial: rebuilds at once
void checkShowForInGame_notGuide();   // otherwise: asks the player
void checkShowForPlayerDataChange();  // does one of the two when the player's record has changed
}  // namespace recastView

// The window in which the player types a gift code.
namespace RedeemCodeLayer {
void open();
}

// Lists the ways to get a thing, each with a button that leads there.
namespace itemPath {
enum Kind {  // kind of the thing
    Resource = Consts::DropType::Resource,
    Props = Consts::DropType::Props,
    General = Consts::DropType::General,
    Equipment = Consts::DropType::Equipment,
    MasterEquipment = Consts::DropType::MasterEquipment
};

// `go` runs before the player is led away. Most openers close themselves there.
void open(Kind kind, int id, std::function<void()> go = {});
// Opens above that node and stays open when the player follows a way. `closed` runs when it has left the screen.
void openOver(stage::Node& window, int itemId, std::function<void()> closed);
}  // namespace itemPath

void showThing(const data::DropTriple& thing);  // explains the thing; a tap beside the window closes it
// Asks how many pieces of an item the player wants to use.
void askHowMany(const PlayerItem& item, std::function<void(int itemId, int count)> use);
