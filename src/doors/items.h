#pragma once
#include <functional>
#include <vector>

#include "core/Consts.h"
#include "core/json.h"
#include "data/values.h"
#include "stage/node.h"
#include "state/BagMode.h"

// What the player owns: items, materials, equipment, the lord's treasures.
namespace BagView {
void open();
void pickMaterial(std::function<void(int itemId)> picked);  // one to compose from: the bag closes with the choice
}  // namespace BagView

// Items of the bag and the shop, used where a currency has run short.
namespace UseResourceView {

void show(int currency, std::function<void()> gained = {});  // Consts::AllCurrencyType

}  // namespace UseResourceView

// Speeds up the job of a building with items from the bag.
namespace GeneralPropsLayer {

enum Job {  // whose items serve it
    Build = Consts::UseItemType::Build,
    Soldier = Consts::UseItemType::Soldier,
    Health = Consts::UseItemType::Health,
    Study = Consts::UseItemType::Study,
    Trap = Consts::UseItemType::Trap
};

// `callback` runs after items were used. With `ispddj` the player is told when he has none that fit; else nothing opens
// then.
void open(int place, Job job, std::function<void()> callback = {}, bool ispddj = false);

}  // namespace GeneralPropsLayer

// Uses several potions at once: for the lord's experience or for stamina.
namespace UsePropsLayer {

enum Potions { EXP = Consts::UseItemType::EXP, MOVE = Consts::UseItemType::MOVE };

void createLayer(Potions potions, std::function<void()> used = {});  // `used` runs after each use: the window stays

}  // namespace UsePropsLayer

// Spends items on what is under way. Every function waits for the server and tells whether it agreed; the models show
// the new state by then. What the server refuses has been said to the player.
namespace UseActions {

constexpr int withStamina = -1;
bool useQuickItem(long long queueId, int itemId);  // on a march of the map that shows, which is asked anew
bool shopBuy(int shopId, int count);               // into the bag

}  // namespace UseActions

// What a player does with the things in the bag. Callbacks come only when the server has agreed.
namespace BagActions {

using Drops = std::vector<data::DropTriple>;

// Asks first when the warehouse would not protect what the item gives.
void itemUse(int itemId, int count, std::function<void(const Drops& got)> done = {});
void shopBuy(int shopId, std::function<void()> done = {});  // one piece, used at once
void changePosition(std::function<void()> done = {});       // moves the castle to some tile and goes there

// ---- questions before an item is used
bool isShield(int itemId);      // keeps attackers off the city
bool refuseShield(int itemId);  // tells a newcomer that he needs none yet; true: he may not use it

}  // namespace BagActions

// What happens to a player whose castle was burnt off the map: it is built up again on some other tile.
namespace recastView {
void checkShowForInGame_haveGuide();  // in the tutorial: moved at random, at once
void checkShowForInGame_notGuide();   // else he is asked
void checkShowForPlayerDataChange();  // either, whenever his record has come anew in the game
}  // namespace recastView

// Where a gift code is typed in.
namespace RedeemCodeLayer {
void open();
}

// Where to get a thing: a row for each way, whose button leads there.
namespace itemPath {
enum Kind {  // of thing
    Resource = Consts::DropType::Resource,
    Props = Consts::DropType::Props,
    General = Consts::DropType::General,
    Equipment = Consts::DropType::Equipment,
    MasterEquipment = Consts::DropType::MasterEquipment
};

// `go` is called before the player is led away: the opener closes itself with it, as a rule.
void open(Kind kind, int id, std::function<void()> go = {});
// Above that node, and it stays when the player follows a way; `closed` hears when it has left the screen.
void openOver(stage::Node& window, int itemId, std::function<void()> closed);
}  // namespace itemPath

void showThing(const data::DropTriple& thing);  // what it is; a tap beside it closes the window
// Asks how many pieces of an item are to be used.
void askHowMany(const PlayerItem& item, std::function<void(int itemId, int count)> use);
