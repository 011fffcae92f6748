/*
 * Checks the lookups for prices, building levels and menus, and then the game's building data as a
 * whole. The first tests fill small tables by hand through OwnTables, so that each rule shows in a
 * few rows. The later ones load the real tables and walk them, which catches broken links, prices
 * that fall and buildings that can't be reached. Most rest on the numbering of the rows: the kind
 * of building times 1000 plus its level.
 */
#include "data/buildings.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "tests/data/fixture.h"

namespace buildings_test {

using namespace data;

TEST(Cost, TakesTheRowForTheCount) {
    OwnTables tables;
    // The row for higher counts stands first on purpose: the lookup must go by the range and not
    // by the order, and costRows has to return the cheaper row in front.
    tables->cost.assign({{.id = 1, .cost_id = 7, .min_count = 3, .max_count = 999999, .cost_num = 20},
                         {.id = 2, .cost_id = 7, .min_count = 1, .max_count = 2, .cost_num = 10},
                         {.id = 10008, .cost_id = 8, .cost_num = 5}});
    tables.ready();
    EXPECT_EQ(costFor(7, 2)->cost_num, 10);
    EXPECT_EQ(costFor(7, 3)->cost_num, 20);
    // A count below every range has no price, just like an unknown cost id.
    EXPECT_EQ(costFor(7, 0), nullptr);
    EXPECT_EQ(costFor(9, 1), nullptr);
    EXPECT_EQ(costRows(7).front()->cost_num, 10);
}

TEST(Build, IsAskedForByKindAndLevel) {
    OwnTables tables;
    tables->build.assign({{.id = 1008, .origin_build_id = 1, .build_level = 8},
                          {.id = 26001, .origin_build_id = 26, .build_type = 2, .build_lv_sign = 1, .build_level = 1},
                          {.id = 26002,
                           .origin_build_id = 26,
                           .build_type = 2,
                           .build_level = 2,
                           .build_menu_1 = {101, 102, 103},
                           .build_menu_101 = {101, 127}}});
    tables.ready();
    // Stands in for the player's city: kind 1 is at level 9 and nothing else is built. Level 9
    // therefore covers 1008, which asks for level 8.
    const LevelOfKind owned = [](int kind) { return kind == 1 ? 9 : 0; };
    EXPECT_TRUE(ownsBuild(1008, owned));
    EXPECT_FALSE(ownsBuild(26001, owned));
    EXPECT_FALSE(ownsBuild(1009, owned));  // unknown level
    // An empty list of requirements is met.
    EXPECT_TRUE(ownsAllBuilds({}, owned));
    EXPECT_EQ(firstConstruction(26)->id, 26001);
    EXPECT_EQ(constructionRow(*firstConstruction(26), 2)->id, 26002);
    // A level without a row falls back to the first construction row.
    EXPECT_EQ(constructionRow(*firstConstruction(26), 9)->id, 26001);
    // Button 102 is left out because there is no level 3 to raise the building to.
    EXPECT_EQ(ringMenu(*buildAt(26, 2), 1), (Ints{101, 103}));  // the top level
    EXPECT_EQ(ringMenu(*buildAt(26, 2), 101), (Ints{101, 127}));
}

TEST(StationedGeneral, RaisesTheOutputThatItsBuildingNames) {
    OwnTables tables;
    tables->buff.assign({{.id = 203, .buff_type = data::BuffKind::rate}});
    tables->output_type.assign({{.id = 1, .buff_id = 203, .plus_type = 1}, {.id = 2, .buff_id = 202, .plus_type = 1}});
    tables->equip_skill.assign({{.id = 5, .skill_buff_id = {203}, .num = 500}});
    const Build mine{.output_buff_id = 203, .ratio = 20};
    // The building, the output type and the buff are tied together by buff 203, and the general's
    // kind must match plus_type 1.
    EXPECT_DOUBLE_EQ(stationedBonus(mine, {1, 1000}, 100, {}), 200);
    // Skill 5 names the same buff and adds 50; skill 6 has no row and adds nothing.
    EXPECT_DOUBLE_EQ(stationedBonus(mine, {1, 1000}, 100, {5, 6}), 250);
    // A general of kind 2 matches no output type here, and then the skill doesn't count either.
    EXPECT_DOUBLE_EQ(stationedBonus(mine, {2, 1000}, 100, {5}), 0);
}

// The whole city can be raised to the top: no building waits for one that waits for it, nor for goods that can't be
// produced yet.
TEST(City, CanBeBuiltToTheTop) {
    GameTables tables;
    std::map<int, int> levels{{1, 1}, {2, 1}};
    // Looks before it reads, because levels[kind] would insert a zero for an unbuilt kind and
    // spoil the number of kinds checked at the end.
    const LevelOfKind levelOf = [&](int kind) { return levels.contains(kind) ? levels[kind] : 0; };
    // From the type of goods to the kind of building that yields it.
    const std::map<int, int> mines{{1, 16}, {2, 26}, {3, 21}, {4, 31}, {5, 36}};
    const auto affordable = [&](const Build& build) {
        // Goods of type 1 and 2 can be paid from the start; any other type needs its building
        // first.
        return std::ranges::all_of(
            build.cost, [&](const Pair& price) { return price.type <= 2 || levelOf(mines.at(price.type)) > 0; });
    };
    // Goes through the table until a whole pass raises nothing. Each step needs a row for the next
    // level, so the loop comes to an end.
    for (bool grown = true; grown;) {
        grown = false;
        for (const Build& build : g_data->build) {
            // Levels can't be skipped: just the one right above the present level is considered.
            if (build.build_level != levelOf(build.origin_build_id) + 1) continue;
            if (!ownsAllBuilds(build.pre_build_id, levelOf) || !affordable(build)) continue;
            levels[build.origin_build_id] = build.build_level;
            grown = true;
        }
    }
    EXPECT_EQ(levels.size(), 28u);
    // Each kind must have stopped for want of a higher row, not because a requirement or a price
    // could not be met.
    for (auto [kind, level] : levels) EXPECT_EQ(buildAt(kind, level + 1), nullptr) << kind << " stops at " << level;
}

TEST(City, GrowsDearerAndStrongerWithEachLevel) {
    GameTables tables;
    for (const Build& build : g_data->build) {
        SCOPED_TRACE(build.id);
        // Building 26 at level 2 is 26002. Other checks divide by 1000 to get back to the kind.
        EXPECT_EQ(build.id, build.origin_build_id * 1000 + build.build_level);
        const Build* next = nextLevel(build);
        if (!next) continue;
        EXPECT_GE(next->construction_time, build.construction_time);
        EXPECT_GE(next->gem_cost, build.gem_cost);
        EXPECT_GE(next->power, build.power);
        EXPECT_GE(next->storage_max, build.storage_max);
        for (const Pair& price : build.cost) {
            // Goods paid at one level must be asked for at the next too, in no smaller amount; new
            // goods may be added.
            const auto dearer = std::ranges::find(next->cost, price.type, &Pair::type);
            ASSERT_NE(dearer, next->cost.end());
            EXPECT_GE(dearer->value, price.value);
        }
        for (const Pair& output : build.output) EXPECT_GE(outputOf(*next, output.type), output.value);
    }
    EXPECT_EQ(instantGems(*buildAt(1, 2)), 700);
}

TEST(City, NamesOnlyWhatExists) {
    GameTables tables;
    for (const Build& build : g_data->build) {
        SCOPED_TRACE(build.id);
        for (int status : {1, 2, 3, 101}) {
            const Ints menu = ringMenu(build, status);
            EXPECT_LE(menu.size(), 6u);
            // A set drops repeats, so equal sizes mean that no button appears twice.
            EXPECT_EQ(std::set<int>(menu.begin(), menu.end()).size(), menu.size());
            for (int button : menu) EXPECT_TRUE(g_data->build_menu.find(button)) << button;
        }
        for (const Pair& output : build.output) EXPECT_TRUE(g_data->output_type.find(output.type)) << output.type;
        for (const Unlock& unlock : build.unlock)
            if (unlock.kind != 5) {
                EXPECT_EQ(unlockedBy(unlock) / 1000, build.origin_build_id);
            }
        // Zero means that the building raises no output.
        if (build.output_buff_id) {
            EXPECT_TRUE(g_data->buff.find(build.output_buff_id));
        }
    }
    for (const Build_position& place : g_data->build_position)
        for (int id : place.build_id) EXPECT_EQ(g_data->build.find(id)->build_lv_sign, 1) << place.id;
    for (const Build_buff_type& card : g_data->build_buff_type)
        for (int id : card.buff_id) EXPECT_TRUE(g_data->buff_temp.find(id)) << card.id;
}

// The list of a building's levels only shows soldiers and traps that some level unlocks.
TEST(City, AnnouncesEverySoldierAndTrap) {
    GameTables tables;
    // Pairs of kind and id, since a soldier and a trap could share a number: kind 1 is a soldier,
    // kind 2 a trap.
    std::set<std::pair<int, int>> announced;
    for (const Build& build : g_data->build)
        for (const Unlock& unlock : build.unlock) announced.emplace(unlock.kind, unlock.value);
    for (const Soldier& soldier : g_data->soldier) EXPECT_TRUE(announced.contains({1, soldier.id})) << soldier.id;
    for (const Trap& trap : g_data->trap) EXPECT_TRUE(announced.contains({2, trap.id})) << trap.id;
}

TEST(Prices, HaveTheRowsThatScreensCountOn) {
    GameTables tables;
    // These ids must have exactly one row, whatever the count.
    for (int single : {29, 30, 105, 106, 107, 110, 127, 601, 2063}) EXPECT_EQ(costRows(single).size(), 1u) << single;
    EXPECT_EQ(costRows(308).size(), 8u);
    // This price depends on the count and must cover small and very large ones alike.
    for (int count : {1, 7, 5000}) EXPECT_TRUE(costFor(4040, count)) << count;
    // These are ids of single rows, unlike the cost ids above, which can stand for several rows.
    for (int row :
         {10003, 10004, 10005, 10019, 10020, 10022, 10023, 10024, 10026, 10101, 10105, 10301, 10800, 10900, 30601})
        EXPECT_TRUE(g_data->cost.find(row)) << row;
    ASSERT_EQ(millTiers().size(), 4u);
    // Each tier has to offer all eight products, and each of them must exist as an item.
    for (const MillTier& tier : millTiers()) {
        EXPECT_EQ(tier.products.size(), 8u);
        for (const Mill* product : tier.products) EXPECT_TRUE(g_data->item.find(product->item)) << product->item;
    }
}

}  // namespace buildings_test
