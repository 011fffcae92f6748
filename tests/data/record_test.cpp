/*
 * Checks how JSON becomes C++ records and how single values are asked for. Most tests parse a text
 * into a Town, whose fields cover the supported kinds: numbers, texts, lists, maps, optionals and
 * enums. They show which loose forms are converted and that a misfit leaves its field as it was
 * instead of failing the whole record. The last test uses Value directly, without a record.
 */
#include <gtest/gtest.h>

#include "data/fields.h"
#include "data/value.h"
#include "data/values.h"

namespace record_test {

struct Officer {
    std::string name;
    std::optional<int> rank;
};

enum class Gate { shut = 1, open };

// Fields are matched to JSON members by name, so renaming one means changing the texts in the
// tests too. The braces give each number a known start of zero, which the tests for misfits rely
// on.
struct Town {
    int id{};
    long long owner{};
    double rate{};
    bool open{};
    std::string title;
    data::Ints roads;
    std::vector<data::DropTriple> gifts;
    std::map<int, Officer> officers;
    std::unordered_map<std::string, int> stores;
    std::optional<int> flag;
    Gate gate{}, postern{};
};

Town town(std::string_view text) { return data::Value::parse(text).value().as<Town>(); }

TEST(Record, ReadsItsFieldsByName) {
    const Town t = town(R"({"title":"邯郸","id":7,"owner":100000000123456,"rate":0.25,"open":true,"colour":[1,{"a":2}],
        "roads":[3,1,2],"gifts":[[1,2,30],{"id":5,"num":6}],"officers":{"4":{"name":"李牧","rank":1},"9":{"name":"廉颇"}},
        "stores":{"wood":5}})");
    EXPECT_EQ(t.id, 7);
    EXPECT_EQ(t.owner, 100000000123456);
    EXPECT_EQ(t.rate, 0.25);
    EXPECT_TRUE(t.open);
    EXPECT_EQ(t.title, "邯郸");
    EXPECT_EQ(t.roads, (data::Ints{3, 1, 2}));
    // A triple may come as a list, read by position, or as an object, read by name; the object
    // here has no type, which stays 0.
    EXPECT_EQ(t.gifts, (std::vector<data::DropTriple>{{1, 2, 30}, {0, 5, 6}}));
    EXPECT_EQ(t.officers.at(4).rank, 1);
    EXPECT_EQ(t.officers.at(9).rank, std::nullopt);
    EXPECT_EQ(t.stores.at("wood"), 5);
    EXPECT_EQ(t.flag, std::nullopt);
}

TEST(Record, TakesTheServersLooseTypes) {
    const Town t = town(R"({"id":"12","owner":"100000000123456","rate":"1.5","open":"0","title":20050,
        "roads":{"10":30,"2":20,"1":"10"},"officers":[{"name":"甲"},{"name":"乙"}],"stores":[],"flag":0})");
    EXPECT_EQ(t.id, 12);
    EXPECT_EQ(t.owner, 100000000123456);
    EXPECT_EQ(t.rate, 1.5);
    EXPECT_FALSE(t.open);
    EXPECT_EQ(t.title, "20050");
    // The members are ordered by their keys as numbers: 1, 2, 10 give 10, 20, 30. Ordered as
    // texts, \"10\" would come before \"2\" and the result would be 10, 30, 20.
    EXPECT_EQ(t.roads, (data::Ints{10, 20, 30}));
    // A list read into a map gets keys counted from 1, so the second officer has key 2.
    EXPECT_EQ(t.officers.at(2).name, "乙");
    EXPECT_TRUE(t.stores.empty());
    // A zero that was sent is kept apart from a missing flag, which stays nullopt.
    EXPECT_EQ(t.flag, 0);
}

TEST(Record, ReadsNoMoreOfAListThanAnyHonestOneHolds) {
    constexpr std::size_t most = 50'000;
    std::string list = "[{}", members = R"({"0":{})";
    // The first element is already in both texts, so the loop brings them to 100,000, twice what
    // is read. Size and conversion must both stop at the same limit.
    for (std::size_t i = 1; i < 2 * most; ++i) {
        list += ",{}";
        members += ",\"" + std::to_string(i) + "\":{}";
    }
    for (const std::string& text : {list + "]", members + "}"}) {
        const data::Value value = data::Value::parse(text).value();
        EXPECT_EQ(value.size(), most);
        EXPECT_EQ(value.as<std::vector<Officer>>().size(), most);
        EXPECT_EQ((value.as<std::map<int, Officer>>().size()), most);
    }
}

