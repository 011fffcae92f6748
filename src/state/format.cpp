/*
 * Turns durations and counts into the short texts of the screen. Durations go through one switch,
 * in which the automatic clock types pick a concrete type by size and call the same function
 * again. The clock types with a single unit round up through `begun`, except seconds, which need
 * no rounding.
 */
#include "state/format.h"

#include <cstdio>

namespace gameTools {
namespace {

constexpr std::int64_t minute = 60, hour = 3600, day = 86400;

template <class... Numbers>
std::string print(const char* form, Numbers... numbers) {
    // `%lld` needs exactly a long long, which std::int64_t isn't on every platform, hence the cast
    // below.
    char text[64];
    std::snprintf(text, sizeof text, form, static_cast<long long>(numbers)...);
    return text;
}

// Counts a started unit as a whole one: 61 seconds are (61 + 59) / 60 = 2 minutes. `seconds` must
// not be negative.
std::int64_t begun(std::int64_t seconds, std::int64_t unit) { return (seconds + unit - 1) / unit; }

}  // namespace

std::string convertSecondToString(std::int64_t s, ClockType type) {
    using enum ClockType;
    if (s < 0) s = 0;
    switch (type) {
        case AUTO:
            if (s < day) return convertSecondToString(s, NODAY);
            return print("%lldd %02lld:%02lld:%02lld", s / day, s / hour % 24, s / minute % 60, s % 60);
        case AUTOMAXTYPE: {
            const ClockType largest = s >= day ? ONLYDAY : s >= hour ? ONLYHOURS : s >= minute ? ONLYMINS : ONLYSECONDS;
            return convertSecondToString(s, largest);
        }
        case AUTODAYORTIME:
            return convertSecondToString(s, s >= day ? ONLYDAY : NODAY);
        case NODAY:
            return print("%02lld:%02lld:%02lld", s / hour, s / minute % 60, s % 60);
        case ONLYDAY:
            return print("%lldday", begun(s, day));
        case ONLYHOURS:
            return print("%lldhour", begun(s, hour));
        case ONLYMINS:
            return print("%lldmin", begun(s, minute));
        case ONLYSECONDS:
            return print("%lldsec", s);
        case MINSSCONDS:
            return print("%02lld:%02lld", s / minute, s % 60);
    }
    return {};
}

std::string SectionToChinese(int number) {
    static constexpr const char* numerals[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
    static constexpr const char* units[] = {"", "十", "百", "千"};
    if (number < 0) return {};
    if (number == 0) return numerals[0];
    if (number > 9999) return std::to_string(number);
    std::string text;
    bool zero = true;  // whether the digit to the right is a zero or missing
    // Goes from the last digit to the first and puts each in front. 101 grows as 一, 零一, 一百零一. A
    // run of zeros gives a single 零, and zeros at the end give none, since `zero` starts as true.
    for (int place = 0; number > 0; ++place, number /= 10) {
        const int digit = number % 10;
        if (digit != 0)
            text = std::string(numerals[digit]) + units[place] + text;
        else if (!zero)
            text = numerals[0] + text;
        zero = digit == 0;
    }
    return text;
}

std::string groupedCount(std::int64_t count) {
    std::string text = std::to_string(count);
    const std::size_t sign = count < 0 ? 1 : 0;
    // `at` stays left of the comma just inserted, so 1234567 becomes 1234,567 and then 1,234,567.
    // Counting from `sign` keeps -123 from becoming -,123.
    for (std::size_t at = text.size(); at > sign + 3;) text.insert(at -= 3, ",");
    return text;
}

std::string shortCount(std::int64_t count) {
    char text[32];
    if (count >= 1'000'000)
        std::snprintf(text, sizeof text, "%.1fM", static_cast<double>(count) / 1e6);
    else if (count >= 1000)
        std::snprintf(text, sizeof text, "%.1fK", static_cast<double>(count) / 1e3);
    else
        return std::to_string(count);
    return text;
}

}  // namespace gameTools
