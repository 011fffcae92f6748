#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "game/activity/ActivityBanner.h"
#include "game/activity/activityPages.h"
#include "game/observatory/CorReward.h"
#include "state/ActivityData.h"
#include "state/BagMode.h"
#include "state/LimitRewardData.h"
#include "state/PlayerMode.h"
#include "state/requestManager.h"
#include "tests/play/in_game.h"

namespace activity_pages_test {

using standin::Json;

struct AtActivities : InCity {
    using InCity::InCity;

    void open(int activity) {
        g_activityData->GetData();
        ActivityMainLayer::show(data::ActivityId{activity});
        wait(0.3);
    }
    // Control names such as btn_claim repeat from cell to cell, so the search starts inside the
    // cell and the tap goes to the control's centre on the screen. A missing cell fails the test
    // but leaves just this helper, so the caller's next lines still run.
    void tapIn(std::string_view cell, std::string_view control) {
        const Node* found = find(cell);
        ASSERT_TRUE(found) << cell;
        const Node& node = found->get(control);
        tapAt(node.toWorld({node.width() / 2, node.height() / 2})).wait(0.1);
    }
    // Sets the amount on the server, replacing what was there, and then reloads the bag so that
    // the client agrees.
    void hold(int item, int num) {
        player()["PlayerItem"][std::to_string(item)] = {{"id", item}, {"item_id", item}, {"num", num}};
        g_BagMode->RequestData();
    }
};

// Counts what the client's bag knows, so a change made on the server shows here only after the
// client has been told.
long long held(int item) { return g_BagMode->findItemNumberById(item); }

TEST(ActivityPages, LaddersGiveEachRungOnce) {
    AtActivities play;
    g_vhHttp->ask("activity/doPanic", {{"buyId", 3}});  // spends gems
    play.player().hidden["round"]["spentBefore"] = 0;
    const struct {
        int activity, prize;
        const char *rung, *method;
    } ladders[] = {{1018, 52005, "rung_60", "activity/chargeReward"},
                   {1022, 52002, "rung_100", "activity/consumeReward"},
                   {1017, 52003, "rung_1", "activity/loginReward"}};
    for (const auto& ladder : ladders) {
        play.open(ladder.activity);
        const long long before = held(ladder.prize);
        play.tapIn(ladder.rung, "btn_claim");
        EXPECT_TRUE(play.shows("Panel_award"));
        // The second tap on a claimed rung must send nothing: the request count stays at 1 and the
        // prize grows by 1, not 2.
        play.tapIn(ladder.rung, "btn_claim");
        EXPECT_EQ(play.server.count(ladder.method), 1);
        EXPECT_EQ(held(ladder.prize), before + 1);
    }
    play.skip(6 * 86400);
    EXPECT_FALSE(play.shows("rung_2")) << "the login ladder ends with its time";
}

TEST(ActivityPages, SignInGivesTodaysGiftFromAnyCard) {
    AtActivities play(aNewPlayer());
    const long long before = held(20701);
    activity_signAward::open();
    // Day 7 is tapped, yet the gift of day 1 is given. A further tap on the same day, on day 2,
    // takes nothing.
    play.wait(0.3).tap("Panel_day7").wait(4);
    EXPECT_EQ(held(20701), before + 3);
    EXPECT_TRUE(play.find("Panel_day1")->get("Panel_taken").visible());
    play.tap("Panel_day2").wait(0.3);
    EXPECT_FALSE(play.find("Panel_day2")->get("Panel_taken").visible());
}

TEST(ActivityPages, OnlineGiftWaitsForItsTime) {
    AtActivities play(aNewPlayer());
    ActivityLimitedReward::createLayer();
    EXPECT_FALSE(dynamic_cast<Button&>(*play.wait(0.1).find("btn_claim")).enabled());
    play.skip(31).tap("btn_claim").wait(0.1);
    EXPECT_EQ(play.player()["PlayerOnlineAward"][0]["status"], 1);
    EXPECT_FALSE(play.shows("btn_claim"));
}

TEST(ActivityPages, AnOnlineGiftThatANewDayReplacesIsNotReportedAsTaken) {
    AtActivities play(aNewPlayer());
    // Edits the gifts on the server and reloads them, as the client sees such a change only
    // through a request.
    const auto change = [&](auto how) {
        how(play.player()["PlayerOnlineAward"]);
        ASSERT_TRUE(g_limitRewardData->RequestData());
    };
    // With gift 0 taken, the page offers gift 1, which borrows its award from the first sign-in
    // gift.
    change([&](Json& gifts) {
        gifts[0]["status"] = 1;
        gifts[1]["award_item"] = play.player()["PlayerSignAward"][0]["award_item"];
    });
    ActivityLimitedReward::createLayer();
    ASSERT_TRUE(play.wait(0.1).shows("btn_claim"));
    // Imitates a new day: no gift is taken and the waiting starts again. The offered gift has
    // vanished without being claimed, so no award may be shown.
    change([](Json& gifts) {
        for (Json& gift : gifts) gift.update({{"status", 0}, {"time_start", g_clock->getCurServerTime() + 1}});
    });
    play.wait(0.3);
    EXPECT_FALSE(play.shows("btn_claim"));
    EXPECT_FALSE(play.shows("Panel_award"));
}

TEST(ActivityPages, AnOnlineGiftIsFoundWithoutAnId) {
    AtActivities play(aNewPlayer());
    Json& gifts = play.player()["PlayerOnlineAward"];
    // Without ids the page has to recognise its gift by something else, both when nothing has
    // changed and when the gift is taken.
    for (Json& gift : gifts) gift.erase("id");
    gifts[0]["status"] = 1;
    ASSERT_TRUE(g_limitRewardData->RequestData());
    ActivityLimitedReward::createLayer();
    play.wait(0.1);
    // Reloading the same data must not look like a claim.
    ASSERT_TRUE(g_limitRewardData->RequestData());
    EXPECT_TRUE(play.wait(0.1).shows("btn_claim"));
    EXPECT_FALSE(play.shows("Panel_award")) << "nobody has got a reward yet";
    gifts[1]["status"] = 1;
    ASSERT_TRUE(g_limitRewardData->RequestData());
    EXPECT_TRUE(play.wait(0.1).shows("Panel_award")) << "taken, though the answer was lost";
}

TEST(ActivityPages, TheGodOfWealthOpensAgainWithTheNextActivity) {
    AtActivities play;
    std::int64_t end = g_clock->getCurServerTime() + 60;
    // Captures end by reference, so that moving the variable later changes what the next request
    // is told.
    play.server.answers["lottery/checkquickmoneytimes"] = [&end](standin::Call& call) {
        call.data = {{"times", 0}, {"end_time", std::to_string(end)}};
    };
    const auto asked = [&] { return play.server.count("Lottery/checkQuickMoneyTimes"); };
    const auto reopen = [&] {
        play.tap("btn_close").wait(0.1);
        play.open(1008);
    };
    play.open(1008);
    const int first = asked();
    reopen();
    EXPECT_EQ(asked(), first) << "a running activity is known";
    // The activity had 60 seconds left, so after 61 the button must not send a draw.
    play.skip(61).tap("btn_draw").wait(0.1);
    EXPECT_EQ(play.server.count("Lottery/quickMoney"), 0);

    reopen();
    // The known end has passed, so reopening asks once more. The long wait shows that an answer
    // with an old end does not start repeated requests.
    play.wait(30);
    EXPECT_EQ(asked(), first + 1) << "once for each opening";
    end = g_clock->getCurServerTime() + 60;
    reopen();
    play.tap("btn_draw").wait(0.1);
    EXPECT_EQ(play.server.count("Lottery/quickMoney"), 1);
}

TEST(ActivityPages, ANewcomerFindsGiftsOnTheTopBar) {
    AtActivities play([](standin::World& world) {
        // Runs before the level is set, so that the setup of the new player cannot overwrite the
        // 5.
        aNewPlayer()(world);
        world.players.begin()->second["Player"]["level"] = 5;  // the lowest level with all three buttons
    });
    play.wait(0.3).tap("Image_Sign").wait(0.3).tap("Panel_day1").wait(4).tap("btn_close").wait(0.1);
    EXPECT_FALSE(play.shows("Image_Sign"));

    play.skip(31).wait(1.1).tap("Image_time").wait(0.2).tap("btn_claim").wait(0.1);
    EXPECT_EQ(play.player()["PlayerOnlineAward"][0]["status"], 1);

    play.wait(2).tap("Image_xs").wait(0.4).tap("btn_go").wait(1.5);
    EXPECT_FALSE(play.shows("ActivityMainLayer"));
}

TEST(ActivityPages, TargetsFollowEachOtherUntilTheDotGoesOut) {
    AtActivities play;
    play.open(1007);
    const long long pieces = held(40106);
    int claimed = 0;
    // Stops after 28 rounds even if the button never goes away. The tap at the edge clears the
    // award window before the next claim.
    for (; play.shows("btn_claim") && claimed < 28; ++claimed)
        play.tap("btn_claim").wait(0.2).tapAt({5, 360}).wait(0.1);
    EXPECT_GT(claimed, 4);
    // Each claim brings 6 pieces, so 5 claims would add 30.
    EXPECT_EQ(held(40106), pieces + 6 * claimed);
    EXPECT_FALSE(ActivityMainLayer::isTipByActivityId(1007));
    play.tap("btn_go").wait(0.1);
    EXPECT_FALSE(play.shows("ActivityMainLayer"));
}

TEST(ActivityPages, RequestsForATargetThatRanOutBecomeRarer) {
    AtActivities play;
    int asked = 0;
    play.open(1007);
    play.server.answers["data/index"] = [&](standin::Call& call) {
        // The method data/index serves other data too, so only requests that name PlayerTarget
        // first are counted.
        asked += call.fields["name"][0] == "PlayerTarget";
        // A date_end of 5 is long past, so the page finds its target expired after each answer and
        // has reason to ask again.
        call.data = {{"PlayerTarget", {{{"id", 1}, {"target_id", 1}, {"target_value", 3}, {"date_end", 5}}}}};
    };
    play.open(1007);
    play.wait(10);
    // Asking every second would give about ten requests in these ten seconds. Three to five show
    // that the pauses grow.
    EXPECT_GE(asked, 3);
    EXPECT_LE(asked, 5);
}

TEST(ActivityPages, FundIsBoughtBeforeItPays) {
    AtActivities play(aGrownPlayer([](standin::Player& player) {
        player["PlayerGrowth"].update({{"buy", 0}, {"level_reward", Json::array()}});
    }));
    play.open(1010);
    const long long gems = g_PlayerMode->getDiamonds();
    // Before the purchase this tap leads to the offer to buy and sends no growthGain.
    play.tapIn("level_3", "btn_claim");
    EXPECT_EQ(play.server.count("activity/growthGain"), 0);
    play.wait(0.4).tap("btn_ok2").wait(0.5).tap("btn_ok").wait(0.3);
    EXPECT_FALSE(play.shows("Panel_purchase"));
    play.tapIn("level_3", "btn_claim");
    // The fund costs 1000 gems and level 3 pays back 500, so a player with 5000 ends at 4500.
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - 1000 + 500);
}

