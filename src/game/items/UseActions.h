#pragma once
#include <map>

#include "core/json.h"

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
