#pragma once
#include <cstdint>
#include <string>

// Durations and counts as texts. Every count on the screen is written by `groupedCount` or `shortCount`.
namespace gameTools {

enum class ClockType {
    AUTO,           // 01:02:05; from one day on 1d 01:02:05
    AUTOMAXTYPE,    // only the largest unit, rounded up
    AUTODAYORTIME,  // whole days; below one day 01:02:05
    NODAY,          // 25:01:01
    ONLYDAY,
    ONLYHOURS,
    ONLYMINS,
    ONLYSECONDS,
    MINSSCONDS,  // 62:05
};

std::string convertSecondToString(std::int64_t seconds, ClockType type = ClockType::AUTO);
std::string SectionToChinese(int number);      // 一百零一; plain digits from 10000 on
std::string groupedCount(std::int64_t count);  // 1,234,567
std::string shortCount(std::int64_t count);    // 12.3K, 4.5M

}  // namespace gameTools