TEST(ActivityPages, ExchangeCountsSharedStockItself) {
    AtActivities play;
    play.hold(20701, 9);
    play.open(1026);
    play.tapIn("offer_1", "btn_exchange");
    // One exchange uses 5 of the 9 items, which leaves 4 of the 5 that the next one needs. An
    // offer still showing 9/5 would have missed the deduction.
    EXPECT_TRUE(play.sees("4/5"));
    EXPECT_FALSE(play.sees("9/5"));
    play.tapIn("offer_2", "btn_exchange");
    EXPECT_TRUE(play.sees("所需物品不足"));
    // The second offer is refused by the client itself, so the server has heard of one exchange.
    EXPECT_EQ(play.server.count("activity/doExchange"), 1);
}

TEST(ActivityPages, SacrificeTakesOfferingsBeforeGems) {
    AtActivities play;
    play.hold(52005, 1);
    play.open(1028);
    EXPECT_EQ(play.text("Text_onePrice"), "1(1)");
    play.tap("btn_one").wait(0.6);
    // The single offering pays for the first sacrifice, flag 1. The next has none left and goes
    // out with flag 0.
    EXPECT_EQ(play.server.last("Player/sacrificeToHeaven")["use_item_flag"], 1);
    play.wait(2.3).tap("btn_again").wait(0.1);
    EXPECT_EQ(play.server.last("Player/sacrificeToHeaven")["use_item_flag"], 0);
}

