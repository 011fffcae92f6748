/*
 * Checks the reader of formulas: the first test fixes precedence, order and functions by worked
 * values, the second wants no value, and no crash, for whatever can't be computed.
 */
#include "core/formula.h"

#include <gtest/gtest.h>

namespace formula_test {

TEST(Formula, FollowsItsGrammar) {
    const formula::Record general{{"force", 90}, {"charm", 40}, {"skill_lv", 3}};
    const formula::Variables variables{{"v1", general}, {"lv", 10.0}};
    // The last but one is floor((100 + 60 + 135) / 100) / 10 = 2 / 10, and the last is floor(100 /
    // 1.0111) = 98.
    const std::pair<std::string_view, double> cases[] = {
        {"1", 1},
        {"0", 0},
        {"15 + v1.skill_lv * 5", 30},
        {"10-2-3", 5},
        {"100/8/2", 6.25},
        {"2*(lv+0.5)", 21},
        {" math.max( v1.charm , v1.force,lv ) ", 90},
        {"math.max (v1 . charm, 50) * (1 + lv)", 550},
        {"math.floor((100+v1.skill_lv*20+math.max(v1.force,v1.charm)*1.5)/100)/10", 0.2},
        {"math.floor(100/(1/90+1000/(lv*100)))", 98},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_DOUBLE_EQ(formula::value(text, variables).value_or(-1), expected) << text;
}

TEST(Formula, GivesNoValueForWhatItCannotRead) {
    // lv is 0 here, so that 100/lv divides by zero.
    const formula::Variables variables{{"v1", formula::Record{{"force", 90}}}, {"lv", 0.0}};
    for (std::string text : {"", "  ", "1 +", "(1", "1 2", "v1", "v1.charm", "lv.force", "star", "os.exit(1)",
                             "math.floor(1,2)", "100/lv", "-", "1;2"})
        EXPECT_EQ(formula::value(text, variables), std::nullopt) << text;
    // A reader that calls itself for each bracket without a limit on depth would exhaust the stack
    // here.
    EXPECT_EQ(formula::value(std::string(100'000, '('), variables), std::nullopt);
}

}  // namespace formula_test
