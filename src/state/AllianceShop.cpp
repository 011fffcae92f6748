/*
 * Turns the alliance's stock into goods that the shop window can show. The model holds the
 * server's entries, and its rebuild() derives the goods from them, so the look-ups only read the
 * finished list.
 */
#include "state/AllianceShop.h"

#include "core/Consts.h"
#include "data/tables.h"
#include "host/fresh.h"

namespace {

// Empty when the tables lack the good or its price.
ShopItemPtr goodOf(const GuildShopEntry& entry) {
    const data::Alliance_shop* row = g_data->alliance_shop.find(entry.item_id);
    const auto good = std::make_shared<ShopItemData>();
    // The row is tested first because the price is read from it. A null result makes rebuild()
    // leave the entry out.
    if (!row || !good->costs(row->player_cost)) {
        host::warnOnce("no good or price in the alliance shop: " + std::to_string(entry.item_id));
        return nullptr;
    }
    good->Id = entry.id;
    good->Type = Consts::DropType::Props;
    // The entry's `item_id` names a row of the shop table; the item that the player gets comes
    // from that row.
    good->ItemConfigId = row->item_id;
    good->Count = entry.num;
    good->ShopType = Consts::ShopType::ALLIANCE_PLAYER;
    return good;
}

struct Stock : Model<std::vector<GuildShopEntry>> {
    Stock() : Model("GuildShop") {}

    void rebuild(const std::vector<GuildShopEntry>& entries) override {
        // The list is built anew, so goods that are no longer in stock disappear.
        goods.clear();
        for (const GuildShopEntry& entry : entries)
            if (ShopItemPtr good = goodOf(entry)) goods.push_back(std::move(good));
    }

    std::vector<ShopItemPtr> goods;
};
constinit host::Fresh<Stock> goodsOnOffer;

}  // namespace

namespace AllianceShop {

Model<std::vector<GuildShopEntry>>& stock() { return *goodsOnOffer; }

void reqBaseDataAsync(Answered done) { goodsOnOffer->request(std::move(done)); }

std::vector<ShopItemPtr> getShopItemList(bool isForceRefresh) {
    if (isForceRefresh) goodsOnOffer->RequestData();
    return goodsOnOffer->goods;
}

ShopItemPtr getShopItemDataByItemId(int itemId) {
    const auto found = std::ranges::find(goodsOnOffer->goods, itemId, &ShopItemData::ItemConfigId);
    return found == goodsOnOffer->goods.end() ? nullptr : *found;
}

}  // namespace AllianceShop
