/*
 * Plays the game's timed contests as a player would: archery, the die with its cards, the guild's
 * missions and the ranked match. A test usually opens a page by number, taps nodes by name and
 * compares the texts with the requests and records of the test server. Two tools bring trouble:
 * misbehave spoils calls on their way, and answers replaces what a method does. Where a contest
 * has to run out, skip moves time on by minutes, while wait covers answers and animations.
 */
#include "doors/contests.h"
#include "core/clock.h"
#include "core/localization.h"
#include "game/contests/boardPath.h"
#include "game/contests/limitMatchLists.h"
#include "game/frame/overlay.h"
#include "game/world/MapLayer.h"
#include "stage/window.h"
#include "standin/contests.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "state/AllianceMissionMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/mailTypes.h"
#include "state/timeLimitMatchData.h"
#include "tests/play/contest_steps.h"
#include "tests/play/in_game.h"

namespace contests_test {

using standin::Json;

// A search on the map ends with its find in the middle of the screen, so a tap here selects it.
const Vec2 middleOfScreen{stage::designSize.width / 2, stage::designSize.height / 2};

long long gifts(Play& play, MailType type) {
    return std::ranges::count_if(standin::mailsOf(play.player()),
                                 [&](const Json& kept) { return kept["mail"]["type"] == type; });
}

// Whether one of the announcements that were sent to the player begins with these words.
bool isAnnounced(Play& play, std::string_view words) {
    return std::ranges::any_of(play.server.takePushes(), [&](const standin::World::Push& push) {
        return push.body.value("data", Json::object()).value("gm_notice", "").starts_with(words);
    });
}

// The tests use 2 for the jade, 3 for the waves and 4 for the strongholds.
long long missionScore(Play& play, int mission) { return play.player().hidden["missions"]["scores"][mission]; }

// Refreshes the top bar twice, as it does by itself every ten seconds. The first time it may only ask the server.
void refreshTopBar(Play& play) {
    for (int looks = 0; looks < 2; ++looks) {
        mainSurfacePlayer::viewChangeShow();
        play.wait(0.1);
    }
}

// The first result of the last search.
Json nearest(Play& play) {
    // Repeats the client's search with the same two fields, so it needs one to have been made. It
    // may be called again later, since its own request carries these fields too, and then shows
    // what the server would find now.
    const Json fields = play.server.last("map/finditem");
    return Json::parse(g_vhHttp
                           ->ask("map/findItem", {{"blockId", fields["blockId"].get<int>()},
                                                  {"elementId", fields["elementId"].get<int>()}})
                           .data["npc"]
                           .at(0)
                           .dump());
}

TEST(ContestPages, ArcheryWinsMedalsThatBuyGoods) {
    InCity play;
    openContest(play, 1032);
    chooseArchers(play);
    play.tap("CheckBox_ten").tap("btn_start").wait(0.3);
    shoot(play);
    const Json shot = play.server.last("arrow/doarchery");
    EXPECT_EQ(shot["randomValue_g3"].size(), 10U);
    EXPECT_GT(shot["power"], 10);
    EXPECT_GT(shot["angle"], 10);

    // The arrows explain the steps: the player begins with 25, and two turns of ten leave 5. That
    // is too few for a third, so the page offers to buy instead of sending a third prearchery; 10
    // more make 15.
    play.tap("btn_again").wait(0.3);
    shoot(play);
    play.tap("btn_again").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("arrow_buy_arrow_tips")));
    EXPECT_EQ(play.server.count("arrow/prearchery"), 2);
    play.tap("btn_ok2").wait(0.3).tap("btn_buy10").wait(0.3).tapAt({5, 5}).wait(0.2).tap("btn_close").wait(0.4);
    EXPECT_EQ(play.text("Text_arrows"), "15");

    // The medals are read before the purchase, because the server's record has already shrunk when
    // the text is checked.
    const long long medals = play.player().hidden["round"]["archer"]["medal"];
    play.tap("btn_exchange").wait(0.4).tap("good_1").wait(0.2).tap("btn_add").tap("btn_ok").wait(0.3);
    EXPECT_EQ(play.text("Text_medals"), gameTools::groupedCount(medals - 20));
}

