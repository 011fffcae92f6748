/*
 * Checks the reward and arrow rules of the contests against small hand-made tables. The fixture
 * installs its tables before each test body runs, and the rules then read them through g_data.
 * Random draws are replaced by functions that return an end of their range, so the results are
 * exact.
 */
#include "data/contests.h"

#include <gtest/gtest.h>

#include "fixture.h"

namespace contests_test {

class Contests : public testing::Test {
protected:
    Contests() {
        tables->time_limit_match_point_drop.assign({{1, 1, 500, 9999, 0},
                                                    {2, 1, 10000, 99999, 0},
                                                    {3, 1, 100000, 99999999, 0},
                                                    {4, 2, 2, 2, 0},
                                                    {5, 2, 1, 1, 0},
                                                    {901, 3, 10, 50, 0},
                                                    {902, 3, 1, 1, 0}});
    }
    OwnTables tables;
    data::Time_Limit_Match match{.id = 1, .match_type = {4}, .drop_id = {1, 2, 3}, .rank_drop_id = {4, 5, 77}};
};

TEST_F(Contests, TheBarLeapsAtEachTarget) {
    // Half of the first target gives 4.5, so with even growth the bar nears 9 below 500 and then
    // jumps to 20.75.
    for (auto [score, bar] :
         {std::pair{0, 0.0}, {250, 4.5}, {500, 20.75}, {5000, 36.5}, {10000, 69.4}, {50000, 83.0}, {100000, 100.0}})
        EXPECT_DOUBLE_EQ(data::scoreBar(match, score), bar) << score;
}

TEST_F(Contests, RewardsComeInTheOrderOfTheirList) {
    EXPECT_EQ(data::scoreRewards(match, 10000).front()->id, 2);
    // Id 77 has no row and is left out, hence two rewards.
    const auto ranks = data::stageRankRewards(match);
    ASSERT_EQ(ranks.size(), 2u);
    EXPECT_EQ(ranks[0]->id, 5);
    EXPECT_EQ(data::matchRankRewards().front()->id, 902);
}

TEST_F(Contests, ArrowsDrawFromTheirRows) {
    tables->shoot.assign(
        {{.id = 1, .min_value = 10, .max_value = 20}, {.id = 20, .min_value = -2800, .max_value = -3000}});
    // 10 + 0.39 * 10 = 13.9, cut down to 13.
    EXPECT_EQ(data::gaugeValue(data::kAngleRow, 0.39), 13);
    EXPECT_EQ(data::gaugeValue(data::kAngleRow, 1), 20);
    // The high + 1 betrays swapped bounds: least(-2800, -3000) would give -2999 instead of -3000.
    const data::Draw least = [](int low, int high) { return std::min(low, high + 1); };
    const data::Draw most = [](int, int high) { return high; };
    EXPECT_EQ(data::drawnValue(20, least), -3000);
    EXPECT_EQ(data::drawnValue(21, least), 0);
    EXPECT_EQ(data::otherWind(3, least), 4);
    EXPECT_EQ(data::otherWind(4, most), 5);
    EXPECT_EQ(data::otherWind(5, most), 4);
}

}  // namespace contests_test
