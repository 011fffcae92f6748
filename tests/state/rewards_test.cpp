/*
 * Checks when rewards, free draws, events and battles are offered to the player. Most tests feed
 * blocks with give or script a server answer, then compare what a model reports just below and
 * just at a threshold. Several models fetch their data themselves, so the scripted answer has to
 * be in place before the first question to the model. Where a model must not ask, or ask only
 * once, the test counts the requests.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "host/clock.h"
#include "state/ActSevenDayTarget.h"
#include "state/ActivityData.h"
#include "state/CorData.h"
#include "state/ExpeditionData.h"
#include "state/LuckyDrawData.h"
#include "state/PlayerGrownFundData.h"
#include "state/ZhuanPanData.h"
#include "tests/state/state.h"

namespace rewards_test {

TEST(SevenDayTargets, WaitOnceReached) {
    Play play;
    struct {
        const char* value;
        int taken;
        bool waits;
    } const cases[] = {{"5", 0, true}, {"6", 0, true}, {"4", 0, false}, {"5", 1, false}};
    for (const auto& c : cases) {
        // The value arrives as text and has to be compared as a number. A reward waits from 5 of 5
        // upwards, as long as award_status is 0.
        give("PlayerTarget", {{{"current_value", c.value}, {"target_value", 5}, {"award_status", c.taken}}});
        EXPECT_EQ(g_actSevenDayTarget->getResult(), c.waits);
    }
}

TEST(LuckyDraw, EndsByTheServersClock) {
    Play play;
    // 16:00:10 at eight hours ahead is 08:00:10 UTC, which is 1,800,000,010. The single-digit
    // month and the double space must be accepted too.
    std::string end = "2027-1-15  16:00:10";  // the stand-in's clock runs eight hours ahead of UTC
    // The answer reads `end` by reference, so changing the string later changes the next reply.
    play.server.answers["lottery/checkquickmoneytimes"] = [&](auto& call) {
        call.data = {{"times", "3"}, {"end_time", end}};
    };
    ASSERT_TRUE(g_clock->ntpServerTime());
    EXPECT_EQ(g_luckyDrawData->endTime(), 1'800'000'010);
    EXPECT_TRUE(g_luckyDrawData->IsOpen());
    // After these ten seconds the end is reached, and the event counts as closed from that very
    // second.
    host::clock::advance(10);
    EXPECT_FALSE(g_luckyDrawData->IsOpen());
    // Counts the draw locally, from the "3" of the reply to 4, without a new request in the test.
    g_luckyDrawData->countDraw();
    EXPECT_EQ(g_luckyDrawData->GetData()->times, 4);
    // An end time that can't be parsed leaves the event closed.
    end = "soon";
    g_luckyDrawData->RequestData();
    EXPECT_FALSE(g_luckyDrawData->IsOpen());
}

TEST(GrowthFund, TellsWhetherARewardWaits) {
    Play play;
    EXPECT_FALSE(g_playerGrownFundData->isFinished());
    OwnTables tables;
    // With a total of 150 and a city of level 10, only the first reward of each table is within
    // reach. The second ones need 200 and level 20.
    tables->growth_number_reward.assign({{.id = 1, .number = 100}, {.id = 2, .number = 200}});
    tables->growth_level_reward.assign({{.id = 1, .level = 10}, {.id = 2, .level = 20}});
    tables.ready();
    buildCity(10);
    // Level rewards wait even with `buy` at 0: the first two rows differ only in whether level
    // reward 1 was claimed. Number rewards wait only once `buy` is 1, as the second and fourth
    // rows show. The claimed ids may be numbers or text.
    struct {
        int buy;
        Json numbers, levels;
        bool waits, finished;
    } const cases[] = {
        {0, Json::array(), Json::array(), true, false},  // the city's level alone isn't enough without the fund
        {0, Json::array(), {1}, false, false},          {1, {"1"}, {1}, false, false},
        {1, Json::array(), {1}, true, false},           {1, {1, 2}, {"1", "2"}, false, true},
    };
    for (const auto& c : cases) {
        give("PlayerGrowth",
             {{"buy", c.buy}, {"total_num", "150"}, {"num_reward", c.numbers}, {"level_reward", c.levels}});
        EXPECT_EQ(g_playerGrownFundData->checkIsHaveAward(), c.waits);
        EXPECT_EQ(g_playerGrownFundData->isFinished(), c.finished);
    }
    EXPECT_TRUE(g_playerGrownFundData->checkIsGetedLvAward(2));
}

TEST(Observatory, OffersADrawWhenOneIsFree) {
    Play play;
    give("PlayerItem", Json::array());
    // `star` and `meteor` are the seconds since the last free draw of each bowl. The first is free
    // again after one day and the second after three, both counted from the exact second. The
    // sacrifice needs its flag and city level 13, and below level 8 nothing is offered at all.
    const auto offered = [](int city, std::int64_t star, std::int64_t meteor, int sacrifice) {
        buildCity(city);
        give("PlayerInfo", {{"bowl_type1_last_time", now() - star},
                            {"bowl_type2_last_time", now() - meteor},
                            {"sacrifice_free_flag", sacrifice}});
        return g_corData->ShowPop();
    };
    EXPECT_FALSE(offered(12, day - 1, 3 * day - 1, 1)) << "the sacrifice opens later";
    EXPECT_TRUE(offered(13, day - 1, 3 * day - 1, 1));
    EXPECT_TRUE(offered(8, day, 0, 0));
    EXPECT_TRUE(offered(8, 0, 3 * day, 0));
    EXPECT_FALSE(offered(7, day, 3 * day, 1)) << "not built yet";
}

TEST(Observatory, DrawsAndTellsOthers) {
    Play play;
    play.server.answers["player/sacrificetoheaven"] = [](auto& call) {
        call.data = {{"drop", standin::Json::array()}};
    };
    int told = 0;
    g_gameCommon->addEventHandler(Consts::CustomEvent::DrawCardUpdateTip, [&](auto&) { ++told; });
    // A tenfold draw paid with an item is sent as multi_flag 1 and free_flag 0, and the draw must
    // raise the event exactly once.
    g_corData->sacrificeToHeaven(2, {.ten = true, .useItem = true}, [](auto&) {});
    const auto& sent = play.server.last("player/sacrificetoheaven");
    EXPECT_EQ(sent["multi_flag"], 1);
    EXPECT_EQ(sent["free_flag"], 0);
    EXPECT_EQ(sent["camp_id"], 2);
    EXPECT_FALSE(sent.contains("steps"));
    EXPECT_EQ(told, 1);
}

TEST(BoardGame, BringsBothGamesInOneReply) {
    Play play;
    play.server.answers["lottery/checkplayerlotteryinfo"] = [](auto& call) {
        call.data = {{"PlayerLotteryInfo", {{"coin_num", "12"}}}, {"PlayerDrawCard", standin::Json::array()}};
    };
    ASSERT_TRUE(g_zhuanPanData->GetZhuanPanData());
    EXPECT_EQ(g_zhuanPanData->GetZhuanPanData()->coin_num, 12);
    // The empty PlayerDrawCard still yields usable data with chest type 1, and reading it must not
    // cause a second request.
    EXPECT_EQ(g_zhuanPanData->GetFanPaiData()->chest_type_id, 1);
    EXPECT_EQ(play.server.count("lottery/checkplayerlotteryinfo"), 1);
}

TEST(NewServer, GlowsWhileSomethingCanBeClaimed) {
    Play play;
    OwnTables tables;
    tables->act_newbie_recharge.assign(
        {{.id = 1, .recharge_price = 100, .open_date = 1, .close_date = 7, .period = 1},
         {.id = 2, .recharge_price = 300, .open_date = 1, .close_date = 7, .period = 1}});
    tables->act_newbie_cost.assign({{.id = 1, .cost_price = 100, .open_date = 1, .close_date = 7, .period = 1},
                                    {.id = 2, .cost_price = 200, .open_date = 1, .close_date = 7, .period = 1}});
    // An account created one day ago is on its second day, so two login gifts can be claimed.
    give("Player", {{"id", 1}, {"create_time", now() - day}});
    give("PlayerInfo", {{"newbie_login", {1, 2}}});
    // Empty until the first signal, so the first case also fails if no signal comes.
    std::optional<bool> glow;
    g_activityData->newbieGlow.on([&](bool on) { glow = on; });

    const Json twoDays = {1, 2};
    struct {
        const char* what;
        Json login;
        int charged;
        // The recharge flag lists claimed prices, here "100", while the flag for spending is keyed
        // by row id.
        Json chargeFlag;
        // A claimed step uses up its price. With 250 spent, 250 - 100 = 150 falls short of the
        // second step's 200; with 300 exactly 200 remain, which is enough.
        int spent;
        Json spentFlag;
        bool glows;
    } const cases[] = {
        {"a login gift", {1}, 0, Json::array(), 0, Json::array(), true},
        {"nothing", twoDays, 99, Json::array(), 99, Json::array(), false},
        {"a recharge, nothing claimed yet", twoDays, 100, Json::array(), 0, Json::array(), true},
        {"a step too dear", twoDays, 299, {"100"}, 0, Json::array(), false},
        {"gems used up by a claim", twoDays, 0, Json::array(), 250, {{"1", 1}}, false},
        {"enough for the second step", twoDays, 0, Json::array(), 300, {{"1", 1}}, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        give("PlayerNewbieActivityCharge", {{{"period", 1}, {"gem", c.charged}, {"flag", c.chargeFlag}}});
        give("PlayerNewbieActivityConsume", {{{"period", 1}, {"gem", c.spent}, {"flag", c.spentFlag}}});
        give("PlayerNewbieActivityLogin", {{"flag", c.login}});
        EXPECT_EQ(glow, c.glows);
    }
}

TEST(Activities, AnnounceContestsOnceOnADevice) {
    Play play;
    standin::Json entries = {{{"activity_id", 1021}}};
    play.server.answers["activity/getactivity"] = [&](auto& call) { call.data = {{"activityList", entries}}; };
    g_activityData->missionOpen = [] { return true; };
    EXPECT_EQ(g_activityData->ShowBanner(), Consts::BannerType::mission);
    // The contest was announced by the call before, so asking again must not return it a second
    // time.
    EXPECT_EQ(g_activityData->ShowBanner(), 4);
    // The new id comes as text and must be recognised all the same. RequestData fetches the longer
    // list, which the answer reads by reference.
    entries.push_back({{"activity_id", "1022"}});
    g_activityData->RequestData();
    EXPECT_EQ(g_activityData->ShowBanner(), Consts::BannerType::activity);
}

TEST(CrossWar, OffersTheBattleOnce) {
    Play play;
    // Sets the basic info directly, without a request, and varies only the round. Of the rounds
    // tried, 3 gives a state while -1 and 4 give none.
    const auto state = [](int round) {
        g_activityData->crossBasicInfo.SetData(
            toValue({{"current_guild_info",
                      {{"round_status", std::to_string(round)}, {"cross_joined_flag", 1}, {"guild_status", 1}}}}));
        return g_activityData->GetCrossState();
    };
    // This has to come before the first call of `state`, while the model still has no data and
    // must ask.
    play.server.answers["cross/basicinfo"] = [](auto&) { throw standin::Refused{2}; };
    EXPECT_FALSE(g_activityData->GetCrossState()) << "no answer";
    EXPECT_FALSE(state(-1));
    EXPECT_FALSE(state(4));
    EXPECT_TRUE(state(3));
    EXPECT_TRUE(g_activityData->IsInBattle());
    // The first call used up the offer, so asking changes the model's state.
    EXPECT_FALSE(g_activityData->IsInBattle());
}

TEST(Arena, StaysSilentUntilTheCityIsLargeEnough) {
    Play play;
    buildCity(11);
    // Below level 12 neither the event nor the getters may send a request, so the count has to
    // stay as it is here.
    const int asked = play.server.count("data/index");
    g_gameCommon->dispatchEvent(Consts::CustomEvent::PkRecive);
    EXPECT_FALSE(g_expeditionData->GetData() || g_expeditionData->IsHaveDailyTimesReward());
    EXPECT_EQ(play.server.count("data/index"), asked);

    buildCity(12);
    EXPECT_TRUE(g_expeditionData->isHaveNewReport);
    // The daily reward needs five matches: 4 are too few, and "5" as text is enough. The rank
    // reward waits once award_exec_date is no longer 0.
    give("PkPlayerInfo", {{"current_day_match_times", 4}, {"current_day_gain_id", 1}, {"award_exec_date", 0}});
    EXPECT_FALSE(g_expeditionData->IsHaveDailyTimesReward() || g_expeditionData->IsHaveDailyRankReward());
    give("PkPlayerInfo", {{"current_day_match_times", "5"}, {"current_day_gain_id", 1}, {"award_exec_date", 7}});
    EXPECT_TRUE(g_expeditionData->IsHaveDailyTimesReward() && g_expeditionData->IsHaveDailyRankReward());
}

}  // namespace rewards_test
