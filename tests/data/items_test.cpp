/*
 * Checks how drop rows turn into things and amounts, and whether the item, equipment, shop and
 * chest tables agree with each other. The first three tests use a few rows of their own or a
 * single recipe, so their results can be worked out by hand. The others go through the game's
 * tables, and many look up one table's ids in another. Both kinds of fixture stand behind g_data,
 * which the tested functions read, so one must be alive before the first call.
 */
#include "data/items.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "core/Consts.h"
#include "tests/data/fixture.h"

namespace items_test {

using namespace data;

TEST(Drops, GiveWhatTheLevelAllows) {
    OwnTables tables;
    // The level bounds are inclusive and the two ranges meet without overlap: level 9 still gets
    // row 1, level 10 already gets row 2, and 51 lies beyond both and gives an empty list. An id
    // without a row throws instead.
    tables->drop.assign(
        {{.id = 1, .min_level = 1, .max_level = 9, .drop_data = {{2, 20701, 3, 10}, {1, 10100, 50, 10}}},
         {.id = 2, .min_level = 10, .max_level = 50, .drop_data = {{2, 20702, 1, 10}}}});
    EXPECT_EQ(expandDrops({1, 2}, 9), (std::vector<DropTriple>{{2, 20701, 3}, {1, 10100, 50}}));
    EXPECT_EQ(expandDrops({1, 2}, 10), (std::vector<DropTriple>{{2, 20702, 1}}));
    EXPECT_TRUE(expandDrops({1, 2}, 51).empty());
    EXPECT_THROW(expandDrops({3}, 1), std::runtime_error);
    // No level is passed here, and the entries of both rows count although no single level allows
    // both: 3 + 50 + 1 = 54.
    EXPECT_EQ(potionAmount({.drop = {1, 2}}), 54);
}

TEST(Drops, AreSummed) {
    OwnTables tables;
    tables->drop.assign(
        {{.id = 1, .drop_data = {{1, 12100, 20, 1}}}, {.id = 2, .drop_data = {{1, 12100, 5, 1}, {2, 52001, 1, 1}}}});
    // Each pair is a drop id and how often it is taken. Equal things merge into one entry: 3 * 20
    // + 2 * 5 = 70 of 12100, and 2 * 1 of 52001. The id 0 has no row but adds nothing instead of
    // throwing.
    EXPECT_EQ(summedDrops({{1, 3}, {2, 2}, {0, 9}}), (std::vector<DropTriple>{{1, 12100, 70}, {2, 52001, 2}}));
}

TEST(Composing, TakesWholeSets) {
    const Item_Combine recipe{.consume = {{1, 30101, 4}}};
    EXPECT_EQ(composeLimit(recipe, 3), 0);
    // A set needs 4 pieces, so 9 / 4 gives 2 and the ninth piece is left over. 1000 pieces would
    // make 250 sets, but the limit stops at 100.
    EXPECT_EQ(composeLimit(recipe, 9), 2);
    EXPECT_EQ(composeLimit(recipe, 1000), 100);
}

TEST(Items, InALeadersGiftsAreWorthLessThanADaysHarvest) {
    GameTables tables;
    constexpr int gold = 1, mine = 16;
    for (int level = 1; level <= 50; ++level)
        for (int box : {52106, 52107, 52108}) {
            // Amounts of all resources are added up in one sum without weighting, and that sum is
            // held against 24 times the gold output of the building at the same level.
            long long resources = 0;
            for (const DropTriple& thing : expandDrops(g_data->item.find(box)->drop, level)) {
                const Item& item = *g_data->item.find(thing.id);
                // A pack counts by its contents at this level: the number of packs times the
                // amount of its first drop. That drop must exist, since front() needs a list that
                // isn't empty.
                if (packedResource(item)) resources += thing.num * expandDrops(item.drop, level).front().num;
                if (thing.id >= 10100 && thing.id <= 10500) resources += thing.num;
            }
            EXPECT_GT(resources, 0) << box << " at " << level;
            EXPECT_LT(resources, 24 * outputOf(*buildAt(mine, level), gold)) << box << " at " << level;
        }
}

TEST(Items, OfTheGameStandForOneAmount) {
    GameTables tables;
    for (const Item& item : g_data->item) {
        SCOPED_TRACE(item.id);
        for (int level : {1, 50})
            if (item.item_num_show > 0) {
                const auto drops = expandDrops(item.drop, level);
                // The assertion ends the test here, because front() on an empty list would be
                // undefined.
                ASSERT_EQ(drops.size(), 1u);
                EXPECT_GT(drops.front().num, 0);
            }
        EXPECT_NO_THROW(expandDrops(item.drop, 1));
        // Zero stands for an item that can't be taken apart, so only other values need a drop row.
        if (item.decomposition) {
            EXPECT_TRUE(g_data->drop.find(item.decomposition));
        }
        EXPECT_GE(item.rank, 1);
        EXPECT_LE(item.rank, 6);
    }
    EXPECT_EQ(speedUpSeconds(*g_data->item.find(20702)), 3600);
    EXPECT_EQ(speedUpSeconds(*g_data->item.find(21107)), 300);
    EXPECT_EQ(packedResource(*g_data->item.find(20301)), 3);
    EXPECT_EQ(itemsOfFamilies({207, 208}).size(), 8u);
    EXPECT_EQ(seriesOf(*g_data->item.find(30101)).size(), 5u);
    EXPECT_EQ(cardsOf(1).size(), 9u);
}

TEST(Items, AreFoundWhereTheirWaysLead) {
    constexpr int meritShop = 5;                         // a tab of the shop
    constexpr int meteors[] = {230004, 230005, 230009};  // the drops of the meteor draw
    GameTables tables;
    const auto gives = [](int drop, int item) {
        const Drop* row = g_data->drop.find(drop);
        // A drop id without a row counts as giving nothing, so a bad reference shows up as a
        // failed expectation rather than a crash.
        return row && std::ranges::count(row->drop_data, item, &DropEntry::id) > 0;
    };
    for (const Item& item : g_data->item) {
        SCOPED_TRACE(item.id);
        const auto leadsTo = [&](int way) { return std::ranges::count(item.get_path, way) > 0; };
        const auto isSold = [&](const Shop& good) {
            return good.type == meritShop && gives(good.commodity_data, item.id);
        };
        if (leadsTo(Consts::ItemPathType::mofang)) {
            EXPECT_EQ(std::ranges::count(g_data->mill, item.id, &Mill::item), 1);
        }
        if (leadsTo(Consts::ItemPathType::dayfall)) {
            EXPECT_TRUE(std::ranges::any_of(meteors, [&](int drop) { return gives(drop, item.id); }));
        }
        if (leadsTo(Consts::ItemPathType::meritorious)) {
            EXPECT_TRUE(std::ranges::any_of(g_data->shop, isSold));
        }
    }
}

TEST(Equipment, OfEachLineIsLeftByTheRobbersToWhomItsWaysLead) {
    constexpr int weapon = 1;  // generals bring their own weapon
    GameTables tables;
    // Holds the ids of looted pieces and of everything reached from them through target_equip. The
    // walk stops at an id that is already in the set, which shares the work between pieces of one
    // line and would also end a circle.
    std::set<int> had;
    for (const Npc& npc : g_data->npc)
        for (const DropTriple& loot : expandDrops(npc.drop, 1)) {
            if (loot.type != Consts::DropType::Equipment) continue;
            const Equipment* piece = g_data->equipment.find(loot.id);
            while (piece && had.insert(piece->id).second) piece = g_data->equipment.find(piece->target_equip);
        }
    for (const Equipment& piece : g_data->equipment)
        if (piece.equip_type != weapon && std::ranges::count(piece.get_path, Consts::ItemPathType::world)) {
            EXPECT_TRUE(had.contains(piece.id)) << piece.id;
        }
}

TEST(Drops, OfABeastNameEachThingOnce) {
    GameTables tables;
    for (const Boss_npc_drop& band : g_data->boss_npc_drop) {
        std::set<int> named;
        // Ids are compared without their type, so two things of different types with the same id
        // would fail as well.
        for (const DropTriple& drop : expandDrops(band.boss_drop, 1))
            EXPECT_TRUE(named.insert(drop.id).second) << band.id << ": " << drop.id;
    }
}

TEST(Items, ThatTeachTheLordAreLeftByRobbers) {
    GameTables tables;
    for (const Item* book : itemsOfFamilies({Consts::UseItemType::EXP}))
        EXPECT_TRUE(std::ranges::any_of(g_data->npc, [book](const Npc& npc) {
            return std::ranges::count(expandDrops(npc.drop, 1), book->id, &DropTriple::id) > 0;
        })) << book->id;
}

TEST(Drops, OfTheGameHandOutOnlyWhatExists) {
    GameTables tables;
    for (const Drop& drop : g_data->drop)
        for (const DropEntry& entry : drop.drop_data) {
            // Types other than those tested here pass unchecked, so a new type with a table of its
            // own needs its own branch.
            if (entry.type <= 2) {
                EXPECT_TRUE(g_data->item.find(entry.id)) << drop.id << " gives item " << entry.id;
            }
            if (entry.type == 4) {
                EXPECT_TRUE(g_data->equipment.find(entry.id)) << drop.id << " gives equipment " << entry.id;
            }
            if (entry.type == 8) {
                EXPECT_TRUE(g_data->soldier.find(entry.id)) << drop.id << " gives soldier " << entry.id;
            }
        }
    for (const Item_Combine& recipe : g_data->item_combine) {
        EXPECT_TRUE(g_data->item.find(recipe.id)) << recipe.id;
        // Each recipe needs at least one consumed thing, as front() is taken without a check;
        // further ones are not looked at.
        EXPECT_TRUE(g_data->item.find(recipe.consume.front().id)) << recipe.id;
    }
    for (const Chest& card : g_data->chest)
        if (card.type == 1) {
            EXPECT_EQ(expandDrops({card.value}, 1).size(), 1u) << card.id;
        }
}

}  // namespace items_test
