/*
 * Checks the rules for research, the lord's levels and talents, first with plain numbers and then
 * against the game's tables. Two tests play a whole tree through: they learn whatever is open,
 * pass after pass, until a pass adds nothing, and then expect that every kind has reached its end.
 * The others compare neighbouring levels, so that progress never gets cheaper or weaker.
 */
#include "data/research.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "data/troops.h"
#include "tests/data/fixture.h"

namespace research_test {

using namespace data;

TEST(Research, CostsWhatTheBuffsLeave) {
    EXPECT_EQ(scienceCost(301, 0), 301);
    // Buffs count in ten-thousandths, so 1000 takes off a tenth: 270.9 becomes 271, while 300
    // gives exactly 270.
    EXPECT_EQ(scienceCost(301, 1000), 271);
    EXPECT_EQ(scienceCost(300, 1000), 270);
    EXPECT_EQ(scienceSeconds({.need_time = 600}, 10000), 300);
    // Time is divided by the buff instead of reduced by it: 100 / 1.2 = 83.3, rounded up to 84. In
    // the same way 10000 halves the time and doesn't bring it to zero.
    EXPECT_EQ(scienceSeconds({.need_time = 100}, 2000), 84);
}

// All kinds in both trees can be learnt to the top with an institute of the top level.
TEST(Research, OfTheGameCanAllBeLearnt) {
    GameTables tables;
    std::map<int, int> levels;
    // Asks with contains() first, because operator[] alone would insert every kind asked about and
    // spoil the count of learnt kinds below.
    const LevelLearnt levelOf = [&](int kind) { return levels.contains(kind) ? levels[kind] : 0; };
    // A row may depend on one further down the table, so a single pass isn't enough. The loop ends
    // because each success raises a level and the table has a finite number of rows.
    for (bool learnt = true; learnt;) {
        learnt = false;
        for (const Science& science : g_data->science) {
            const Ints first = conditionsOf(science);
            if (science.level_id != levelOf(science.science_type_id) + 1 || science.build_level > 50) continue;
            if (!std::ranges::all_of(first, [&](int id) { return isLearnt(id, levelOf); })) continue;
            levels[science.science_type_id] = science.level_id;
            learnt = true;
        }
    }
    ASSERT_EQ(levels.size(), 143u);
    for (auto [kind, level] : levels) EXPECT_EQ(level, scienceAt(kind, 1)->max_level) << kind;
}

TEST(Research, GrowsDearerAndStrongerWithEachLevel) {
    GameTables tables;
    for (const Science& science : g_data->science) {
        SCOPED_TRACE(science.id);
        const Science* next = scienceAt(science.science_type_id, science.level_id + 1);
        // The last level of a kind must carry 0 here; a forgotten link and one to the wrong row
        // both fail.
        EXPECT_EQ(science.next_science, next ? next->id : 0);
        if (!next) continue;
        EXPECT_GE(next->need_time, science.need_time);
        EXPECT_GE(next->gem_cost, science.gem_cost);
        EXPECT_GE(next->build_level, science.build_level);
        EXPECT_GT(next->max_buff_num, science.max_buff_num);
        // Guards the loop after it, which uses the same index in both lists and would otherwise
        // read past the end of the shorter one.
        ASSERT_GE(next->cost.size(), science.cost.size());
        for (std::size_t i = 0; i < science.cost.size(); ++i) EXPECT_GE(next->cost[i].value, science.cost[i].value);
    }
    EXPECT_EQ(scienceAt(2, 1)->need_time, 600);
    EXPECT_EQ(instantGems(*scienceAt(2, 1)), 640);
}

TEST(Research, CostsNoLessAtOnceThanOnceItRuns) {
    GameTables tables;
    for (const Science& science : g_data->science)
        EXPECT_GE(instantGems(science), 10 * gemsForSecondsLeft(science.need_time)) << science.id;
}

TEST(Lord, RisesByExperience) {
    GameTables tables;
    EXPECT_EQ(expToTopLevel(g_data->master.back().exp - 5), 5);
    // Experience beyond the top level leaves 0 to gain, not a negative number.
    EXPECT_EQ(expToTopLevel(g_data->master.back().exp + 5), 0);
    for (const Master& master : g_data->master) {
        const Master* next = g_data->master.find(master.id + 1);
        if (next) {
            EXPECT_GT(next->exp, master.exp);
        }
        EXPECT_TRUE(g_data->drop.find(master.drop)) << master.drop;
    }
    // A gap in the ids would make find(master.id + 1) return null and skip a comparison in
    // silence; this check notices it.
    EXPECT_EQ(g_data->master.back().id, static_cast<int>(g_data->master.size()));
}

// Learning every available talent, whatever it costs, leads to the end of all three trees.
TEST(Talents, OpenOneAfterTheOther) {
    GameTables tables;
    std::map<int, int> learnt;  // kind -> present talent
    for (bool more = true; more;) {
        more = false;
        // The ids are gathered once per pass, so a talent learnt during a pass opens others only
        // in the next one.
        Ints ids;
        for (auto [kind, id] : learnt) ids.push_back(id);
        for (const Talent& talent : g_data->talent) {
            const auto known = learnt.find(talent.talent_type_id);
            // A new kind starts at level 1 and only if its talent is open. A known kind moves on
            // by one, and the addresses can be compared because nextTalent points into the same
            // table.
            const bool next = known == learnt.end() ? talent.level_id == 1 && isTalentOpen(talent, ids)
                                                    : nextTalent(*g_data->talent.find(known->second)) == &talent;
            if (!next) continue;
            learnt[talent.talent_type_id] = talent.id;
            more = true;
        }
    }
    EXPECT_EQ(learnt.size(), 70u);
    for (auto [kind, id] : learnt) EXPECT_EQ(nextTalent(*g_data->talent.find(id)), nullptr) << kind;
    for (const Master_skill& skill : g_data->master_skill)
        EXPECT_TRUE(g_data->talent.find(skill.talent_id)) << skill.id;
}

}  // namespace research_test