TEST(ContestPages, AnArcherThatHasTurnedGodMustBeReplacedBeforeTheTurnIsPaid) {
    InCity play;
    openContest(play, 1032);
    chooseArchers(play);
    play.player().hidden["round"]["archer"]["general_1"] = 20001;  // the common form of an owned god
    // The page loads the changed archer only when it is opened again. Starting must then send
    // nothing, since prearchery is the request that costs arrows.
    openContest(play, 1032);
    play.tap("btn_start").wait(0.5);
    EXPECT_EQ(play.server.count("arrow/prearchery"), 0);
    play.tap("general_10001").tap("btn_confirm").wait(0.3).tap("btn_start").wait(0.3);
    EXPECT_EQ(play.server.last("arrow/prearchery")["general_3"], 10001);
}

// The server still carries out the call; it is the answer that gets lost. The player therefore has
// to confirm a message, and the page must find out by itself what has happened.
void loseTheAnswer(Play& play, const char* method, const char* button) {
    play.server.misbehave({.path = method, .kind = standin::World::Mischief::cut});
    play.tap(button).wait(0.6).tap("btn_ok").wait(0.3);
}

TEST(ContestPages, AfterALostAnswerATurnIsPlayedWithoutASecondPayment) {
    InCity play;
    openContest(play, 1032);
    chooseArchers(play);
    play.tap("CheckBox_ten");
    loseTheAnswer(play, "preArchery", "btn_start");
    // 25 - 10 = 15 shows that the lost call was paid and that the page has caught up with the
    // server.
    EXPECT_EQ(play.text("Text_arrows"), "15");
    play.tap("CheckBox_ten").tap("btn_start").wait(0.3);

    play.server.answers["arrow/doarchery"] = [](standin::Call&) {};  // the shot never arrives
    // These taps lead up to the last one, made inside loseTheAnswer, which sends the shot. As the
    // override does nothing, the turn stays open and can be shot again.
    for (const char* button : {"btn_power", "btn_power", "btn_angle"}) play.tap(button).wait(0.4);
    loseTheAnswer(play, "doArchery", "btn_angle");
    play.server.answers.clear();
    shoot(play);
    EXPECT_EQ(play.server.count("arrow/prearchery"), 1);
    // The turn was paid for ten arrows, so it keeps them although the box has been tapped once
    // more since.
    EXPECT_EQ(play.server.last("arrow/doarchery")["randomValue_g1"].size(), 10U);
    EXPECT_GT(play.player().hidden["round"]["archer"]["medal"], 0);
}

TEST(ContestPages, ATurnThatWasLeftBeforeTheShotIsNotPaidAgain) {
    InCity play;
    openContest(play, 1032);
    chooseArchers(play);
    play.tap("CheckBox_ten").tap("btn_start").wait(0.3).tap("btn_power").wait(0.3).tap("btn_close").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("arrow_turn_paid")));
    // The turn is still open on the server, so starting continues it without a second prearchery.
    play.tap("btn_start").wait(0.3);
    shoot(play);
    EXPECT_EQ(play.server.count("arrow/prearchery"), 1);
    EXPECT_EQ(play.server.last("arrow/doarchery")["randomValue_g1"].size(), 10U);
}

TEST(ContestPages, APageThatCantCatchUpStopsAsking) {
    InCity play;
    openContest(play, 1032);
    chooseArchers(play);
    // The page has loaded once before the failures begin, so a count of 2 leaves room for a single
    // attempt to catch up. The 1000 failures keep the connection from recovering during the test.
    play.server.misbehave({.path = "Arrow/", .times = 1000, .kind = standin::World::Mischief::cut});
    play.tap("btn_start").wait(3);
    EXPECT_EQ(play.server.count("arrow/main"), 2);
}

