/*
 * Checks the shop: which goods are listed, how the price climbs with the purchases of the day,
 * when the server is asked for prices, and when a purchase would exceed the protected stock.
 * SmallShop replaces the tables with a few rows, and the city's level then decides what can be
 * seen. The cost rows form steps by purchase number, linked to the goods through cost_id.
 */
#include <limits>

#include "core/Consts.h"
#include "host/clock.h"
#include "state/PlayerShop.h"
#include "state/ShopMarketData.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace shop_test {

// A shop with three goods. The city's level decides which are on sale.
struct SmallShop : OwnTables {
    SmallShop() {
        auto& t = *this;
        t->drop.assign({{.id = 1, .min_level = 1, .max_level = 99, .drop_data = {{2, 21401, 5, 0}}}});
        // Purchases 1 and 2 of a day fall into the first step, and from the third on the second
        // step applies at twice the cost.
        t->cost.assign({{.id = 1, .cost_id = 7, .min_count = 1, .max_count = 2, .cost_type = 7, .cost_num = 10},
                        {.id = 2, .cost_id = 7, .min_count = 3, .max_count = 99, .cost_type = 7, .cost_num = 20}});
        const auto good = [](int id, int tab, int priority, int minLevel) {
            return data::Shop{.id = id,
                              .type = tab,
                              .priority = priority,
                              .commodity_data = 1,
                              .cost_id = 7,
                              .if_onsale = 1,
                              .min_level = minLevel,
                              .max_level = 50};
        };
        t->shop.assign({good(11, 1, 2, 1), good(12, 1, 1, 1), good(13, 2, 3, 30)});
        // Item 501 refers to drop 2, which this shop lacks. A test that needs its content has to
        // fill in the drops itself.
        t->item.assign(
            {{.id = 501, .item_original_id = 201, .drop = {2}}, {.id = 502, .item_original_id = 201, .drop = {1, 2}}});
        t.ready();
    }
};

TEST(Shop, ThePriceFollowsTheNumberBoughtToday) {
    Play play;
    SmallShop tables;
    buildCity(5);
    give("PlayerShop", Json::array());
    const auto goods = g_playerShop->GetShopItemDataList();
    ASSERT_EQ(goods.size(), 2u);
    EXPECT_EQ(goods[0]->Id, 12) << "by priority";
    EXPECT_EQ(goods[0]->Count, 5);
    EXPECT_EQ(goods[0]->getPrice(), 100);
    EXPECT_EQ(goods[0]->getMaxPrice(), 200);

    // Two bought means that the next is the third, so the price goes from 100 to 200. The goods
    // fetched earlier must show this without a new list, and the unknown shop id must do no harm.
    give("PlayerShop", {{{"shop_id", "12"}, {"num", 2}}, {{"shop_id", 4711}, {"num", 2}}});
    EXPECT_EQ(goods[0]->getPrice(), 200) << "in a window's own hands";
    EXPECT_EQ(goods[1]->getPrice(), 100);

    EXPECT_FALSE(g_playerShop->GetShopItemDataByShopId(13));
    buildCity(30);
    // Good 13 goes on sale at level 30, the first level that its row allows.
    EXPECT_TRUE(g_playerShop->GetShopItemDataByShopId(13));
    EXPECT_EQ(g_playerShop->GetShopItemDataList(2).size(), 1u);
}

TEST(Shop, AsksOnceForAllPricesAndAgainOnANewDay) {
    Play play(aNewPlayer());
    SmallShop tables;
    buildCity(5);
    // Takes the count at this point, so requests made while the player was loaded don't matter.
    const auto asked = [&, before = play.server.count("data/index")] {
        return play.server.count("data/index") - before;
    };
    play.server.answers["data/index"] = [](auto&) { throw standin::Refused{2}; };
    EXPECT_EQ(g_playerShop->GetShopItemDataList().size(), 2u);
    g_playerShop->GetShopItemDataByShopId(11);
    // The refused request counts, and the second lookup must not repeat it.
    EXPECT_EQ(asked(), 1) << "a dead server delays the list once";

    give("PlayerShop", Json::array());
    give("PlayerMarket", {{"market_ids", {{"1", 5}, {"2", "6"}}}});
    EXPECT_EQ(g_shopMarketData->GetData()->market_ids.at(2), 6);
    EXPECT_EQ(asked(), 1);
    host::clock::advance(day);
    g_playerShop->GetData();
    g_shopMarketData->GetData();
    // On the new day each of the two models asks once more: 1 + 2 = 3, refused or not.
    EXPECT_EQ(asked(), 3);
}

TEST(Shop, WarnsOfWhatTheWarehouseWouldNotProtect) {
    Play play;
    SmallShop tables;
    tables->drop.assign({{.id = 1, .min_level = 1, .max_level = 99, .drop_data = {{1, 1, 10, 0}}},
                         {.id = 2, .min_level = 1, .max_level = 99, .drop_data = {{1, 1, 10, 0}}}});
    buildCity(5);
    give("Player", {{"id", 1}, {"gold", 9990}});
    // The item adds 10 gold. 9990 + 10 just reaches the limit of 10000 and needs no warning, while
    // 9991 + 10 = 10001 does.
    g_playerShop->protectedAmount = [](int) { return 10000; };
    EXPECT_FALSE(g_playerShop->IsShouldNoticeToBuyOrUse(501));
    give("Player", {{"id", 1}, {"gold", 9991}});
    EXPECT_TRUE(g_playerShop->IsShouldNoticeToBuyOrUse(501));
    EXPECT_FALSE(g_playerShop->IsShouldNoticeToBuyOrUse(502)) << "two drops tell no amount";
    EXPECT_FALSE(g_playerShop->IsShouldNoticeToBuyOrUse(999));
}

}  // namespace shop_test
