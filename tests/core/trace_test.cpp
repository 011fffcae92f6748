/*
 * Checks that masked replaces the values of identifying keys in a logged text and leaves the rest
 * alone.
 */
#include "core/trace.h"

#include <gtest/gtest.h>

namespace trace_test {

TEST(Trace, HidesValuesThatProveWhoSomebodyIs) {
    // The value goes together with its quotes, be it a number, escaped or cut off. "uuid" as a
    // value stays, and so does a key without a value.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"uuid":"7_qirv","position":2001,"hashCode":"a\"b"})", R"({"uuid":***,"position":2001,"hashCode":***})"},
        {R"(json={"login_hashcode" : "x,y" , "n":"uuid"}@12ab)", R"(json={"login_hashcode" : *** , "n":"uuid"}@12ab)"},
        {R"({"data":{"token":12,"list":["userCode"]}})", R"({"data":{"token":***,"list":["userCode"]}})"},
        {R"({"data":{"valid_code":"4711"}})", R"({"data":{"valid_code":***}})"},
        {R"({"userCode":"cut o)", R"({"userCode":***)"},
        {R"({"userCode")", R"({"userCode")"},
        {"<html>", "<html>"},
        {"", ""},
    };
    for (const auto& [text, shown] : cases) EXPECT_EQ(masked(text), shown);
}

}  // namespace trace_test
