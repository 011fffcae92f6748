/*
 * Turns a building output's stored number into what the player reads: rates in ten-thousandths
 * become percentages, everything else a rounded, grouped count.
 */
#include "game/buildings/outputText.h"

#include <cmath>

#include "data/tables.h"
#include "state/format.h"

double outputText::shownValue(const data::Pair& output) {
    constexpr int reinforcements = 12;
    return output.value + (output.type == reinforcements ? data::setting(data::Setting::default_friendly_num) : 0);
}

std::string outputText::percent(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.14g%%", value);
    return text;
}

// A rate of 250 gives 250 / 100 and so "2.5%".
std::string outputText::format(const data::Output_type& type, double value) {
    constexpr int perTenThousand = 1;
    return type.num_type == perTenThousand ? percent(value / 100) : gameTools::groupedCount(std::llround(value));
}
