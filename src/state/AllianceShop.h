#pragma once
#include "state/ShopItemData.h"
#include "state/model.h"

// A good in the alliance's stock, an entry of "GuildShop".
struct GuildShopEntry {
    long long id{};
    int item_id{}, num{};
};

// The goods that members can buy from the alliance's stock with their own honour.
namespace AllianceShop {

Model<std::vector<GuildShopEntry>>& stock();  // the shop window follows its `changed`
void reqBaseDataAsync(Answered done = {});

// One good for each entry in stock. With `isForceRefresh` the stock is fetched first, and the call waits for it.
std::vector<ShopItemPtr> getShopItemList(bool isForceRefresh = false);
ShopItemPtr getShopItemDataByItemId(int itemId);  // first good with that item; null when it is sold out

}  // namespace AllianceShop
