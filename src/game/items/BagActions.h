#pragma once
#include <functional>
#include <vector>

#include "data/values.h"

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
