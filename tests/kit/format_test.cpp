/*
 * Pins down how durations and counts are written, with tables of inputs and the exact texts
 * expected for them.
 */
#include "state/format.h"

#include <gtest/gtest.h>

namespace format_test {

using namespace gameTools;

TEST(Format, Durations) {
    using enum ClockType;
    // Types that show a single unit round up: 3725 seconds are "2hour" and 61 are "2min", while
    // exactly 60 stay "1min". The others keep the rest, so 3725 seconds are "62:05" in minutes and
    // seconds. Negative time counts as zero.
    constexpr int minute = 60, hour = 3600, day = 86400;
    const struct {
        std::int64_t seconds;
        ClockType type;
        const char* text;
    } cases[] = {
        {-5, AUTO, "00:00:00"},
        {day - 1, AUTO, "23:59:59"},
        {day, AUTO, "1d 00:00:00"},
        {59, AUTOMAXTYPE, "59sec"},
        {minute, AUTOMAXTYPE, "1min"},
        {hour + 125, AUTOMAXTYPE, "2hour"},
        {day + 1, AUTOMAXTYPE, "2day"},
        {hour + 125, AUTODAYORTIME, "01:02:05"},
        {day + 1, AUTODAYORTIME, "2day"},
        {day + hour + 61, NODAY, "25:01:01"},
        {0, ONLYDAY, "0day"},
        {61, ONLYMINS, "2min"},
        {hour + 125, MINSSCONDS, "62:05"},
    };
    for (const auto& c : cases) EXPECT_EQ(convertSecondToString(c.seconds, c.type), c.text) << c.seconds;
}

TEST(Format, Counts) {
    // A gap between digits is filled by a single 零, as in 1001. From 10000 on plain digits are
    // used, and a negative number gives an empty text.
    const std::pair<int, const char*> chinese[] = {
        {0, "零"},      {10, "一十"},       {29, "二十九"},       {101, "一百零一"},        {110, "一百一十"},
        {1000, "一千"}, {1001, "一千零一"}, {1010, "一千零一十"}, {9999, "九千九百九十九"}, {10000, "10000"},
        {-1, ""},
    };
    for (const auto& [number, text] : chinese) EXPECT_EQ(SectionToChinese(number), text);

    // Short counts keep one decimal from 1000 on; negative ones are not shortened.
    const std::tuple<long long, const char*, const char*> counts[] = {
        {0, "0", "0"},
        {999, "999", "999"},
        {1000, "1,000", "1.0K"},
        {1500, "1,500", "1.5K"},
        {1234567, "1,234,567", "1.2M"},
        {-1234, "-1,234", "-1234"},
    };
    for (const auto& [count, grouped, abbreviated] : counts) {
        EXPECT_EQ(groupedCount(count), grouped);
        EXPECT_EQ(shortCount(count), abbreviated);
    }
}

}  // namespace format_test