TEST(ActivityPages, SacrificeShowsItsNewPriceAfterALostAnswer) {
    AtActivities play;
    play.hold(52005, 1);
    play.open(1028);
    // The server carries out the sacrifice but its answer is cut off, so the client must learn in
    // another way that the offering is gone.
    play.server.misbehave({.path = "sacrificeToHeaven", .kind = standin::World::Mischief::cut});
    play.tap("btn_one").wait(3);
    ASSERT_EQ(held(52005), 0);
    EXPECT_NE(play.text("Text_onePrice"), "1(1)") << "the next one costs gems";
}

TEST(ActivityPages, APageThatFailedToLoadIsFilledOnceTheServerAnswersAgain) {
    AtActivities play;
    const struct {
        int activity;
        const char *method, *label;
    } pages[] = {{1002, "limit_match/showlimitmatch", "Text_score"},
                 {1019, "activity/npcdrop", "Text_drop"},
                 {1026, "activity/exchangeshow", "Text_end"},
                 {1028, "player/getsacrificegm", "Text_tenPrice"}};
    for (const auto& page : pages) {
        play.refuse(page.method);
        play.open(page.activity);
        // Remembers the label as it stands without data, so the test needs no knowledge of the
        // real text.
        const std::string empty = play.text(page.label);
        // Lifts the refusal. The caughtUp() call then stands for the server answering again, and
        // the open page must load itself without a tap.
        play.server.answers.clear();
        g_requestManager->caughtUp();
        play.wait(0.3);
        EXPECT_NE(play.text(page.label), empty) << page.method;
    }
}