TEST(ContestPages, AThrowWhoseAnswerIsLostStillLeadsToTheCards) {
    InCity play;
    openContest(play, 1009);
    // The server's record moves on to the cards although the client never hears of the throw, so
    // the page has to learn of them by catching up.
    play.server.answers["lottery/playergo"] = [](standin::Call& call) {
        call.change("PlayerLotteryInfo")["draw_card_id"] = call.change("PlayerDrawCard")["chest_type_id"] = 3;
    };
    loseTheAnswer(play, "playerGo", "Image_34");
    EXPECT_TRUE(play.shows("card_1"));
}

TEST(ContestPages, TheHeadTakesTheRouteOfItsSquares) {
    // The squares 1 to 14 form a ring, with a side way from 3 over 15 and 16 to 10. A walk that
    // starts on 3 turns into it, whereas one that comes from 1 and ends on 5 goes straight on.
    const std::vector<int> walks[] = {
        {12, 13, 14, 1, 2}, {3, 15, 16, 10}, {14, 1, 2, 3, 15}, {16, 10, 11, 12}, {1, 2, 3, 4, 5}};
    for (const auto& walk : walks) EXPECT_EQ(boardPath(walk.front(), walk.back()), walk);
    // Where no such walk fits, the result is the last square alone.
    EXPECT_EQ(boardPath(3, 6), std::vector{6});
    EXPECT_EQ(boardPath(5, 16), std::vector{16});
}

TEST(ContestPages, TheDieLeadsToTheCardsAndBack) {
    InCity play;
    openContest(play, 1009);
    EXPECT_TRUE(ActivityZhuanPanLayer::redPointShow());
    // The throws are random, so the test goes on until the cards appear, twelve times at most, and
    // gives the head 5 seconds for each move.
    for (int throws = 0; throws < 12 && !play.shows("Button_3"); ++throws) play.tap("Image_34").wait(5);
    play.server.misbehave({.path = "startDrawCard", .kind = standin::World::Mischief::code, .number = 10000});
    play.tap("Button_3").wait(0.3);
    EXPECT_TRUE(play.shows("Image_22")) << "a refused shuffle leaves the cards face up";

    play.tap("Button_3").wait(2.1);
    for (const char* card : {"card_1", "card_5", "card_9"}) play.tap(card).wait(0.3).tap("btn_ok2").wait(0.3);
    play.tap("card_5").wait(0.3);
    EXPECT_FALSE(play.shows("btn_ok2"));

    // Opening the page again must keep the three open cards: card_1 asks nothing, and the next
    // closed one is announced as number 4.
    openContest(play, 1009);
    play.tap("card_1").wait(0.3);
    EXPECT_FALSE(play.shows("btn_ok2")) << "it is still open";
    play.tap("card_2").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("zhuanpanFanPai", {{"count", 4}})));
    play.tap("btn_ok2").wait(0.3).tap("Button_fq").wait(0.3).tap("btn_ok2").wait(0.3);
    EXPECT_TRUE(play.shows("Image_34"));
}

TEST(ContestPages, AMoveWithoutAPathFreesTheDie) {
    InCity play;
    play.server.answers["lottery/playergo"] = [](auto& call) { call.data = {{"randP", "9"}, {"endPosition", 16}}; };
    openContest(play, 1009);
    // The second tap comes while the first move is still under way and is ignored. After 1.5
    // seconds the die must be free even without a path, so the third tap makes the count 2.
    play.tap("Image_34").wait(0.3).tap("Image_34").wait(1.5).tap("Image_34").wait(0.3);
    EXPECT_EQ(play.server.count("lottery/playergo"), 2);
}

TEST(ContestPages, APlayerWhoLeavesBeforeTheHeadArrivesIsToldOfTheReward) {
    InCity play;
    play.server.answers["lottery/playergo"] = [](auto& call) {
        call.data = Json::parse(R"({"randP":"3","endPosition":4,"drop":[{"type":2,"id":20701,"num":1}]})");
    };
    openContest(play, 1009);
    // Half a second is too short for the head to arrive, so closing the page has to show the
    // reward.
    play.tap("Image_34").wait(0.5).tap("btn_close").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("tostAwardTitle")));
}

