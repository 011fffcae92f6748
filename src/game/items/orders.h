#pragma once
#include <map>

#include "doors/items.h"

// Requests that only the windows of this folder make. They work like those in `doors/items.h`.
namespace UseActions {

using ItemList = std::map<int, int>;  // item id -> count

bool useBuildItem(const ItemList& items, int place);
bool useSoldierItem(const ItemList& items, int place);
bool useTrapItem(const ItemList& items, int place);
bool useStudyItem(const ItemList& items, int scienceTypeId);
bool useHealthItem(const ItemList& items);
bool useItem(int itemId, int count);

}  // namespace UseActions

namespace BagActions {

void saleItem(long long treasureId, std::function<void()> done = {});
void setNew();  // tells the server that the player has seen what is new in the bag
// Asks first when the warehouse wouldn't protect what the item gives.
void askBeforeOverflow(int itemId, std::function<void()> goOn);

}  // namespace BagActions