TEST(ActivityPages, GodOfWealthShowsTheWinDigitByDigit) {
    AtActivities play;
    play.server.answers["lottery/quickmoney"] = [](auto& call) { call.data = {{"gem_num", 520}}; };
    play.open(1008);
    // The second draw begins while the first is still being shown, which must bring up the award
    // of the first at once.
    play.tap("btn_draw").wait(0.4).tap("btn_draw").wait(0.2);
    EXPECT_TRUE(play.shows("Panel_award")) << "of the first draw";
    play.wait(1.3);
    std::string shown;
    for (const char* slot : {"Panel_digit1", "Panel_digit2", "Panel_digit3", "Panel_digit4", "Panel_digit5"})
        if (const auto& digit = play.find(slot)->get<Label>("Text_digit"); digit.visible()) shown += digit.text();
    // The win of 520 is padded with zeros to fill the five slots.
    EXPECT_EQ(shown, "00520");
    EXPECT_TRUE(play.sees("8 次"));
}

TEST(ActivityPages, GodOfWealthTellsAPlayerWhoLeavesOfTheWin) {
    AtActivities play;
    play.server.answers["lottery/quickmoney"] = [](auto& call) { call.data = {{"gem_num", 520}}; };
    play.open(1008);
    // The window closes in the middle of the draw, so the award has to be announced without the
    // page.
    play.tap("btn_draw").wait(0.3).tap("btn_close").wait(0.3);
    EXPECT_TRUE(play.shows("Panel_award"));
}

