/*
 * Checks the rules of the guild war and the city war: waiting times, sign-up days, which cities
 * can be attacked, and camp science. Most tests use the Wars fixture, which fills both settings
 * tables and calls ready() before the test body runs; a test may then add rows of its own.
 * WarPlaces reads the game's own tables instead. Expected values often follow from a setting in
 * the constructor, so changing a row there changes them too.
 */
#include "data/wars.h"

#include <gtest/gtest.h>

#include "data/worldmap.h"
#include "fixture.h"

namespace wars_test {

using data::War;

// The settings of both wars that the tests use.
class Wars : public testing::Test {
protected:
    Wars() {
        // Each row holds an id and, in its last member, the value as text. Times are given in
        // minutes, clock times or hours, and numbers must be parsed before use.
        tables->warfare_service_config.assign({{3, "", "30"},
                                               {16, "", "10000"},
                                               {25, "", "30"},
                                               {26, "", "10"},
                                               {29, "", "19"},
                                               {41, "", "20"},
                                               {49, "", "20"},
                                               {50, "", "5"},
                                               {51, "", "5"}});
        tables->country_basic_setting.assign({{6, "", "3,0"},
                                              {7, "", "08:00:00"},
                                              {8, "", "24"},
                                              {9, "", "20:00:00"},
                                              {14, "", "20"},
                                              {17, "", "5000"},
                                              {62, "", "20"}});
        tables.ready();
    }
    OwnTables tables;
};

TEST_F(Wars, TheFallenWaitLongerEachTime) {
    const data::WarSettings& war = data::warSettings(War::guild);
    EXPECT_EQ(data::reviveWait(war, false, 2), 40);
    EXPECT_EQ(data::reviveWait(war, true, 3), 35);
    EXPECT_EQ(data::revivePrice(war, 15), 5);
    EXPECT_EQ(data::revivePrice(war, 2), 0);
    // The limit of 10000 is setting 16, and reaching it exactly is enough.
    EXPECT_TRUE(data::ladderHeld(war, 10000));
    EXPECT_FALSE(data::ladderHeld(war, 9999));
}

TEST_F(Wars, SettingsNameTheCostsOfSoldiersAndCountInSeconds) {
    // Durations are stored in minutes and handed out in seconds: 30 becomes 1800 and 20 becomes
    // 1200.
    EXPECT_EQ(data::warSettings(War::guild).siegeTime, 1800);
    EXPECT_EQ(data::warSettings(War::city).meleeTime, 1200);
    EXPECT_EQ(data::warSettings(War::city).honorCost, 10019);
    EXPECT_EQ(data::warSettings(War::city).gemCost, 10020);
    // Setting 17 holds the 5000, and the limit itself already makes a lord.
    EXPECT_TRUE(data::isLord(5000));
    EXPECT_FALSE(data::isLord(4999));
}

TEST_F(Wars, SignUpRunsOnTwoDaysOfTheWeek) {
    constexpr long long day = 86400, hour = 3600;
    // Day 0 of Unix time is a Thursday, so three days later is a Sunday. The setting "3,0" counts
    // weekdays from Sunday as 0 and so means Wednesday and Sunday.
    constexpr long long sunday = 3 * day;  // 4 January 1970
    const auto next = [](long long now) { return data::nextSignUp(now).open; };
    EXPECT_EQ(next(sunday), sunday + 8 * hour);
    // The closing second still belongs to the running sign-up. One second later the next is on
    // Wednesday, three days on, and from Thursday it is the following Sunday.
    EXPECT_EQ(next(sunday + 20 * hour), sunday + 8 * hour);
    EXPECT_EQ(next(sunday + 20 * hour + 1), sunday + 3 * day + 8 * hour);
    EXPECT_EQ(next(sunday + 4 * day), sunday + 7 * day + 8 * hour);
    // Lords begin 24 hours before the opening at 8:00, which is 16 hours before midnight.
    EXPECT_EQ(data::nextSignUp(sunday).lordsOpen, sunday - 16 * hour);
    EXPECT_EQ(data::nextSignUp(sunday).close, sunday + 20 * hour);
}

TEST_F(Wars, ACampAttacksWhatLiesBesideItsCities) {
    // Camp 1 owns 1001 from the start, 2001 is linked to it, and 2004 is linked only to 2001.
    tables->country_city_map.assign({{.id = 1001, .city_type = 1, .default_belong = 1},
                                     {.id = 2001, .city_type = 2, .link = {1001, 2004}},
                                     {.id = 2004, .city_type = 2, .link = {2001}}});
    const data::Country_city_map &near = *tables->country_city_map.find(2001),
                                 &far = *tables->country_city_map.find(2004);
    EXPECT_TRUE(data::canAttackCity(near, 1, {}));
    EXPECT_FALSE(data::canAttackCity(near, 2, {}));
    EXPECT_FALSE(data::canAttackCity(far, 1, {}));
    // With 2001 passed as held, 2004 lies beside a city of the camp and can be attacked.
    EXPECT_TRUE(data::canAttackCity(far, 1, std::vector{2001}));
    // City 1001 is linked to 2001 too but is left out; it is the one with city_type 1.
    ASSERT_EQ(data::citiesBeside(near).size(), 1u);
    EXPECT_EQ(data::citiesBeside(near)[0]->id, 2004);
}

TEST(WarPlaces, EveryCampOfTheGameFindsItsGate) {
    GameTables tables;
    for (int camp = 1; camp <= 3; ++camp) {
        const auto isGate = [camp](const data::City_battle_map_config& place) {
            // The gate's element follows from the camp, so camp 2 needs 40102 in area 2 of part 1.
            return place.part == 1 && place.area == camp && place.city_battle_map_element_id == 40100 + camp;
        };
        EXPECT_TRUE(std::ranges::any_of(tables->city_battle_map_config, isGate)) << camp;
    }
    EXPECT_EQ(data::warSettings(War::city).soldierRefill, 180);
}

TEST_F(Wars, ScienceOfLevelNothingShowsTheFirstLevel) {
    tables->country_science.assign({{.id = 1, .science_type = 11, .num_type = 1, .num_value = 250, .level = 1},
                                    {.id = 2, .science_type = 11, .num_value = 9, .level = 2},
                                    {.id = 3, .science_type = 20, .num_type = 1, .num_value = 500, .level = 1}});
    tables.ready();
    // Level 0 shows the row of level 1, while a level beyond the last row gives null. A type
    // appears once in the list however many levels it has.
    EXPECT_EQ(data::campScience(11, 0)->id, 1);
    EXPECT_EQ(data::campScience(11, 3), nullptr);
    EXPECT_EQ(data::campScienceTypes(), (std::vector{11, 20}));
    // With num_type 1 the number is a percentage in hundredths, so 250 is 2.5; otherwise it is
    // used as it stands.
    EXPECT_EQ(data::scienceValue(*data::campScience(11, 1)), 2.5);
    EXPECT_EQ(data::scienceValue(*data::campScience(11, 2)), 9);
    // Type 20 adds 500 hundredths, 5 percent: 1000 becomes 1050. At level 0 nothing is added,
    // although campScience would show the first level.
    EXPECT_EQ(data::citySupplies(1000, 1), 1050);
    EXPECT_EQ(data::citySupplies(1000, 0), 1000);
}

}  // namespace wars_test