TEST(ContestPages, MissionsRunTogetherAndPayWhenTheyEnd) {
    InCity play;
    beginMissions();
    play.wait(0.5);
    EXPECT_TRUE(ActivityAllianceMission::hasNewMission());
    play.tap("Image_Ranking_0").wait(0.8).tap("tab_1003").wait(0.5);
    EXPECT_FALSE(ActivityAllianceMission::hasNewMission());
    play.tap("Button_10").wait(0.5);
    const long long chests = gifts(play, MailType::GuildMissionScoreGift);
    const long long prizes = gifts(play, MailType::GuildMissionRankGift);
    // Five donations bring the score to 25,000, but the mail with the chest must not come before
    // the mission ends. The skip below goes one second past that end.
    for (int donations = 0; donations < 5; ++donations) play.tap("btn_donate_1").wait(0.2);
    play.tap("btn_close").wait(0.4);
    EXPECT_EQ(play.text("Text_34"), "25,000");
    EXPECT_EQ(gifts(play, MailType::GuildMissionScoreGift), chests);
    play.skip(missionsLast + 1);
    EXPECT_TRUE(isAnnounced(play, "联盟任务结束：联盟捐献第 3 名"));
    play.wait(0.5);
    EXPECT_FALSE(play.shows("Button_10"));
    EXPECT_EQ(gifts(play, MailType::GuildMissionScoreGift), chests + 1);
    EXPECT_EQ(gifts(play, MailType::GuildMissionRankGift), prizes + 1);
}

TEST(ContestPages, MissionsThatAreOverAreAskedForAgainWithPauses) {
    InCity play;
    beginMissions();
    refreshTopBar(play);
    for (const char* mission : {"Image_hsb", "Image_hj1", "Image_hj1_0"}) EXPECT_TRUE(play.shows(mission)) << mission;
    play.skip(missionsLast);
    refreshTopBar(play);
    EXPECT_FALSE(play.shows("Image_hsb"));
    play.skip(missionsPause);
    refreshTopBar(play);
    EXPECT_TRUE(play.shows("Image_hsb"));

    // From now on the server names an end that is long past. The first refresh after the skip may
    // fetch it; the next five, spread over 5 * 15 = 75 seconds, must not ask again.
    play.server.answers["guild/getmissionrank"] = [](auto& call) { call.data = {{"2", {{"activityEndTime", 5}}}}; };
    play.skip(missionsLast + missionsPause);
    refreshTopBar(play);
    const int asked = play.server.count("guild/getmissionrank");
    for (int looks = 0; looks < 5; ++looks) refreshTopBar(play.skip(15));
    EXPECT_EQ(play.server.count("guild/getmissionrank"), asked);
    EXPECT_EQ(AllianceMissionMode::getTimeString(2), g_tr("waitingForOpen"));
}

TEST(ContestPages, AMissionThatIsChosenAfterALostAnswerStaysChosen) {
    InCity play;
    beginMissions();
    openContest(play, 1003);
    const auto choose = [&](const char* tab) {
        // The tab is searched within ActivityMainLayer and tapped by position, so that a node of
        // the same name elsewhere can't be hit.
        play.tapAt(play.find("ActivityMainLayer")->get(tab).toWorld({20, 20}));
    };
    // Both the mission's answer and the first attempt to catch up are lost. The player changes the
    // tab meanwhile, and the late news must not lead back to the first choice.
    for (const char* path : {"getMissionRank", "data/index"})
        play.server.misbehave({.path = path, .kind = standin::World::Mischief::cut});
    choose("Button_3");
    play.wait(0.6).tap("btn_ok");
    choose("Button_1");
    play.wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("stateCaughtUp")));
    EXPECT_TRUE(play.shows("Button_11"));
}

TEST(ContestPages, TheTimeUntilAnOpeningIsShownInItsLargestUnit) {
    InCity play;
    // Parts of a unit are rounded up: 86401 seconds are a little more than one day and become 2,
    // and 3599 / 60 gives 60 minutes. A full day already counts in days.
    for (const auto& [seconds, time] : {std::pair{86400, "1天"}, {86401, "2天"}, {3599, "60分钟"}, {59, "59秒"}}) {
        const std::int64_t start = g_clock->getCurServerTime() + seconds;
        g_allianceMissionData->store(std::make_shared<std::map<int, AllianceMission>>(
            std::map<int, AllianceMission>{{1, {start, start + 60, {}}}}));
        EXPECT_EQ(AllianceMissionMode::getTimeString(1), g_tr("openInTime", {{"time", time}}));
    }
}

