/*
 * Checks the choice of speed-up items for a remaining time. One plan fills the time from the
 * largest items down, and the quick plan may take a larger item where smaller ones are lacking. A
 * separate function caps the count of a single item by what the others already cover. The planners
 * work on plain values, so no player or server is needed here.
 */
#include "state/speedUpPlan.h"

#include <gtest/gtest.h>

namespace speed_up_plan_test {

using namespace speedUpPlan;

// Items of the job's own kind and common ones, each for five minutes, one hour and eight hours.
constexpr int own5m = 1, own1h = 2, own8h = 3, common5m = 4, common1h = 5, own30m = 6;

struct Owned {
    int own5m = 0, own1h = 0, own8h = 0, common5m = 0, common1h = 0;
};
std::vector<Choice> bag(const Owned& owned) {
    // The common items come first and the durations are unsorted, so the planner has to find its
    // own order. Fifty 30 minute items are always on offer, yet no expected plan uses them: the
    // last 30 minutes of 8 h 30 min go to six of 5 minutes.
    return {{common5m, 300, owned.common5m, true},
            {common1h, 3600, owned.common1h, true},
            {own5m, 300, owned.own5m},
            {own30m, 1800, 50},
            {own1h, 3600, owned.own1h},
            {own8h, 28800, owned.own8h}};
}

TEST(SpeedUpPlan, CoversTheTimeWithWhatIsThere) {
    constexpr int minute = 60, hour = 3600;
    // Own items go before common ones of the same length. With 1 h items alone, 8 h 10 min takes a
    // ninth, but 1 h 10 min stops at one and leaves ten minutes open.
    struct Case {
        std::int64_t seconds;
        Owned owned;
        Counts chosen;
    };
    const Case cases[] = {
        {2 * hour + 10 * minute, {.own5m = 10}, {{own5m, 10}}},
        {2 * hour + 10 * minute, {.own5m = 100}, {{own5m, 26}}},
        {8 * hour + 30 * minute, {.own5m = 10, .own1h = 10}, {{own1h, 8}, {own5m, 6}}},
        {8 * hour + 10 * minute, {.own1h = 10}, {{own1h, 9}}},
        {8 * hour + 10 * minute, {.own5m = 100, .own1h = 3}, {{own1h, 3}, {own5m, 62}}},
        {1 * hour + 10 * minute, {.own1h = 5}, {{own1h, 1}}},
        {1 * hour + 1 * minute, {.own5m = 100}, {{own5m, 13}}},
        {2 * hour, {.own1h = 1, .common1h = 3}, {{own1h, 1}, {common1h, 1}}},
        {25 * hour + 1, {.own5m = 9, .own1h = 9, .own8h = 9}, {{own8h, 3}, {own1h, 1}, {own5m, 1}}},
        {0, {.own5m = 9}, {}},
        {-50, {.own5m = 9}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.seconds) + " s");
        Counts plan = GetPropsPlan(c.seconds, bag(c.owned));
        // A plan may hold items with a count of 0, which would make the comparison fail.
        std::erase_if(plan, [](const auto& entry) { return entry.second == 0; });
        EXPECT_EQ(plan, c.chosen);
    }
}

TEST(SpeedUpPlan, TakesOneLargerItemForSmallerOnesThatAreLacking) {
    constexpr int minute = 60, hour = 3600;
    struct Case {
        std::int64_t seconds;
        Owned owned;
        Counts chosen;
    };
    // Here 70 minutes do take a second hour. For 10 minutes, one 8 h item replaces the single 5
    // minute one instead of being added to it.
    const Case cases[] = {
        {70 * minute, {.own1h = 5}, {{own1h, 2}}},
        {10 * minute, {.own5m = 1, .own8h = 2}, {{own8h, 1}}},
        {8 * hour + 10 * minute, {.own1h = 10}, {{own1h, 9}}},
        {-50, {.own5m = 9}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.seconds) + " s");
        Counts plan = GetQuickPropsPlan(c.seconds, bag(c.owned));
        std::erase_if(plan, [](const auto& entry) { return entry.second == 0; });
        EXPECT_EQ(plan, c.chosen);
    }
}

TEST(SpeedUpPlan, HoldsACountToWhatTheOthersLeave) {
    const auto choices = bag({});
    // The owned number plays no part: the bag is empty, and 7000 / 3600 still rounds up to 2.
    EXPECT_EQ(mostUseful(own1h, 7000, {}, choices), 2) << "the last one may take off more than is left";
    // An item's own count is left out. The two half hours leave 3400 seconds, which one hour
    // covers.
    EXPECT_EQ(mostUseful(own1h, 7000, {{own1h, 2}, {own30m, 2}}, choices), 1);
    EXPECT_EQ(mostUseful(own5m, 7000, {{own8h, 1}}, choices), 0);
    EXPECT_EQ(mostUseful(own5m, -5, {}, choices), 0);
}

}  // namespace speed_up_plan_test
