/*
 * Checks the arena rules for rank, bonus and the walkable stage at the edges of their ranges, with
 * the game's own tables.
 */
#include "data/duel.h"

#include "tests/data/fixture.h"

namespace duel_test {

using namespace data;

TEST(ArenaRank, ComesFromTheBandOfTheScore) {
    GameTables tables;
    // A score below the first band still counts as rank 1.
    for (auto [score, rank] : {std::pair(0, 1), {99, 1}, {100, 2}, {150, 2}, {999999, 40}, {-5, 1}})
        EXPECT_EQ(duelRankOf(score), rank) << score;
}

TEST(ArenaBonus, IsClaimedStepByStep) {
    GameTables tables;
    EXPECT_EQ(nextDuelBonus(0, 0), nullptr);
    EXPECT_EQ(nextDuelBonus(12, 0)->id, 1);
    // The second number is the last step claimed: after 2 comes 3.
    EXPECT_EQ(nextDuelBonus(12, 2)->id, 3);
    EXPECT_EQ(nextDuelBonus(12, 3), nullptr);
    EXPECT_EQ(nextDuelBonus(99, 5), nullptr);
}

TEST(DuelStage, IsWalkableUpToItsEdge) {
    GameTables tables;
    const Duel_map_para& stage = *tables->duel_map_para.find(1);
    for (const Ints& start : {stage.position_left, stage.position_right})
        EXPECT_TRUE(isWalkable(stage, start[0], start[1]));
    EXPECT_TRUE(isWalkable(stage, 130, 688));
    EXPECT_FALSE(isWalkable(stage, 40, 126));
    EXPECT_FALSE(isWalkable(stage, 640, 700));
    // A stage without corners holds no point.
    EXPECT_FALSE(isWalkable({}, 0, 0));
}

}  // namespace duel_test