TEST(ContestPages, JadeIsFoundAndFetched) {
    InCity play;
    beginMissions();
    openContest(play, 1003, AllianceMissionMode::treasure_fight);
    play.tap("Button_11").wait(4);
    EXPECT_FALSE(play.shows("ActivityMainLayer"));
    const Json jade = nearest(play);
    const long long held = g_PlayerMode->held()->hsb;
    play.tapAt(middleOfScreen).wait(0.4).tap("btn_ok2").wait(0.4).tap("btn_attack").wait(0.3);
    play.skip(200);
    EXPECT_EQ(play.player()["Player"]["hsb"], held + 1);
    EXPECT_GT(missionScore(play, 2), 0);
    // The piece that was fetched is gone from the map, so the same search has to find another one.
    EXPECT_NE(nearest(play), jade);
}

TEST(ContestPages, AStrongholdScoresWhileItIsHeld) {
    InCity play;
    beginMissions();
    openContest(play, 1003, AllianceMissionMode::judian_fight);
    play.tap("Button_12").wait(0.5);
    const Json site = nearest(play);
    // The first army may still be on its way somewhere. Without its march and with status 0 it can
    // be sent out below.
    standin::marchesOf(play.player()).clear();
    play.player()["PlayerArmy"].front()["status"] = 0;
    const int x = site["x"].get<int>(), y = site["y"].get<int>(),
              army = play.player()["PlayerArmy"].front()["id"].get<int>();
    const Reply way = g_vhHttp->ask("map/getGotoTime", {{"x", x}, {"y", y}, {"type", 1}});
    ASSERT_TRUE(g_vhHttp->ask("map/gotoCollection", {{"x", x}, {"y", y}, {"armyId", army}}));
    play.wait(1.5);
    const Json& march = standin::marchesOf(play.player()).front();
    // The march must last as long as the server had foretold for this army, whose id is the key in
    // the list of times.
    EXPECT_EQ(march["end_time"].get<long long>() - march["create_time"].get<long long>(),
              way.data["time"][std::to_string(army)].integer());
    play.skip(100);
    play.tap("Button_qd").wait(0.4);
    EXPECT_TRUE(play.sees(g_tr("sholdGuild")));
    EXPECT_GT(missionScore(play, 4), 0);
    EXPECT_EQ(g_vhHttp->ask("Army/getBattleLog", {{"type", 9}}).data["log"].size(), 1)
        << "a rival has tried to take it";
    const Node& go = play.find("ListView_1_0")->get("Button_qw");
    play.tapAt(go.toWorld({go.width() / 2, go.height() / 2})).wait(2);
    EXPECT_FALSE(play.sees(g_tr("sholdList")));
    // The button has closed the list and moved the map to the stronghold, so a tap on the middle
    // must open its menu.
    play.wait(1.5).tapAt(middleOfScreen).wait(0.6);
    EXPECT_NE(g_worldMap->getSmallMenu(), nullptr);
}

TEST(ContestPages, WavesComeAndAnOverdueOneIsAskedForWithPauses) {
    InCity play;
    beginMissions();
    refreshTopBar(play);
    play.tap("Image_hj1").wait(0.3);
    EXPECT_TRUE(play.sees("72,000"));
    play.skip(61).wait(1.5);
    EXPECT_FALSE(play.sees("72,000"));
    EXPECT_GT(missionScore(play, 3), 0);
    play.tap("Button_yq2").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("waveNum", {{"num", 1}})) && play.shows("pic_lose")) << "the wave was beaten";
    play.tap("btn_battle").wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("battleType10")));

    // The wave in this answer should have come long ago. Asking once a second would make about six
    // requests in the 6 seconds; up to 3 are allowed.
    play.server.answers["map/gethjnpc"] = [](auto& call) { call.data["npc"] = {{{"npcId", 1}, {"arrive_time", 5}}}; };
    const int asked = play.server.count("map/gethjnpc");
    play.skip(61).wait(6);
    EXPECT_LE(play.server.count("map/gethjnpc") - asked, 3);
}

