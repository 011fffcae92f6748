#pragma once
#include <string>

#include "core/localization.h"

// Returns a small number as a word, "三". Numbers without a word stay in digits.
inline std::string numeral(long long number) {
    const std::string digits = std::to_string(number);
    return g_tr_original("num" + digits).value_or(digits);
}

// The name of the army at that position.
inline std::string corpsName(long long position) { return g_tr("battleSetCorp", {{"index", numeral(position)}}); }
