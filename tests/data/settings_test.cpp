#include "data/settings.h"

#include <gtest/gtest.h>

#include "data/presentation.h"
#include "tests/data/fixture.h"

namespace {
using data::SoldierFigure;

class Settings : public testing::Test {
    GameTables tables_;
};

TEST_F(Settings, ShowSoldiersAsUpToSixFigures) {
    const auto large = SoldierFigure::large, middle = SoldierFigure::middle, small = SoldierFigure::small;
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
    EXPECT_EQ(data::setting(data::Setting::guide_open_lv_rank), 12);
    EXPECT_EQ(data::setting(data::Setting(65)), 0);
    EXPECT_EQ(data::resourcePlace(3), 3);
    EXPECT_EQ(data::resourcePlace(6), std::nullopt);
    EXPECT_EQ(data::rallySeconds(3), 1800);
    EXPECT_EQ(data::marchStamina(0), 0);
    EXPECT_EQ(data::marchStamina(43), 0);
    EXPECT_EQ(data::marchStamina(42), 5);
    EXPECT_EQ(data::finishMarchStamina(3, false), 5);
    EXPECT_EQ(data::finishMarchStamina(100, false), 29);
    EXPECT_EQ(data::finishMarchStamina(100, true), 145);
    EXPECT_EQ(data::sealIcon(50), 1018017);
    EXPECT_EQ(data::sealIcon(51), 1018018);
    EXPECT_EQ(data::groundImages(30), std::pair(1999998, 1999997));
}

TEST_F(Settings, NameErrorsAndChannels) {
    EXPECT_EQ(data::errorText(10002, "zhcn"), "该玩家不存在");
    EXPECT_EQ(data::errorText(10020, "zhtw"), "該建築不存在");
    EXPECT_EQ(data::errorText(10002, "ja"), std::nullopt);
    EXPECT_EQ(data::errorText(1234, "zhcn"), std::nullopt);
    EXPECT_EQ(data::channelName("000054"), "huawei");
    EXPECT_EQ(data::channelName("54"), std::nullopt);
}

}  // namespace
