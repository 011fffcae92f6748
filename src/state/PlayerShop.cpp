/*
 * Keeps the purchases of the day and one shared object for each good of the shop table. The
 * objects are made once and then changed in place, so a window that holds one sees the new values.
 * A new list of purchases changes their prices through rebuild, and a new level of the city
 * changes their contents through goods. The lookups call GetData first, so that the counts of a
 * past day are replaced before a price is read.
 */
#include "state/PlayerShop.h"

#include "core/clock.h"
#include "data/tables.h"
#include "state/PlayerBuildMode.h"
#include "state/money.h"

PlayerShop::Ptr PlayerShop::GetData() {
    // rebuild notes the time of the store; a list from another day of the server counts as
    // missing.
    if (!held() || !g_clock->isSameDay(storedAt_, g_clock->getCurServerTime())) fetchForRead();
    return held();
}

void PlayerShop::rebuild(const std::vector<ShopPurchase>& purchases) {
    storedAt_ = g_clock->getCurServerTime();
    bought_.clear();
    // If a shop_id comes twice, the first entry wins.
    for (const ShopPurchase& purchase : purchases) bought_.try_emplace(purchase.shop_id, purchase.num);
    // This must follow the filling of bought_, which boughtToday reads. Goods missing from the
    // list are priced with an empty count.
    for (const ShopItemPtr& good : goods_) good->updatePirce(boughtToday(good->Config->id));
}

std::optional<int> PlayerShop::boughtToday(int shopId) const {
    const auto found = bought_.find(shopId);
    return found == bought_.end() ? std::nullopt : std::optional(found->second);
}

const std::vector<ShopItemPtr>& PlayerShop::goods(int level) {
    // The constructor of a good reads contents and price itself, so the update for a new level is
    // needed only on later calls.
    if (goods_.empty()) {
        for (const data::Shop& row : g_data->shop) {
            if (row.if_onsale <= 0) continue;
            goods_.push_back(std::make_shared<ShopItemData>(row.id, Consts::ShopType::NORMAL, boughtToday(row.id)));
            byId_[row.id] = goods_.back();
        }
        // Goods of equal priority keep the order of the table. byId_ holds pointers, so sorting
        // doesn't disturb it.
        std::ranges::stable_sort(goods_, {}, [](const ShopItemPtr& good) { return good->Config->priority; });
    } else if (level != level_) {
        for (const ShopItemPtr& good : goods_) good->updateGood();
    }
    level_ = level;
    return goods_;
}

std::vector<ShopItemPtr> PlayerShop::GetShopItemDataList(std::optional<int> tab) {
    GetData();  // prices change each day
    const int level = g_PlayerBuildMode->getMainCityBuilding_lv();
    std::vector<ShopItemPtr> list;
    for (const ShopItemPtr& good : goods(level))
        if (data::isOnSale(*good->Config, level) && (!tab || good->Config->type == *tab)) list.push_back(good);
    return list;
}

ShopItemPtr PlayerShop::GetShopItemDataByShopId(int shopId) {
    GetData();
    const int level = g_PlayerBuildMode->getMainCityBuilding_lv();
    // Called for its effect: it fills byId_ and brings the goods to the present level.
    goods(level);
    const auto found = byId_.find(shopId);
    return found != byId_.end() && data::isOnSale(*found->second->Config, level) ? found->second : nullptr;
}

bool PlayerShop::IsShouldNoticeToBuyOrUse(int itemId) {
    const data::Item* item = g_data->item.find(itemId);
    const int resource = item ? data::packedResource(*item) : 0;
    if (!resource) return false;
    const auto drops = gameTools::getDropGroupByDropIdArray(item->drop);
    // With no drop or several, the gain can't be told from one number, so the player isn't asked.
    if (drops.size() != 1) {
        host::warnOnce("found drops > 1: item " + std::to_string(itemId));
        return false;
    }
    // With 9000 in stock, 2000 in the item and 10000 protected, 11000 > 10000 asks the player; a
    // sum of exactly 10000 doesn't.
    return gameTools::getPlayerCurrencyCount(resource) + drops.front().num > protectedAmount(resource);
}
