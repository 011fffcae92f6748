/*
 * Checks prices, quick purchases and draws. Small cost tables with round numbers show how a price
 * is picked and scaled, while the game's tables are tested for goods that can be found and sold.
 * The helpers gemsFor and worthOf put a value in gems on the chest cards: the first takes it from
 * the shop, the second works out what the cards are expected to bring.
 */
#include "data/shops.h"

#include <map>

#include "core/Consts.h"
#include "data/items.h"
#include "data/prices.h"
#include "tests/data/fixture.h"

namespace shops_test {

using namespace data;

TEST(ShopPrice, FollowsThePurchasesOfTheDay) {
    OwnTables tables;
    // The columns that matter here are the cost id, the first and last purchase of the day, the
    // currency and the price. Rows of one cost id must follow each other without a gap, or some
    // purchase has no price.
    tables->cost.assign({{1, 77, 1, 2, 7, 5}, {2, 77, 3, 9, 14, 8}, {3, 2005, 1, 1, 7, 3}, {4, 2005, 2, 99, 7, 9}});
    tables.ready();
    const auto price = [](int cost, std::optional<int> bought) { return *shopPrice({.cost_id = cost}, bought); };

    // Goods cost ten times the number in their row. Without a count of purchases, the present
    // price comes from the first row, 5 * 10, and the full price from the last, 8 * 10.
    EXPECT_EQ(price(77, {}).now, 50);
    EXPECT_EQ(price(77, {}).full, 80);
    EXPECT_EQ(price(77, {}).currency, 14);
    EXPECT_EQ(price(77, 1).now, 50);
    EXPECT_EQ(price(77, 1).currency, 7);
    EXPECT_EQ(price(77, 3).now, 80);
    EXPECT_EQ(price(77, 50).now, 50) << "no row holds that purchase";
    EXPECT_EQ(price(2005, {}).now, 90) << "a shield costs three times its row";
    EXPECT_EQ(price(2005, {}).full, 270);
    EXPECT_EQ(price(2005, 1).now, 90) << "but for the later ones of a day";
    EXPECT_EQ(shopPrice({.cost_id = 78}, 0), std::nullopt);
}

TEST(Price, IsWholeInItsRowsButForGoods) {
    OwnTables tables;
    tables->cost.assign({{1, 77, 1, 2, 7, 5}, {2, 77, 3, 9, 14, 8}});
    tables.ready();
    EXPECT_EQ(priceOf(77)->num, 5);
    EXPECT_EQ(goodsPrice(77)->num, 50);
    EXPECT_EQ(priceOf(77, 3)->currency, 14);
    // The rows of 77 end at purchase 9. By contrast, priceOfRow goes by row id and answers a
    // missing row with an amount of 0.
    EXPECT_FALSE(priceOf(77, 10));
    EXPECT_EQ(priceOfRow(2).num, 8);
    EXPECT_EQ(priceOfRow(3).num, 0);
}

TEST(QuickBuy, FitsTheMainBuilding) {
    GameTables tables;
    EXPECT_EQ(quickBuy(1, 1)->id, 1);
    EXPECT_EQ(quickBuy(3, 9), nullptr);
    EXPECT_EQ(quickBuy(3, 10)->id, 3);
    EXPECT_EQ(marchGoods(marchSpeedUp)->shop_id, (Ints{2003, 2004}));
    EXPECT_EQ(marchGoods(battleMarchSpeedUp)->shop_id, (Ints{2077}));
}

TEST(Draws, ShowWhatTheLevelAndTheCounterGive) {
    GameTables tables;
    const auto board = wheelBoard(15);
    // Cells count from 1 but the board from 0, so board[1] below is cell 2. A board that is too
    // short makes at() throw.
    for (int cell = 1; cell <= 16; ++cell) EXPECT_EQ(board.at(cell - 1)->grid_id, cell);
    EXPECT_EQ(board[1]->drop, 1300002);
    EXPECT_EQ(wheelBoard(35)[1]->drop, 1300004);
    EXPECT_EQ(quickBuy(99, 1), nullptr);

    OwnTables own;
    own->astrology.assign({{.id = 1, .drop_group = 12, .max_count = 9, .chance = 10},
                           {.id = 2, .drop_group = 12, .min_count = 5, .max_count = 20, .chance = 1000},
                           {.id = 3, .drop_group = 12, .min_count = 8, .max_count = 20, .chance = 20000},
                           {.id = 4, .drop_group = 1, .max_count = 99, .chance = 10}});
    // Counter 0 lies only in the range of row 1, and 5 also in that of row 2. Row 4 belongs to
    // another group: its range would still cover 21, yet the hint there is 0.
    for (auto [counter, hint] : {std::pair(0, 1), {5, 3}, {9, 3}, {20, 3}, {21, 0}})
        EXPECT_EQ(meteorHint(counter), hint) << counter;
}

// The lowest price in gems for one piece; 0 for a thing that no shop sells.
double gemsFor(int type, int id) {
    constexpr int gems = 10700;
    if (id == gems) return 1;
    double lowest = 0;
    for (const Shop& good : g_data->shop) {
        // Only the first entry of a good's drop is valued. Every good in the shop needs a drop row
        // with at least one entry, because this is read before anything is filtered out.
        const DropEntry& sold = g_data->drop.find(good.commodity_data)->drop_data.front();
        if (sold.type != type || sold.id != id || !isOnSale(good, 30)) continue;
        const double price = static_cast<double>(shopPrice(good, {})->now) / sold.num;
        // Zero doubles as the mark for nothing found yet; without the test for it, std::min would
        // stay at 0.
        lowest = lowest == 0 ? price : std::min(lowest, price);
    }
    return lowest;
}

// The expected worth in gems of the cards that aren't `open` yet. `times` multiplies the next award.
double worthOf(const std::vector<const Chest*>& cards, unsigned open, int times,
               std::map<std::pair<unsigned, int>, double>& known) {
    // The entry is made before the recursion and filled at the end. That works because std::map
    // keeps `found` valid while others are inserted, and each deeper call has one more card open,
    // so it never meets its own unfinished entry.
    const auto [found, isNew] = known.try_emplace({open, times});
    if (!isNew) return found->second;
    double weights = 0, worth = 0;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        if (open >> i & 1) continue;
        const Chest& card = *cards[i];
        const bool award = card.type == 1;
        const DropEntry prize = award ? g_data->drop.find(card.value)->drop_data.front() : DropEntry{};
        weights += card.weight;
        // An award uses up the multiplier, any other card raises it. With an award worth 10 and a
        // doubling card of equal weight, drawing the award first brings 10 and the doubling card
        // first 20, so the result is 15. Once all cards are open the worth is 0.
        worth += card.weight * ((award ? times * prize.num * gemsFor(prize.type, prize.id) : 0) +
                                worthOf(cards, open | 1U << i, award ? 1 : times * card.value, known));
    }
    return found->second = weights > 0 ? worth / weights : 0;
}

