#pragma once
#include <map>

#include "doors/items.h"

// What only the windows of this folder ask the server for, in the manner of the door.
namespace UseActions {

using ItemList = std::map<int, int>;  // item id and count

bool useBuildItem(const ItemList& items, int place);
bool useSoldierItem(const ItemList& items, int place);
bool useTrapItem(const ItemList& items, int place);
bool useStudyItem(const ItemList& items, int scienceTypeId);
bool useHealthItem(const ItemList& items);
bool useItem(int itemId, int count);

}  // namespace UseActions

namespace BagActions {

void saleItem(long long treasureId, std::function<void()> done = {});
void setNew();                                                   // the player has looked into the bag
void askBeforeOverflow(int itemId, std::function<void()> goOn);  // when the warehouse would not protect what it gives

}  // namespace BagActions
