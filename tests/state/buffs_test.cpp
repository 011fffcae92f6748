/*
 * Checks how buffs are computed from the player's own values and those of a general placed in a
 * building, and when they are fetched again. Values for a rate are in ten-thousandths, so 1000
 * means 10%, and a fixed value is simply added. Most tests set the records with give(); the one
 * about generals also brings its own buff table and a Garrison that answers the request for them.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "host/http.h"
#include "state/BuffMode.h"
#include "tests/state/state.h"

namespace buffs_test {

using enum data::BuffKind;
// Neither rate nor fixed: a buff of such a kind must leave the number as it is.
constexpr data::BuffKind other{3};

TEST(PlayerBuff, RaisesInTheWrittenOrderOfOperations) {
    // Results with a fraction are rounded up: 1500 on 101 is 116.15 and gives 117, 1000 on 95 is
    // 104.5 and gives 105. A negative rate lowers the number, so -500 on 100 gives 95.
    struct {
        BuffMode::Final buff;
        double from, to;
    } const cases[] = {
        {{1000, rate}, 100, 110},  // 100 * (1 + 0.1) would round up to 111
        {{1500, rate}, 101, 117}, {{1000, rate}, 95, 105}, {{-500, rate}, 100, 95},
        {{20, fixed}, 100, 120},  {{20, other}, 100, 100},
    };
    for (const auto& c : cases) EXPECT_EQ(c.buff.applied(c.from), c.to) << c.buff.value << " on " << c.from;
}

// A server that only answers requests for the generals in buildings.
struct Garrison {
    // The reply's text is built once, here. The handler keeps a pointer to this object for
    // counting, so the object must stay where it is for as long as requests can reach it.
    explicit Garrison(const Json& generalBuff) {
        host::http::playNetwork([this, text = Json{{"code", 0}, {"data", {{"generalBuff", generalBuff}}}}.dump()](
                                    const host::http::Post& post) -> host::http::Played {
            if (post.address.find("getGeneralBuffByBuild") == post.address.npos) return {};
            ++asked;
            return {{.ok = true, .text = text}, 0};
        });
    }
    int asked = 0;
};

TEST(PlayerBuff, AddsWhatTheGeneralInTheBuildingGives) {
    Play play;
    OwnTables tables;
    // Names and kinds come from this table, so "unheard_of" below has no buff behind it. The rows
    // have to be in place before ready() is called.
    tables->buff.assign(
        {{.id = 1, .name = "gold_income", .buff_type = rate}, {.id = 2, .name = "traps", .buff_type = fixed}});
    tables.ready();
    // Place 5002 has general 0, which means none, and so gives no reason to ask for generals.
    give("PlayerBuild", {{"1", {{"id", 1}, {"position", 5001}, {"general_id_1", 20003}}},
                         {"2", {{"id", 2}, {"position", 5002}, {"general_id_1", 0}}}});
    give("PlayerBuff", {{"gold_income", {{"v", "-500"}}}, {"traps", {{"v", 40}}}});
    // The server sends rates as fractions; 0.07 has no exact double.
    const Json garrison = {{"5001",
                            {{"general", {{"gold_income", 0.05}, {"traps", -10}, {"unheard_of", 1}}},
                             {"equip", {{"gold_income", 0.02}}}}}};
    const Garrison server(garrison);

    auto& buffs = *g_BuffMode;
    EXPECT_EQ(buffs.getFinalBuffValueByBuffId(1).value, 0) << "a negative value of the player's own counts as none";
    // 0.05 from the general and 0.02 from the equipment make 500 + 200 = 700 ten-thousandths; the
    // player's own -500 doesn't reduce them. For the fixed buff below, 40 and -10 make 30.
    EXPECT_EQ(buffs.getFinalBuffValueByBuffId(1, 5001).value, 700);
    EXPECT_EQ(buffs.calculateFinalValueByBuffKeyName(100, "gold_income", 5001), 107);
    EXPECT_EQ(buffs.getFinalBuffValueByBuffKeyName("traps", 5001).value, 30) << "a general's value keeps its sign";
    EXPECT_EQ(buffs.getFinalBuffValueByBuffKeyName("traps", 5002).value, 40);
    EXPECT_EQ(buffs.calculateFinalValueByBuffKeyName(7, "unheard_of"), 7);
    // Several calls above read place 5001, so the first answer has to be kept and used again.
    EXPECT_EQ(server.asked, 1) << "one place with a general, asked for once";
}

TEST(PlayerBuff, WorksAsLongAsATimedPartLasts) {
    Play play;
    // Sets a permanent value and two timed parts, the first long expired. The buff works if the
    // value isn't zero or if some part still lasts, so an expired part in front must not hide a
    // later one.
    const auto with = [](double value, std::int64_t end) {
        give("PlayerBuff", {{"gold_income", {{"v", value}, {"tmp", {{{"expire_time", 5}}, {{"expire_time", end}}}}}}});
        return g_BuffMode->IsBuffWorkingByKeyName("gold_income");
    };
    EXPECT_TRUE(with(0, now() + 10));
    EXPECT_FALSE(with(0, now() - 10));
    EXPECT_TRUE(with(5, now() - 10));
    EXPECT_FALSE(g_BuffMode->IsBuffWorkingByKeyName("food_income"));
}

TEST(PlayerBuff, IsAskedForAnewWhenItMayHaveChanged) {
    Play play;
    // Returns how many requests the action adds. The wait lets a request that was started in the
    // background be counted.
    const auto asked = [&](auto act) {
        const int before = play.server.count("player/getbuff");
        act();
        play.wait(0.1);
        return play.server.count("player/getbuff") - before;
    };
    // An argument of 19 is too little to ask again, 20 is enough.
    EXPECT_EQ(asked([] { g_BuffMode->RequestDataAsync(19); }), 0);
    EXPECT_EQ(asked([] { g_BuffMode->RequestDataAsync(20); }), 1);
    EXPECT_EQ(asked([] { g_gameCommon->dispatchEvent(Consts::CustomEvent::GuildScience); }), 1);

    // The timed part has 60 seconds left. The update asks nothing while it lasts, and asks once
    // after 61 seconds, when the value held may be out of date.
    give("PlayerBuff", {{"gold_income", {{"v", 5}, {"tmp", {{{"expire_time", now() + 60}}}}}}});
    EXPECT_EQ(asked([] { g_BuffMode->updateTimeBaseBuffs(); }), 0);
    play.wait(61);
    EXPECT_EQ(asked([] { g_BuffMode->updateTimeBaseBuffs(); }), 1);
}

}  // namespace buffs_test
