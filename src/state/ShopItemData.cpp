/*
 * Fills a good from the tables: updateGood sets what is sold and updatePirce what it costs. When a
 * lookup finds nothing, the fields keep their earlier values.
 */
#include "state/ShopItemData.h"

#include "data/prices.h"
#include "data/tables.h"
#include "host/log.h"
#include "state/money.h"

ShopItemData::ShopItemData(int shopId, std::string shopType, std::optional<int> boughtToday)
    : Id(shopId), ShopType(std::move(shopType)), Config(g_data->shop.find(shopId)) {
    updateGood();
    updatePirce(boughtToday);
}

bool ShopItemData::costs(int costId) {
    const auto price = data::goodsPrice(costId);
    if (!price) return false;
    CostType = price->currency;
    // Taken as it is, without the factor that the setters apply.
    price_ = static_cast<int>(price->num);
    return true;
}

// A 5 from the tables is shown and charged as 50.
void ShopItemData::setPrice(int amount) { price_ = amount * data::priceUnit; }
void ShopItemData::setMaxPrice(int amount) { maxPrice_ = amount * data::priceUnit; }

void ShopItemData::updateGood() {
    if (!Config) return;
    const auto drops = gameTools::getDropGroupByDropIdArray({Config->commodity_data});
    if (drops.empty()) return host::warnOnce("drop error,pls check data: shop " + std::to_string(Id));
    if (drops.size() > 1) {
        host::warnOnce("商品drop里配置了多个符合条件的掉落物品，界面上只能显示一个！！ shop " + std::to_string(Id));
    }
    // Only the first drop is shown, even if several match.
    Type = drops.front().type;
    ItemConfigId = drops.front().id;
    Count = drops.front().num;
}

void ShopItemData::updatePirce(std::optional<int> boughtToday) {
    // The count matters because the price can differ from one purchase to the next.
    const auto price = Config ? data::shopPrice(*Config, boughtToday) : std::nullopt;
    if (!price) return;
    price_ = price->now;
    maxPrice_ = price->full;
    CostType = price->currency;
}