TEST(ContestPages, AnInvasionIsOverOnlyWhenTheServerSaysSo) {
    // Status 2 alone ends the invasion. With status 1 an empty list is just a gap between waves,
    // in which neither sign shows; with status 0 the heading shows even without a wave.
    for (const auto& [status, waves, over, heading] :
         {std::tuple{0, 0, false, true}, {1, 1, false, true}, {1, 0, false, false}, {2, 0, true, false}}) {
        InCity play;
        play.server.answers["map/gethjnpc"] = [=](standin::Call& call) {
            call.data = {{"guildHuangjin", {{"status", status}}}, {"npc", Json::array()}};
            if (waves) call.data["npc"].push_back({{"npcId", 1}, {"arrive_time", call.now + 60}});
        };
        ActivityHuangJinQiYi::show();
        play.wait(0.2);
        EXPECT_EQ(play.shows("over"), over) << status << waves;
        EXPECT_EQ(play.shows("arriving"), heading) << status << waves;
    }
}

TEST(ContestPages, TheRankingAloneOpensOnlyWithItsPlayers) {
    InCity play;
    LimitTimeMatchRankList::open(limitMatch::Span::period);
    play.wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("limitedMatchListRankAll")) && play.sees("韩破虏"));
    EXPECT_FALSE(play.sees(g_tr("myRank")));
    play.tapAt({5, 5});

    // If the players can't be fetched, the list must not open at all, rather than open empty.
    play.refuse("limit_match/rank");
    LimitTimeMatchRankList::open(limitMatch::Span::stage);
    play.wait(0.3);
    EXPECT_FALSE(play.sees(g_tr("limitedMatchListRankNow")));
}

TEST(ContestPages, ARankingThatDidntComeIsAskedForAgain) {
    InCity play;
    LimitTimeMatchTabList::open(1, limitMatch::Span::period);
    play.wait(0.4).tap("tab_award").wait(0.2);
    play.server.misbehave({.path = "limit_match/rank", .kind = standin::World::Mischief::cut});
    // The 3 seconds must be enough for the page to notice the loss and ask again on its own.
    play.tap("tab_rank").wait(3);
    EXPECT_TRUE(play.sees("韩破虏")) << "the chosen tab can't be tapped";
}

TEST(ContestPages, TheMatchCountsDeedsAndBeginsAgainAfterItsPause) {
    InCity play;
    timeLimitMatchData::model().RequestData();
    EXPECT_TRUE(ActivityTimeLimitMatch::isNew());
    constexpr MailType letters[] = {MailType::LimitScoreGift, MailType::LimitRankGift, MailType::LimitTotalRankGift};
    std::vector<long long> before;
    for (const MailType type : letters) before.push_back(gifts(play, type));
    // These 6000 deeds are worth 12,000 points, which passes the 10,000 of the announcement.
    standin::scoreInMatch(play.player(), "soldier_training", 6000);
    play.skip(1);
    EXPECT_TRUE(isAnnounced(play, "限时比武满 10,000 分"));
    openContest(play, 1002);
    EXPECT_FALSE(ActivityTimeLimitMatch::isNew());
    EXPECT_EQ(play.text("Text_score"), "12,000");
    play.tap("btn_total").wait(0.4).tap("tab_award").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("limitedMatchRankFormat", {{"rank", 1}})));
    play.tapAt({5, 5});

    // The skip ends the match, and each of the three letters must have come exactly once. A
    // further 120 seconds lead over the pause into a new match, where the score starts at 0.
    play.skip(2410).wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("limitedMatchClosedToday")));
    for (std::size_t i = 0; i < before.size(); ++i)
        EXPECT_EQ(gifts(play, letters[i]), before[i] + 1) << int(letters[i]);
    openContest(play, 1002);
    EXPECT_TRUE(play.shows("btn_history"));
    play.skip(120).wait(1.5);
    EXPECT_EQ(play.text("Text_score"), "0");
}

}  // namespace contests_test
