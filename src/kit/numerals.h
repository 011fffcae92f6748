#pragma once
#include <string>

#include "core/localization.h"

// A small number as a word, "三". One that the language has no word for stays in digits.
inline std::string numeral(long long number) {
    const std::string digits = std::to_string(number);
    return g_tr_original("num" + digits).value_or(digits);
}

// What the army at that position is called.
inline std::string corpsName(long long position) { return g_tr("battleSetCorp", {{"index", numeral(position)}}); }
