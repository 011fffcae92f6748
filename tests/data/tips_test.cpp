/*
 * Checks which hints and guide actions are chosen for a level, side, camp or state of the gates,
 * using small tables made in the tests. The expected lists are given by id and in order, so they
 * test the sorting as well as the choice.
 */
#include "data/tips.h"

#include <gtest/gtest.h>

#include "fixture.h"

namespace tips_test {

using data::cityBattleHints;
using data::guildWarHints;

std::vector<int> ids(const auto& rows) {
    std::vector<int> all;
    for (const auto* row : rows) all.push_back(row->id);
    return all;
}

// The second action needs hall level 5, so level 4 shows only the first and third. The third has
// no entry in castle_lv and shows without a limit.
TEST(Tips, PowerUpPagesShowTheActionsOfTheHallLevel) {
    const data::Powerup_Guide page{
        .id = 2, .redirect_type = {1, 2, 3}, .button_name_id = {91, 92, 93}, .castle_lv = {1, 5}};
    EXPECT_EQ(data::guideActions(page, 4), (std::vector<data::GuideAction>{{1, 91}, {3, 93}}));
    EXPECT_EQ(data::guideActions(page, 5).size(), 3u);
}

TEST(Tips, GuildWarShowsOneMainHintOfEachPathWithItsSideHint) {
    OwnTables tables;
    const auto hint = [](int id, int path, int task, data::Ints open, int under, int priority, int side = 1) {
        return data::Recommend_tips{.id = id,
                                    .location = side,
                                    .path_type = path,
                                    .task_type = task,
                                    .open_type = std::move(open),
                                    .to_target = under,
                                    .priority = priority};
    };
    // A lower priority wins and comes first. With fallen gates, path 1 opens hint 2, which takes 5
    // (40) over 4 (50) as its side hint; hint 3 has no condition and follows with 20. With whole
    // gates, 3 comes before 1 (30), which brings its side hint 6. Hint 7 lies on the other side.
    tables->recommend_tips.assign({hint(1, 1, 1, {1}, 0, 30), hint(2, 1, 1, {2, 3}, 0, 10), hint(3, 2, 1, {}, 0, 20),
                                   hint(4, 1, 2, {}, 2, 50), hint(5, 1, 2, {}, 2, 40), hint(6, 1, 2, {}, 1, 1),
                                   hint(7, 1, 1, {}, 0, 1, 2)});
    tables.ready();
    const auto broken = [](int condition) { return condition != 1; };  // both gates have fallen
    EXPECT_EQ(ids(guildWarHints(1, broken)), (std::vector{2, 5, 3}));
    const auto whole = [](int condition) { return condition == 1; };
    EXPECT_EQ(ids(guildWarHints(1, whole)), (std::vector{3, 1, 6}));
    EXPECT_EQ(ids(guildWarHints(2, whole)), (std::vector{7}));
}

TEST(Tips, CityBattleHintsDependOnCampAndMap) {
    OwnTables tables;
    // Camp 0 belongs to no single camp, so camp 2 gets hint 3 when the flag is false. Camp 3 gets
    // nothing when it is true, because the open hints 1 and 2 belong to other camps.
    tables->country_recommend_tips.assign(
        {{.id = 1, .location = 1, .path_type = 1, .task_type = 1, .camp = 1, .open_type = {1}, .priority = 1},
         {.id = 2, .location = 1, .path_type = 1, .task_type = 1, .camp = 2, .open_type = {1}, .priority = 2},
         {.id = 3, .location = 1, .path_type = 1, .task_type = 1, .camp = 0, .open_type = {2}, .priority = 3}});
    tables.ready();
    EXPECT_EQ(ids(cityBattleHints(1, 2, true)), std::vector{2});
    EXPECT_EQ(ids(cityBattleHints(1, 2, false)), std::vector{3});
    EXPECT_TRUE(cityBattleHints(1, 3, true).empty());
}

}  // namespace tips_test