TEST(Record, LeavesOutWhatDoesNotFit) {
    const Town t = town(R"({"id":99999999999,"owner":"many","rate":{},"title":[],"roads":"3","gifts":null,"flag":""})");
    // 99999999999 exceeds the range of int and is dropped rather than cut down to some other
    // number.
    EXPECT_EQ(t.id, 0);
    EXPECT_EQ(t.owner, 0);
    EXPECT_EQ(t.rate, 0);
    EXPECT_EQ(t.title, "");
    EXPECT_TRUE(t.roads.empty());
    EXPECT_EQ(t.flag, std::nullopt);
    EXPECT_EQ(town("[]").id, 0);
    EXPECT_EQ(town("3").id, 0);
}

TEST(Record, KeepsNumbersThatAnEnumDoesNotName) {
    const Town t = town(R"({"gate":"2","postern":7})");
    EXPECT_EQ(t.gate, Gate::open);
    // The enum's underlying type is int, so 7 is a valid value even without a name, and code that
    // switches over Gate must expect such numbers.
    EXPECT_EQ(t.postern, Gate(7));
}

TEST(Record, ReadsNumbersWrittenAsTexts) {
    const std::pair<const char*, long long> texts[] = {
        {"0", 0},
        {"7", 7},
        {"12345678", 12345678},
        {"123456789", 123456789},
        {"1234567890123456", 1234567890123456},
        {"9007199254740992", 9007199254740992},
        {"9007199254740993", 5},
        {"-42", -42},
        {" 42 ", 42},
        {"1.75", 1},
        {"12:34", 5},
        {"/1", 5},
        {"1a", 5},
        {"", 5},
        {"99999999999999999999", 5},
    };
    for (const auto& [text, number] : texts) {
        Town t;
        // The 5 marks an untouched field: where the table expects 5, the text was refused.
        // 9007199254740992 is 2^53 and still accepted, one more is not. The characters '/' and ':'
        // are the neighbours of '0' and '9' in ASCII, so they test both edges of the digit check.
        t.owner = 5;
        const auto value = data::Value::parse(R"({"owner":")" + std::string(text) + R"("})").value();
        data::read(t, value.element());
        EXPECT_EQ(t.owner, number) << text;
    }
}

TEST(Value, AnswersNothingForWhatIsMissing) {
    std::string why;
    EXPECT_FALSE(data::Value::parse("{\"code\":", &why));
    EXPECT_FALSE(why.empty());

    data::Value kept;
    {
        const auto reply = data::Value::parse(R"({"code":"0","data":{"list":[1.5,"x",{}],"big":12345678901234567}})");
        // The part is kept beyond the life of the reply it came from, so a Value must keep its
        // document alive.
        kept = (*reply)["data"];
        EXPECT_EQ((*reply)["code"].integer(7), 0);
        EXPECT_TRUE((*reply)["code"].isText());
    }
    EXPECT_EQ(kept["list"].at(0).number(), 1.5);
    EXPECT_EQ(kept["list"].at(1).integer(7), 7);
    EXPECT_EQ(kept["list"].size(), 3u);
    EXPECT_EQ(kept["big"].text(), "12345678901234567");
    // Looking inside something missing gives another empty value, so a whole chain needs no checks
    // and ends in the fallback.
    EXPECT_EQ(kept["none"]["deeper"].at(4).text("-"), "-");
    EXPECT_FALSE(kept.has("none"));
    EXPECT_EQ(kept["list"].dump(), R"([1.5,"x",{}])");

    std::string keys;
    // The keys passed for a list count from 1, whereas at() counts from 0.
    kept["list"].each([&](std::string_view key, const data::Value&) { keys += key; });
    EXPECT_EQ(keys, "123");
}

}  // namespace record_test
