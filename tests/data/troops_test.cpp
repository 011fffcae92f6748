/*
 * Checks the arithmetic of training, upgrading and forging with fixed numbers, then walks the
 * game's own soldiers and equipment to see that their links lead to existing rows. The
 * calculations take their values as arguments or from records made on the spot. The walks need a
 * GameTables first, as they read the rows through g_data.
 */
#include "data/troops.h"

#include <gtest/gtest.h>

#include "tests/data/fixture.h"

namespace troops_test {

using namespace data;

TEST(Troops, CountGemsForWhatIsHurried) {
    EXPECT_EQ(trainingGems(23052, 7), 17);
    EXPECT_EQ(healingGems({.rescue_gem_cost = 11526}, 1), 6);
    EXPECT_EQ(gemsForSecondsLeft(0), 0);
    EXPECT_EQ(gemsForSecondsLeft(3600), 148);
}

TEST(Troops, AreOrderedWithinFoodTimeAndRoom) {
    // Food for 100 / 0.375 = 266.7 soldiers is rounded down to 266. Room for 50 caps it, and
    // negative food gives 0, not a negative count.
    EXPECT_EQ(trainingLimit(100, 0.375, 500), 266);
    EXPECT_EQ(trainingLimit(100, 0.375, 50), 50);
    EXPECT_EQ(trainingLimit(-1, 0.375, 50), 0);
    const Trap trap{.train_time = 60};
    // Rates are ten-thousandths and add up before dividing: 60 / (1 + 0.2 + 0.3) = 40. A fixed
    // buff is subtracted, 60 - 10 = 50, and the 3000 doesn't change that result.
    EXPECT_DOUBLE_EQ(trapSeconds(trap, {BuffKind::rate, 2000}, 3000), 40);
    EXPECT_DOUBLE_EQ(trapSeconds(trap, {BuffKind::fixed, 10}, 3000), 50);
    // 360 traps of 40 seconds fill 14400 seconds, four hours, which limits the first order. The
    // second is limited by its 100.
    EXPECT_EQ(trapLimit(1000, 40), 360);
    EXPECT_EQ(trapLimit(100, 40), 100);
}

TEST(Troops, AreUpgradedAsFarAsFoodGoes) {
    EXPECT_EQ(upgradeLimit(100, 10, 0.4, 0.5), 100);  // each needs a tenth more
    // The food only has to cover the difference: 10 / (0.5 - 0.25) = 40. Where the new soldier
    // eats less there is no positive difference, and the next result is 10 / 0.4 = 25.
    EXPECT_EQ(upgradeLimit(1000, 10, 0.25, 0.5), 40);
    EXPECT_EQ(upgradeLimit(100, 10, 0.5, 0.4), 25);
    EXPECT_EQ(upgradeLimit(100, -1, 0.4, 0.5), 0);
}

TEST(Forge, TakesAndGivesTheSilverThatTheBuffsLeave) {
    // Silver is the entry of type 3 with its amount in the second member; the item entry doesn't
    // count. The cuts add up, 1000 * (1 - 0.1 - 0.25) = 650, and cuts above the whole price leave
    // 0. Decomposing rounds 1501.5 down to 1501.
    const Equipment piece{.consume = {{1, 30101, 4}, {3, 1000, 0}}};
    EXPECT_EQ(silverToAdvance(piece, 0.1, 0.25), 650);
    EXPECT_EQ(silverToAdvance(piece, 0.9, 0.25), 0);
    EXPECT_EQ(silverFromDecomposing(1001, 0.25, 0.25), 1501);
    // Exact results aren't rounded.
    for (const auto& [silver, cut, left] : {std::tuple{500, 0.18, 410}, {250, 0.42, 145}, {1000, 0.07, 930}})
        EXPECT_EQ(silverToAdvance({.consume = {{3, silver, 0}}}, cut, 0), left) << silver << " less " << cut;
    for (const auto& [silver, more, got] : {std::tuple{250, 0.26, 315}, {100, 0.1, 110}, {1000, 0.15, 1150}})
        EXPECT_EQ(silverFromDecomposing(silver, more, 0), got) << silver << " and " << more;
}

TEST(Soldiers, OfTheGameRiseThroughTenLevels) {
    GameTables tables;
    EXPECT_EQ(bestSoldier(1, 4001)->id, 10001);
    EXPECT_EQ(bestSoldier(2, 4001), nullptr);
    EXPECT_EQ(bestSoldier(1, 4050)->soldier_level, 10);
    EXPECT_EQ(bestTrap(2, 3004)->id, 10002);
    // This lookup wants the exact building level, unlike bestSoldier: 4003 opens a soldier, but
    // 4004 opens none.
    EXPECT_EQ(soldierOpenedBy(4003)->id, 10002);
    EXPECT_EQ(soldierOpenedBy(4004), nullptr);
    EXPECT_EQ(trapOpenedBy(3005)->level, 2);
    for (const Soldier& soldier : g_data->soldier) {
        SCOPED_TRACE(soldier.id);
        EXPECT_TRUE(g_data->build.find(soldier.need_build_id));
        for (int buff : soldier.add_buff) EXPECT_TRUE(g_data->buff.find(buff));
        const Soldier* next = g_data->soldier.find(soldier.upgrade_id);
        // Tested in both directions: level 10 must have no next soldier, and each lower level must
        // have one.
        EXPECT_EQ(next == nullptr, soldier.soldier_level == 10);
        if (!next) continue;
        EXPECT_EQ(next->arm_type, soldier.arm_type);
        EXPECT_GT(next->attack, soldier.attack);
        EXPECT_GT(next->power, soldier.power);
        // Attack and power must rise strictly, but time, building and first cost may stay the same
        // from one level to the next.
        EXPECT_GE(next->train_time, soldier.train_time);
        EXPECT_GE(next->need_build_id, soldier.need_build_id);
        EXPECT_GE(next->cost.front().value, soldier.cost.front().value);
    }
}

TEST(Equipment, OfTheGameNamesOnlyWhatExists) {
    GameTables tables;
    for (const Equipment& piece : g_data->equipment) {
        SCOPED_TRACE(piece.id);
        // The id holds the star level in its last two digits: original 123 with 4 stars is 12304.
        EXPECT_EQ(piece.id, piece.item_original_id * 100 + piece.star_level);
        const Equipment* next = g_data->equipment.find(piece.target_equip);
        // A positive target must exist, while 0 or less means that the piece can't advance and
        // must find no row.
        EXPECT_EQ(next != nullptr, piece.target_equip > 0);
        if (next) {
            EXPECT_GE(next->power, piece.power);
        }
        for (int drop : {piece.recast, piece.decomposition}) EXPECT_TRUE(drop <= 0 || g_data->drop.find(drop)) << drop;
        for (int skill : piece.equip_skill_id) EXPECT_TRUE(g_data->equip_skill.find(skill)) << skill;
        // Type 1 is looked up among the items and type 2 among the equipment. Other types, such as
        // silver, have no row to find.
        for (const DropTriple& entry : piece.consume) {
            if (entry.type == 1) {
                EXPECT_TRUE(g_data->item.find(entry.id)) << entry.id;
            }
            if (entry.type == 2) {
                EXPECT_TRUE(g_data->equipment.find(entry.id)) << entry.id;
            }
        }
    }
    for (const Equip_master& treasure : g_data->equip_master)
        for (int skill : treasure.equip_skill_id) EXPECT_TRUE(g_data->equip_skill.find(skill)) << skill;
    for (int universal : {90100, 90200, 90300, 90400, 90500})
        EXPECT_EQ(g_data->equipment.find(universal)->equip_type, 0);
    EXPECT_EQ(favouredArm(10010), 2);
    EXPECT_EQ(favouredArm(1), 0);
}

}  // namespace troops_test