TEST(ActivityPages, FlashSaleSellsOutAndBeginsAnew) {
    AtActivities play;
    // Sales change at multiples of 7200 seconds of server time. This skips to 5 seconds after the
    // next change: at a remainder of 1000 it skips 6205. The 7195 seconds left are shown as 120
    // minutes.
    play.skip(7200 - g_clock->getCurServerTime() % 7200 + 5);
    play.open(1027);
    EXPECT_TRUE(play.sees("120" + g_tr("minute")));
    play.tapIn("good_2", "btn_buy");
    EXPECT_TRUE(play.wait(0.2).sees("抢购成功"));
    EXPECT_TRUE(play.shows("Text_soldOut"));
    play.skip(7200).wait(1);
    EXPECT_FALSE(play.shows("Text_soldOut"));
    // One request for each of the two rounds.
    EXPECT_EQ(play.server.count("activity/panicShow"), 2);
}

TEST(ActivityPages, WheelAlwaysComesToRest) {
    AtActivities play;
    play.open(1023);
    // The second tap falls while the wheel is turning and must not send another wheelPlay.
    play.tap("btn_ten").wait(0.5).tap("btn_ten").wait(4.5);
    EXPECT_EQ(play.server.count("activity/wheelPlay"), 1);
    play.tap("btn_confirm").wait(0.1).tap("btn_open").wait(0.2).tapAt({5, 360}).wait(0.1);
    EXPECT_TRUE(play.shows("Image_opened"));

    // A refused turn must leave the wheel ready for the next tap.
    play.refuse("activity/wheelplay");
    play.tap("btn_one").wait(0.1);
    play.server.answers["activity/wheelplay"] = [](auto& call) {
        // The wheel has no prize with key 12, so there is no place to stop at, yet the turn has to
        // end.
        call.data = Json::parse(R"({"key":[12],"drop":[[{"type":2,"id":20701,"num":1}]]})");
    };
    play.tap("btn_one").wait(7.2);
    EXPECT_TRUE(play.shows("btn_again")) << "a prize that the wheel lacks";
}

TEST(ActivityPages, WheelTellsAPlayerWhoLeavesOfThePrizes) {
    AtActivities play;
    play.server.answers["activity/wheelplay"] = [](auto& call) {
        call.data = Json::parse(R"({"key":[2],"drop":[[{"type":2,"id":20701,"num":1}]]})");
    };
    play.open(1023);
    play.tap("btn_one").wait(0.5).tap("btn_close").wait(0.3);
    EXPECT_TRUE(play.shows("Panel_award"));
    // Waits beyond the length of a whole turn, so that anything still pending from the closed page
    // would have shown itself.
    play.wait(7);
    EXPECT_FALSE(play.shows("btn_again")) << "there is no wheel to turn again";
}

TEST(ActivityPages, NewServersLaddersPay) {
    AtActivities play(aGrownPlayer([](standin::Player& player) {
        player["Player"].update(
            {{"server_id", 9}, {"create_time", player["Player"]["create_time"].get<long long>() + 88 * 86400}});
        player.hidden["gemsSpent"] = 4500;
    }));
    play.wait(2);
    play.open(2001);
    play.tapIn("rung_3", "btn_claim");
    EXPECT_EQ(play.player()["PlayerNewbieActivityLogin"]["flag"], Json({1, 2, 3}));
    play.tap("tab_2002").wait(0.1);
    play.tapIn("rung_300", "btn_claim");
    EXPECT_TRUE(play.shows("Panel_claimed"));
    play.tap("tab_2003").wait(0.1);
    EXPECT_EQ(play.text("Text_progress"), "2,500/2,000");
    play.tap("btn_claim").wait(0.1);
    // Claiming takes the step's price off the progress: 2,500 less 2,000 leaves 500 towards the
    // next step of 3,000.
    EXPECT_EQ(play.text("Text_progress"), "500/3,000");
}

