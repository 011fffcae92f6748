/*
 * Checks the two layouts of a growth tree, given as kinds with the kinds they need.
 */
#include <gtest/gtest.h>

#include <set>

#include "kit/growthTree.h"

namespace growth_tree_test {

using growthTree::Place, growthTree::Plan;

// No two places may share a cell, and columns and lanes are limits that no place reaches.
void expectSetOut(const Plan& plan) {
    std::set<std::pair<int, double>> taken;
    for (const Place& place : plan.places) {
        EXPECT_TRUE(taken.emplace(place.column, place.lane).second) << place.kind;
        EXPECT_LT(place.column, plan.columns);
        EXPECT_LT(place.lane, plan.lanes);
    }
}

TEST(GrowthTree, KeepsBranchesInTheirLanes) {
    const Plan plan = growthTree::byLanes({{1}, {2, {1}}, {3, {1}}, {4, {2}}, {5, {3}}, {6, {5}}});
    expectSetOut(plan);
    EXPECT_EQ(plan.columns, 4);
    EXPECT_EQ(plan.lanes, 2);
    // The root sits halfway between its two branches, 2-4 and 3-5-6.
    EXPECT_EQ(plan.places[0].lane, 0.5);
    EXPECT_EQ(plan.places[5].lane, plan.places[2].lane);
}

TEST(GrowthTree, SpreadsBranchesThatJoinAgain) {
    const Plan plan = growthTree::spread({{1}, {2, {1}}, {3, {1}}, {4, {1}}, {5, {2, 3}}, {6, {5}}});
    expectSetOut(plan);
    EXPECT_EQ(plan.lanes, 3);
    // Kind 5 needs both 2 and 3, so it stands one column after them, in the middle lane.
    EXPECT_EQ(plan.places[4].column, 2);
    EXPECT_EQ(plan.places[4].lane, 1);
}

}  // namespace growth_tree_test
