/*
 * Checks the rules for limited activities: which are listed, how long they run, and which step or
 * reward is next. OwnTables lets each test fill in just the rows it needs, and the functions in
 * data read them from there. Days are counted from 1, and times are in seconds.
 */
#include "data/activities.h"

#include <gtest/gtest.h>

#include "fixture.h"

namespace activities_test {

constexpr long long day = 86400;

TEST(Activities, SomeAreListedWithoutTheServer) {
    OwnTables tables;
    // Only the rows with date_type 1 are listed, so 1003 is missing. 1007 further down has no row
    // at all and still comes first.
    tables->activity.assign({{.id = 1002, .date_type = 1},
                             {.id = 1003, .date_type = 2},
                             {.id = 1010, .date_type = 1},
                             {.id = 1016, .date_type = 1}});
    EXPECT_EQ(data::ownActivities({.region = "zhtw"}), (std::vector{1002, 1010, 1016}));
    EXPECT_EQ(data::ownActivities({.targetsRun = true, .growthFundFinished = true, .region = "zhcn"}),
              (std::vector{1007, 1002}));
    EXPECT_EQ(data::ownActivities({.newServer = true}).size(), 6u);
    // An unknown id gets a place behind a known one.
    EXPECT_GT(data::showOrder(77), data::showOrder(1002));
}

TEST(Activities, TheLaddersOfANewServerFollowTheAccountsDays) {
    OwnTables tables;
    tables->act_newbie_recharge.assign({{.id = 1, .open_date = 1, .close_date = 4},
                                        {.id = 2, .open_date = 5, .close_date = 9},
                                        {.id = 3, .open_date = 5, .close_date = 9}});
    tables->act_newbie_sign.assign({{.id = 1}, {.id = 2}});
    EXPECT_EQ(data::accountDay(1000, 1000), 1);
    // Exactly one day after the start still belongs to day 1; day 2 begins a second later.
    EXPECT_EQ(data::accountDay(1000 + day, 1000), 1);
    EXPECT_EQ(data::accountDay(1001 + day, 1000), 2);
    EXPECT_EQ(data::rechargeSteps(9).size(), 2u);
    EXPECT_EQ(data::rechargeEnd(1000, 9), 1000 + 9 * day);
    // No step is open on day 10, so the end falls back to the start of the account.
    EXPECT_EQ(data::rechargeEnd(1000, 10), 1000);
    // The account is made at half past eleven at night in China, so its first day ends half an hour later.
    const long long midnight = 100 * day - 8 * 3600;
    // Two rows make two calendar days, and the half hour before midnight already uses up the
    // first.
    EXPECT_EQ(data::signEnd(midnight - 1800), midnight + day);
    EXPECT_EQ(data::signEnd(midnight), midnight + 2 * day);
}

TEST(Activities, SpentGemsPayTheNextStepThatWasNotClaimed) {
    OwnTables tables;
    const auto step = [](int id, int price) {
        return data::Act_newbie_cost{.id = id, .cost_price = price, .open_date = 1, .close_date = 14, .period = 1};
    };
    tables->act_newbie_cost.assign({step(1, 2000), step(2, 2000), step(3, 3000)});
    // Steps 1 and 2 are claimed and use up 4000 of the 5500 gems. The 1500 left are half of the
    // 3000 for step 3.
    const auto progress = data::costProgress(3, 5500, [](int id) { return id < 3 ? 1 : 0; });
    EXPECT_EQ(progress.step->id, 3);
    EXPECT_EQ(progress.left, 1500);
    EXPECT_EQ(progress.percent, 50);
    // With everything claimed the last step stays; after the closing day there is none.
    EXPECT_EQ(data::costProgress(3, 20000, [](int) { return 1; }).step->id, 3);
    EXPECT_EQ(data::costProgress(15, 20000, [](int) { return 0; }).step, nullptr);
}

TEST(Activities, TargetsRewardByDay) {
    OwnTables tables;
    const data::Target target{.id = 1, .drop = {11, 99}, .open_time = 7, .drop_2 = 12, .drop_6 = 16, .drop_7 = 17};
    tables->target.assign({target});
    // Day 1 takes the first entry of the drop list, and days after the seventh keep the reward of
    // day 7.
    for (auto [on, drop] : {std::pair{1, 11}, {2, 12}, {6, 16}, {7, 17}, {9, 17}})
        EXPECT_EQ(data::targetDrop(target, on), drop);
    EXPECT_FALSE(data::lastTargets(6));
    EXPECT_TRUE(data::lastTargets(7));
}

}  // namespace activities_test
