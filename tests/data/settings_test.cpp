/*
 * Checks how the texts in the starting table are turned into numbers, bands and ranges, and how
 * errors and channels are looked up. The fixture fills a small table before each test, so every
 * expected value can be traced to one of its rows. A missing row or entry gives 0 or nullopt,
 * depending on the function.
 */
#include "data/settings.h"

#include <gtest/gtest.h>

#include "tests/data/fixture.h"

namespace settings_test {

using data::Setting;
using data::SoldierFigure;

struct Settings : testing::Test {
    Settings() {
        // The list texts stand partly in the name column and partly in the data column, so the
        // order of arguments matters: the third one goes into name.
        const auto row = [](Setting which, const char* data, const char* name = "") {
            return data::Starting{static_cast<int>(which), name, data};
        };
        tables->starting.assign(
            {row(Setting::war_house_masstime3, "900"), row(Setting::resource_order, "0", "2,1,5"),
             row(Setting::small_figure_band, "0", "1,500"), row(Setting::middle_figure_band, "0", "501,1000"),
             row(Setting::large_figure_band, "0", "1001,2000"), row(Setting::energy_cost_castle, "7"),
             row(Setting::seal_num_show, "0,50,11,51,110,12"), row(Setting::change_ground, "1,9,21,22,10,99,23,24"),
             row(Setting::energy_cost_rate_castle, "5")});
    }
    OwnTables tables;
};

TEST_F(Settings, ShowSoldiersAsUpToSixFigures) {
    const auto large = SoldierFigure::large, middle = SoldierFigure::middle, small = SoldierFigure::small;
    // Whole figures of the largest size, 2000, come first and the rest picks its band: 2500 leaves
    // 500, a small one, and 3600 leaves 1600, another large one. 14000 would need seven and is cut
    // to six.
    const std::pair<int, std::vector<SoldierFigure>> cases[] = {
        {0, {}},
        {1, {small}},
        {501, {middle}},
        {1001, {large}},
        {2500, {large, small}},
        {3600, {large, large}},
        {14000, std::vector(6, large)},
    };
    for (const auto& [soldiers, figures] : cases) EXPECT_EQ(data::soldierFigures(soldiers), figures) << soldiers;
}

TEST_F(Settings, AreTakenApartByTheirRules) {
    EXPECT_EQ(data::setting(Setting::energy_cost_castle), 7);
    EXPECT_EQ(data::setting(Setting(65)), 0);
    // The order is \"2,1,5\", so resource 1 stands in second place, counted from 1.
    EXPECT_EQ(data::resourcePlace(1), 2);
    EXPECT_EQ(data::resourcePlace(3), std::nullopt);
    EXPECT_EQ(data::rallySeconds(3), 900);
    EXPECT_EQ(data::marchStamina(0), 0);
    EXPECT_EQ(data::marchStamina(43), 0);
    EXPECT_EQ(data::marchStamina(42), 7);
    EXPECT_EQ(data::finishMarchStamina(3, false), 5);
    EXPECT_EQ(data::finishMarchStamina(100, false), 29);
    // The castle's rate of 5 multiplies the ordinary amount: 5 * 29 = 145.
    EXPECT_EQ(data::finishMarchStamina(100, true), 145);
    // The text is read in threes of first, last and icon: 0 to 50 gives 11, 51 to 110 gives 12,
    // and 111 falls outside both.
    EXPECT_EQ(data::sealIcon(50), 11);
    EXPECT_EQ(data::sealIcon(51), 12);
    EXPECT_EQ(data::sealIcon(111), 0);
    // Read in fours: 30 lies between 10 and 99, which is followed by the pair 23 and 24.
    EXPECT_EQ(data::groundImages(30), std::pair(23, 24));
}

TEST_F(Settings, NameErrorsAndChannels) {
    tables->error_code.assign({{10002, "该玩家不存在", "該玩家不存在"}});
    tables->android_channel.assign({{1, "000054", "huawei"}});
    EXPECT_EQ(data::errorText(10002, "zhcn"), "该玩家不存在");
    EXPECT_EQ(data::errorText(10002, "zhtw"), "該玩家不存在");
    EXPECT_EQ(data::errorText(10002, "ja"), std::nullopt);
    EXPECT_EQ(data::errorText(1234, "zhcn"), std::nullopt);
    EXPECT_EQ(data::channelName("000054"), "huawei");
    // Channel codes are compared as texts, so leading zeros count.
    EXPECT_EQ(data::channelName("54"), std::nullopt);
}

}  // namespace settings_test