TEST(ActivityPages, NewServersSpendingNamesNoFurtherStepAfterTheLastReward) {
    AtActivities play(aGrownPlayer([](standin::Player& player) {
        player["Player"].update(
            {{"server_id", 9}, {"create_time", player["Player"]["create_time"].get<long long>() + 88 * 86400}});
        // All five steps are marked as taken, so however much was spent, there is nothing left to
        // claim.
        player["PlayerNewbieActivityConsume"][0]["flag"] = {{"1", 1}, {"2", 1}, {"3", 1}, {"4", 1}, {"5", 1}};
        player.hidden["gemsSpent"] = 21'000;
    }));
    play.wait(2);
    play.open(2001);
    play.tap("tab_2003").wait(0.1);
    EXPECT_TRUE(play.sees("奖励已全部领取"));
    EXPECT_FALSE(dynamic_cast<Button&>(*play.find("btn_claim")).bright());
}

TEST(ActivityPages, BannersLeadThereAndGiveWayToTheTutorial) {
    AtActivities play;
    ActivityBanner::showAll();
    play.wait(0.1).tap("banner_1018").wait(0.3);
    EXPECT_EQ(play.text("Text_title"), "累计充值");
    // Following a banner leaves the banners in place. It is the event below that removes them.
    EXPECT_TRUE(ActivityBanner::isShown());
    g_gameCommon->dispatchEvent(Consts::CustomEvent::GiudeTrigged);
    EXPECT_FALSE(ActivityBanner::isShown());
}

TEST(DrawResult, PausesForGodsAndEndsOnce) {
    AtActivities play;
    int ended = 0;
    auto* window = openWindow<CorReward>(DrawResult{.data = {{2, 41001, 1}, {2, 41002, 1}}});
    window->listen(Consts::CustomEvent::DrawCardUpdateTip, [&](auto&&...) { ++ended; });
    // Two gods lengthen the show: after 4 seconds it is still running, after 5.5 it is over, and
    // the event has been sent once.
    EXPECT_FALSE(play.wait(4).shows("btn_confirm"));
    EXPECT_TRUE(play.wait(1.5).shows("btn_confirm"));
    EXPECT_TRUE(play.shows("Panel_bonus"));
    EXPECT_EQ(ended, 1);

    play.hold(52003, 3);
    // With 3 items held, one turn is paid in items and the text shows the stock. Ten turns exceed
    // it and cost 10 times 50 gems. A price of 4 items is also out of reach, so 70 gems are asked.
    EXPECT_EQ(priceOfAgain({.tab = DrawResult::wheel, .gem = 50}).text, "x3");
    EXPECT_EQ(priceOfAgain({.times = 10, .tab = DrawResult::wheel, .gem = 50}).text, "500");
    EXPECT_EQ(priceOfAgain({.gem = 70, .itemId = 52003, .itemNum = 4}).text, "70");
}

TEST(ActivityPages, ALongListOfPrizesComesRowByRow) {
    AtActivities play;
    // The parentheses matter: they make an array of 300 equal prizes, where braces would make a
    // list of two values.
    const Json prizes(300, {{"drop", {{2, 20701, 1}}}});
    play.server.answers["player/getsacrificegm"] = [prizes](auto& call) { call.data = {{"wheel", prizes}}; };
    play.open(1028);
    const auto& pool = dynamic_cast<ListView&>(*play.find("ListView_pool"));
    // Shortly after opening only part of the list may exist. The 300 prizes end up as 100 rows.
    EXPECT_LT(pool.count(), 30);
    play.wait(2);
    EXPECT_EQ(pool.count(), 100);
}

}  // namespace activity_pages_test