TEST(Draws, CardsAreWorthLessThanTheyCost) {
    GameTables tables;
    constexpr int coins = 11400, jade = 11500, aThrow = 1000, nineCards = 255;
    const double price =
        aThrow * gemsFor(Consts::DropType::Resource, coins) + nineCards * gemsFor(Consts::DropType::Resource, jade);
    for (int chest = 1; chest <= 4; ++chest) {
        // The keys hold only the open cards and the multiplier, not the chest, so each chest needs
        // a fresh map.
        std::map<std::pair<unsigned, int>, double> known;
        const double worth = worthOf(cardsOf(chest), 0, 1, known);
        EXPECT_LT(worth, price) << chest;
        EXPECT_GT(worth, price / 2) << chest;
    }
}

TEST(ShopTables, SellWhatTheyCanPriceAndHandOver) {
    GameTables tables;
    for (const Quick_bug& list : tables->quick_bug)
        for (int id : list.shop_id) {
            const Shop* good = tables->shop.find(id);
            ASSERT_TRUE(good) << id;
            // Only the two ends of the level range are tried.
            EXPECT_TRUE(isOnSale(*good, list.min_level) && isOnSale(*good, list.max_level)) << id;
        }
    for (int city : {2001, 2002, 2003, 2004}) {
        EXPECT_FALSE(cityShop(city).empty());
        for (const Shop* good : cityShop(city))
            EXPECT_FALSE(isOnSale(*good, 20)) << "the normal shop would list " << good->id;
    }
}

}  // namespace shops_test
