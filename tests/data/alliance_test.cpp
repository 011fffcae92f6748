/*
 * Checks the alliance lookups against the game's own tables, which GameTables loads for each test.
 * Besides fixed samples, the tests walk whole tables to see that rows referring to each other
 * agree, so a change of the data can fail here as well as a change of the code.
 */
#include "data/alliance.h"

#include "core/Consts.h"
#include "tests/data/fixture.h"

namespace alliance_test {

using namespace data;

TEST(AllianceContest, NamesItsRewardsByKind) {
    GameTables tables;
    for (int kind = 1; kind <= 4; ++kind) {
        const auto points = contestPointRewards(kind), ranks = contestRankRewards(kind);
        ASSERT_EQ(points.size(), 3u);
        ASSERT_EQ(ranks.size(), 3u);
        EXPECT_EQ(points[2]->min_point, 100000);
        // For ranks min_point holds a place and not a score: the second row begins at place 2.
        EXPECT_EQ(ranks[1]->min_point, 2);
    }
    ASSERT_EQ(leaderGifts(2).size(), 3u);
    EXPECT_EQ(leaderGifts(2)[2]->max_count, 4);
}

TEST(AllianceFlag, IsTheFirstForSmallIcons) {
    GameTables tables;
    // An alliance without a chosen flag has id 0 and gets the first one.
    EXPECT_EQ(allianceFlag(0)->id, 1001);
    EXPECT_EQ(allianceFlag(1012)->id, 1012);
}

TEST(AllianceScience, IsFoundByTabKindAndStep) {
    GameTables tables;
    EXPECT_EQ(allianceScience(1, 11, 0)->id, 11101);
    EXPECT_EQ(allianceScience(2, 30, 6)->id, 23006);
    EXPECT_EQ(allianceScience(2, 30, 7), nullptr);
    for (const Alliance_science& row : tables->alliance_science) {
        const Alliance_science* next = allianceScience(row.level_type, row.science_type, row.level + 1);
        // A next step has to exist exactly as long as the top isn't reached, so a gap in the steps
        // fails as much as a row beyond the top.
        EXPECT_EQ(next != nullptr, row.level < row.max_level) << row.id;
        if (!next) continue;
        EXPECT_GE(next->levelup_exp, row.levelup_exp) << row.id;
        // The bonus that a row announces for the next step must be the one that the next step
        // gives.
        EXPECT_EQ(next->buff_num, row.next_buff_num) << row.id;
    }
    // Zero means that the place needs no science.
    for (const Alliance_build_description& place : tables->alliance_build_description)
        EXPECT_TRUE(!place.need_alliance_science || tables->alliance_science.find(place.need_alliance_science))
            << place.id;
}

TEST(Territory, GivesFortsTowersMinesAndWarehouseAPageEach) {
    GameTables tables;
    std::vector<std::size_t> sizes;
    for (int page = 1; page <= 4; ++page) sizes.push_back(territoryPage(page).size());
    EXPECT_EQ(sizes, (std::vector<std::size_t>{6, 6, 5, 1}));
    EXPECT_EQ(territoryPage(2)[3]->count, 4);
}

TEST(AllianceShop, AsksForNothingButHonour) {
    GameTables tables;
    using namespace Consts::AllCurrencyType;
    for (const Alliance_shop& good : g_data->alliance_shop)
        for (const Cost& price : g_data->cost) {
            // Reads as "if this price belongs to the good, it is in honour"; prices of other goods
            // pass.
            EXPECT_TRUE(price.cost_id != good.player_cost || price.cost_type == PlayerHonor) << good.id;
            EXPECT_TRUE(price.cost_id != good.alliance_cost || price.cost_type == AllianceHonor) << good.id;
        }
}

}  // namespace alliance_test
