/*
 * Checks the exact text that Json writes, since the server reads that text.
 */
#include "core/json.h"

namespace json_test {

TEST(Json, WritesFieldsAsTheServerReadsThem) {
    const std::string block = "Player";
    // Fields keep the order in which they were given, and braces around a single string make a
    // list of one.
    const Json fields = {{"position", 2001}, {"general", {10012, 10013}}, {"name", {block}}, {"text", "a\"\\\n\x01"},
                         {"share", 1.5},     {"field", Json::object()}};
    EXPECT_EQ(
        fields.dump(),
        R"({"position":2001,"general":[10012,10013],"name":["Player"],"text":"a\"\\\n\u0001","share":1.5,"field":{}})");

    Json list;
    list.push_back({{"is_poor", true}});
    EXPECT_EQ(list.dump(), R"([{"is_poor":true}])");
}

// The byte FF isn't valid UTF-8; it is replaced, and the letter after it survives.
TEST(Json, MendsBrokenLetters) { EXPECT_EQ(Json("\xff韩").dump(), "\"\uFFFD韩\""); }

}  // namespace json_test
