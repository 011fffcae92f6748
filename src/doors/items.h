#pragma once
#include <functional>
#include <map>
#include <vector>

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

// `itemType` is the job: Build, Soldier, Trap, Study or Health of Consts::UseItemType. `callback` runs after items were
// used. With `ispddj` the player is told when he has none that fit; else nothing opens then.
void open(int place, int itemType, std::function<void()> callback = {}, bool ispddj = false);

}  // namespace GeneralPropsLayer

// Uses several potions at once: for the lord's experience or for stamina.
namespace UsePropsLayer {

// `itemType` is EXP or MOVE of Consts::UseItemType; `used` runs after each use, while the window stays.
void createLayer(int itemType, std::function<void()> used = {});

}  // namespace UsePropsLayer

// Spends items on what is under way. Every function waits for the server and tells whether it agreed; the models show
// the new state by then. What the server refuses has been said to the player.
namespace UseActions {

using ItemList = std::map<int, int>;  // item id and count

bool useBuildItem(const ItemList& items, int place);
bool useSoldierItem(const ItemList& items, int place);
bool useTrapItem(const ItemList& items, int place);
bool useStudyItem(const ItemList& items, int scienceTypeId);
bool useHealthItem(const ItemList& items);

constexpr int withStamina = -1;
bool useQuickItem(long long queueId, int itemId);  // on a march of the map that shows, which is asked anew
bool useItem(int itemId, int count);
bool shopBuy(int shopId, int count);  // into the bag

}  // namespace UseActions

// What a player does with the things in the bag. Callbacks come only when the server has agreed.
namespace BagActions {

using Drops = std::vector<data::DropTriple>;

// Asks first when the warehouse would not protect what the item gives.
void itemUse(int itemId, int count, std::function<void(const Drops& got)> done = {});
void shopBuy(int shopId, std::function<void()> done = {});  // one piece, used at once
void saleItem(long long treasureId, std::function<void()> done = {});
void changePosition(std::function<void()> done = {});  // moves the castle to some tile and goes there
void setNew();                                         // the player has looked into the bag

// ---- questions before an item is used
bool isShield(int itemId);      // keeps attackers off the city
bool refuseShield(int itemId);  // tells a newcomer that he needs none yet; true: he may not use it
void askBeforeOverflow(int itemId, std::function<void()> goOn);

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
// `go` is called before the player is led away: the opener closes itself with it, as a rule.
void open(int dropType, int configId, std::function<void()> go = {});
// Above that node, and it stays when the player follows a way; `closed` hears when it has left the screen.
void openOver(stage::Node& window, int itemId, std::function<void()> closed);
}  // namespace itemPath

void showThing(const data::DropTriple& thing);  // what it is; a tap beside it closes the window
// Asks how many pieces of an item are to be used.
void askHowMany(const PlayerItem& item, std::function<void(int itemId, int count)> use);
