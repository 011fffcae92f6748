/*
 * Checks how a buff changes a number, how jades turn into tiers, and that the tables hold the
 * buffs that screens ask for. The arithmetic needs no tables; the other tests load the game's own
 * through GameTables.
 */
#include "data/buffs.h"

#include <gtest/gtest.h>

#include "tests/data/fixture.h"

namespace buffs_test {

using data::BuffValue;
using enum data::BuffKind;

TEST(Buff, ChangesANumberByItsKind) {
    // A rate counts in ten-thousandths: 2500 is 25%, so 7 becomes 8.75 and is given as the whole
    // number 9. A rate of -500 makes 6.65, given as 7.
    EXPECT_EQ((BuffValue{rate, 2500}.raised(7)), 9);
    EXPECT_EQ((BuffValue{fixed, 3}.raised(7)), 10);
    // A kind that is neither rate nor fixed leaves the number as it is.
    EXPECT_EQ((BuffValue{data::BuffKind(3), 3}.raised(7)), 7);
    EXPECT_EQ((BuffValue{rate, -500}.raised(7)), 7);
    // Lowering keeps the fraction: 10% off 301 is 270.9.
    EXPECT_DOUBLE_EQ((BuffValue{rate, 1000}.lowered(301)), 270.9);
    EXPECT_DOUBLE_EQ((BuffValue{fixed, 1}.lowered(301)), 300);
    // A rate shortens by speed and not by subtraction: 100% faster makes 60 / 2 = 30, where taking
    // off 100% would leave nothing.
    EXPECT_DOUBLE_EQ((BuffValue{rate, 10000}.shortened(60)), 30);
    EXPECT_DOUBLE_EQ((BuffValue{fixed, 10}.shortened(60)), 50);
    EXPECT_EQ((BuffValue{rate, 2050}.shown()), "20.5%");
    EXPECT_EQ((BuffValue{fixed, 3}.shown()), "3");
    EXPECT_EQ(BuffValue::shown(rate, 1250.5), "12.505%");
}

TEST(JadeTier, IsTheLastOneReached) {
    GameTables tables;
    struct {
        // Thirteen jades, for example, are in tier 5 and 7 short of tier 6, which starts at 20. At
        // the top nothing is missing.
        int jades, tier, missing;
    } cases[] = {{0, 0, 2}, {2, 1, 1}, {7, 3, 1}, {13, 5, 7}, {49, 9, 1}, {50, 10, 0}, {1000, 10, 0}};
    for (auto [jades, tier, missing] : cases) {
        const auto* reached = data::jadeTier(jades);
        // Below the first tier there is no row, which the table above writes as tier 0.
        EXPECT_EQ(reached ? reached->id : 0, tier) << jades;
        EXPECT_EQ(data::jadesToNextTier(jades), missing) << jades;
    }
}

// Screens find these buffs by name, or expect a fixed id to have a name.
TEST(Buff, OfTheGameBearsTheNamesThatScreensAskFor) {
    GameTables tables;
    for (const char* name : {"corps_in_control", "deputy_per_corp", "food_out_debuff", "general_charm_inc",
                             "general_force_inc", "general_governing_inc", "general_intelligence_inc",
                             "general_political_inc", "instant_building", "pitfall_amount_plus", "pitfall_train_speed",
                             "train_troops_speed", "training_archer_num_plus", "training_cavalry_num_plus",
                             "training_infantry_num_plus", "training_siege_num_plus", "troop_max_plus", "vip_active"})
        EXPECT_TRUE(data::buffNamed(name)) << name;
    for (auto [id, name] : {std::pair{106, "build_speed"},
                            {119, "hospital_amount_plus"},
                            {373, "build_cost_reduce"},
                            {442, "recruit_general_limit_plus"}})
        EXPECT_EQ(g_data->buff.find(id)->name, name);
    // A timed buff points to a plain one, and a treasure tier points to timed ones; each link must
    // lead to a row.
    for (const auto& timed : g_data->buff_temp) EXPECT_TRUE(g_data->buff.find(timed.buff_id)) << timed.id;
    for (const auto& tier : g_data->treasure_buff)
        for (int id : tier.buff_temp_id) EXPECT_TRUE(g_data->buff_temp.find(id)) << id;
}

}  // namespace buffs_test
