/*
 * Checks when a guide may run and when one of its steps is passed over. The first test keeps one
 * player and varies the conditions, then changes the player's alliance state between checks, so
 * those checks depend on their order. The second holds a step's tagged features against the two
 * features given to passedOver.
 */
#include "data/guide.h"

#include <gtest/gtest.h>

namespace guide_test {

using data::gameFeatures;
using data::guideMayRun;

TEST(Guides, WaitForTheirConditions) {
    data::GuidePlayer player{.level = 5, .generals = 2};
    const auto small = [](int id) { return id < 100; };
    player.hasBuilding = player.hasScience = player.hasActivity = player.hasItem = player.hasGeneral = small;
    EXPECT_TRUE(guideMayRun(data::Guide{.need_level = 5, .build_ids = {1, 2}}, player));
    EXPECT_FALSE(guideMayRun(data::Guide{.need_level = 6}, player));
    // Every listed id must pass: 1 does, but 100 is not below 100, so the guide waits.
    EXPECT_FALSE(guideMayRun(data::Guide{.science_ids = {1, 100}}, player));
    EXPECT_FALSE(guideMayRun(data::Guide_tigger{.need_general_num = 3}, player));
    EXPECT_FALSE(guideMayRun(data::Guide_tigger{.item_ids = {100}}, player));

    const data::Guide_tigger founder{.creation_alliance = 1}, member{.join_alliance = 1};
    EXPECT_FALSE(guideMayRun(founder, player) || guideMayRun(member, player));
    player.inAlliance = true;
    EXPECT_TRUE(guideMayRun(member, player) && !guideMayRun(founder, player));
    player.foundedIt = true;
    EXPECT_TRUE(guideMayRun(founder, player) && !guideMayRun(member, player));
}

TEST(Guides, StepsArePassedOverOnlyWhileATaggedWindowIsOpen) {
    const data::GuideSteps step{.skip_game_features = {gameFeatures::SHOP, gameFeatures::WORLD_MAP}};
    // With 0 as second argument the tagged WORLD_MAP doesn't count; with a feature there, one
    // tagged feature of the two is enough.
    EXPECT_FALSE(data::passedOver(step, 0, gameFeatures::WORLD_MAP));
    EXPECT_TRUE(data::passedOver(step, gameFeatures::SHOP, gameFeatures::HOME_MAP));
    EXPECT_TRUE(data::passedOver(step, gameFeatures::SMITHY, gameFeatures::WORLD_MAP));
    EXPECT_FALSE(data::passedOver(step, gameFeatures::SMITHY, gameFeatures::HOME_MAP));
}

}  // namespace guide_test
