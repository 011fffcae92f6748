/*
 * Checks VIP levels, the adviser's ratings and the chain of tasks against the game's own tables.
 * The functions under test take no tables as argument, so each test first makes a GameTables and
 * keeps it until its end. The main-line tests replay the missions in table order and note in a map
 * which level each kind of building has reached. Building ids are split as kind * 1000 + level
 * throughout, so 4003 is kind 4 at level 3.
 */
#include "data/tasks.h"

#include <set>

#include "data/items.h"
#include "tests/data/fixture.h"

namespace tasks_test {

using namespace data;

// At the top level both numbers stop at 4000000, however many points there are. Signing in has no
// points for 13 as the first argument, which gives nullopt and not 0.
TEST(Vip, CountsPointsAgainstTheNextLevel) {
    GameTables tables;
    EXPECT_EQ(vipPoints(3, 600).needed, 1200);
    EXPECT_EQ(vipPoints(3, 600).reached, 600);
    EXPECT_EQ(vipPoints(topVip, 9999999).needed, 4000000);
    EXPECT_EQ(vipPoints(topVip, 9999999).reached, 4000000);

    EXPECT_EQ(signInPoints(1, false, 1), 30);
    EXPECT_EQ(signInPoints(1, true, 9), 100);
    EXPECT_EQ(signInPoints(13, true, 1), std::nullopt);
}

TEST(Vip, ListsPrivilegesFromTheHighestKind) {
    GameTables tables;
    const auto first = vipPrivileges(1), second = vipPrivileges(2);
    ASSERT_EQ(first.size(), 2u);
    EXPECT_EQ(first[0]->privilege_type, 2);
    EXPECT_EQ(second.size(), 4u);
    EXPECT_EQ(vipPrivilege(1, moreArmies), 0);
    // A privilege that a level lacks counts as 0, as moreArmies does at level 1. One that vanished
    // at the next level would therefore fail here, just like one that shrank.
    for (int level = 1; level < topVip; ++level)
        for (const Vip_Privilege* row : vipPrivileges(level))
            EXPECT_GE(vipPrivilege(level + 1, row->privilege_type), row->buff_num) << level;
}

TEST(Advisor, RatesByTheLowestTarget) {
    GameTables tables;
    EXPECT_EQ(advisorTarget(1, 9), 360);
    EXPECT_EQ(advisorTarget(1, 8), std::nullopt);
    // 180 of 360 is 50 percent, and anything beyond the target is capped at 100.
    EXPECT_EQ(advisorPercent(180, 360), 50);
    EXPECT_EQ(advisorPercent(9999, 360), 100);
    // Both sides of each border are tested: grade 1 begins at 70 and grade 2 at 51, so 50 already
    // falls to grade 3.
    for (auto [percent, grade] : {std::pair(100, 1), {70, 1}, {69, 2}, {51, 2}, {50, 3}})
        EXPECT_EQ(advisorGrade(percent), grade) << percent;
}

TEST(Advisor, SaysHowManyPlayersAreSurpassed) {
    GameTables tables;
    // A power of 302718 is the middle at level 9. The result stays between 1 and 99, so even 10 or
    // a billion never gives 0 or 100.
    EXPECT_EQ(surpassedByPower(302718, 9), 50);
    EXPECT_EQ(surpassedByPower(10, 9), 1);
    EXPECT_EQ(surpassedByPower(1e9, 9), 99);
    // Half the way from 250000 to the middle power of level 9, which is 26359, again gives 50. The
    // next line takes a quarter of the way from 302718 to 462586, which is 39967, and gives 25 at
    // level 10.
    EXPECT_EQ(surpassedToday((302718 - 250000) / 2.0, 9), 50);
    EXPECT_EQ(surpassedToday((462586 - 302718) / 4.0, 10), 25);
}

TEST(Advisor, HasAHintForEachButtonOfEachLevel) {
    GameTables tables;
    for (int group = 1; group <= 5; ++group)
        for (int level = 9; level <= 20; ++level)
            for (HintKind kind : {HintKind::troops, HintKind::generals, HintKind::research})
                EXPECT_FALSE(advisorHints(group, level, kind).empty()) << group << ' ' << level;
    EXPECT_EQ(advisorHints(1, 9, HintKind::troops).size(), 1u) << "hints without a condition never show";
}

// Each building task can be done when it comes: its target was an earlier task, or exists from the start.
TEST(MainLine, NeverAsksForWhatCantBeBuiltYet) {
    constexpr int fieldOf[] = {0, 16, 26, 21, 31, 36};  // kind of field by resource
    GameTables tables;
    // Levels by kind of building, beginning with what a new city has. Looking up a kind that is
    // not built yet adds it with level 0, so requirements on it fail.
    std::map<int, int> reached{{1, 1}, {2, 1}, {16, 1}, {26, 1}};
    const Mission* before = nullptr;
    for (const Mission& task : tables->mission) {
        if (!isMainTask(task.mission_type)) continue;
        // The main tasks must form one chain in table order, each named by the one before it. The
        // first has no predecessor to be named by.
        EXPECT_TRUE(!before || before->next_mission_id == task.id) << task.id;
        before = &task;
        // A task without a target building still takes its place in the chain, which is why this
        // comes after the chain is checked.
        if (task.mission_target == 0) continue;
        const Build* target = tables->build.find(task.mission_target);
        ASSERT_TRUE(target) << task.id;
        // A needed 4003 asks for kind 4 at level 3 or higher.
        for (int needed : target->pre_build_id)
            EXPECT_GE(reached[needed / 1000], needed % 1000) << task.id << " needs " << needed;
        // The resource of each cost must have at least one field of its kind by now: resource 3
        // needs a building of kind 21.
        for (const Pair& cost : target->cost)
            EXPECT_GT(reached[fieldOf[cost.type]], 0) << task.id << " costs " << cost.type;
        // Only tasks of type 1 raise a building, and only after their own requirements were
        // checked, so a task can't meet them by itself. Other types need the target to stand
        // already.
        if (task.mission_type == 1)
            reached[target->origin_build_id] = target->build_level;
        else
            EXPECT_GE(reached[target->origin_build_id], target->build_level) << task.id;
    }
    EXPECT_GE(reached[1], 20);
}

// The tasks of a day stay worth doing: eight easy ones pay for the next level of the main building.
TEST(DailyTasks, GiveMoreToALordWhoseBuildingsCostMore) {
    // Id of the gold entry in the expanded drops of a task.
    constexpr int gold = 10100;
    GameTables tables;
    for (int level = 1; level < 50; ++level) {
        // Only the first cost of the next level is compared. The loop ends at 49 because it reads
        // level + 1.
        const int price = buildAt(1, level + 1)->cost.front().value;
        for (const Mission& task : tables->mission) {
            if (isMainTask(task.mission_type) || task.star_level != 1) continue;
            const auto gifts = expandDrops(task.drop, level);
            const auto gift = std::ranges::find(gifts, gold, &DropTriple::id);
            // An ASSERT, because the entry is read on the next line. If the next level costs 4000,
            // each task has to give at least 500.
            ASSERT_NE(gift, gifts.end()) << task.id;
            EXPECT_GE(8.0 * gift->num, price) << task.id << " at level " << level;
            // The search finds only the first gold entry, so a second one would make the
            // comparison above count too little.
            EXPECT_EQ(std::ranges::count(gifts, gold, &DropTriple::id), 1) << task.id;
        }
    }
}

// Only tasks lead to the buildings inside the walls whose places have no sign.
TEST(MainLine, AsksForEveryBuildingInsideTheWalls) {
    constexpr int observatory = 49;  // exists in a new city
    GameTables tables;
    std::set<int> asked{observatory};
    for (const Mission& task : tables->mission)
        if (isMainTask(task.mission_type)) asked.insert(task.mission_target / 1000);
    for (const Build_position& place : tables->build_position)
        for (const int building : place.build_id) EXPECT_TRUE(asked.contains(building / 1000)) << building;
}

// The adviser and the made-up neighbours compare the player with others of the same level.
TEST(MainLine, MakesALordAboutAsStrongAsOthersOfTheSameLevel) {
    GameTables tables;
    // Starts empty, so a building adds power only after a task has raised it.
    std::map<int, int> reached;
    for (const Mission& task : tables->mission) {
        if (task.mission_type != 1) continue;
        const int kind = task.mission_target / 1000, level = task.mission_target % 1000;
        // The power is taken just before the main building rises, and compared at its old level.
        // The lookup may add a kind with level 0, but the end of the same pass replaces it, so the
        // sum below never meets a level 0.
        if (const int before = reached[kind]; kind == 1 && before >= 9 && before <= 20) {
            double power = 0;
            for (const auto& [other, its] : reached) power += buildAt(other, its)->power;
            const int surpassed = surpassedByPower(power, before);
            EXPECT_TRUE(surpassed >= 25 && surpassed <= 60) << surpassed << "% at level " << before;
        }
        reached[kind] = level;
    }
}

// The player has two generals, with as many of the best infantry as the buildings of earlier tasks allow.
TEST(MainLine, SendsNobodyAgainstRobbersThatAreTooStrong) {
    enum { infantryCamp = 4, drillGround = 41, soldiersOfAGeneral = 14, monsters = 1400, firstLeader = 20050 };
    GameTables tables;
    std::map<int, int> reached{{infantryCamp, 1}, {drillGround, 1}};
    for (const Mission& task : tables->mission) {
        if (task.mission_type == 1) reached[task.mission_target / 1000] = task.mission_target % 1000;
        if (task.mission_target2 != huntMonsters) continue;
        const Soldier* best = bestSoldier(1, infantryCamp * 1000 + reached[infantryCamp]);
        const Build* ground = buildAt(drillGround, reached[drillGround]);
        // The lair's id is 1400 plus the number in the task, so 5 means element 1405.
        const Map_Element* lair = tables->map_element.find(monsters + task.mission_number);
        ASSERT_TRUE(best && ground && lair) << task.id;
        const int led = generalByOriginalId(firstLeader)->max_soldier + outputOf(*ground, soldiersOfAGeneral);
        // One soldier's power counts in ten-thousandths: two generals leading 1000 each with power
        // 50000 make 10000. Starting with 2.0 keeps the division from dropping the fraction.
        EXPECT_GE(2.0 * led * best->power / 10'000, tables->npc.find(lair->npc_id)->power) << task.id;
    }
}

}  // namespace tasks_test
