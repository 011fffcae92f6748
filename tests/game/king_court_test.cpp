/*
 * Follows the war for the towns to the crown and then the king's court: coronation notices, posts,
 * gifts, the picker and the choice of a king. The tests move time on with skip, let the steps of
 * warSteps bring about a siege or a crown, and read the windows. An open window learns of changes
 * through pushes, for which listenToPushes must come before the event, or through RequestData.
 */
#include "doors/king.h"
#include "game/king/kingNoticeLayer.h"
#include "game/king/kingPickers.h"
#include "kit/msgBox.h"
#include "kit/openWindows.h"
#include "standin/alliances.h"
#include "standin/post.h"
#include "standin/profiles.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "tests/play/staged_siege.h"
#include "tests/play/war_steps.h"

namespace king_court_test {

using namespace warSteps;

TEST(KingCourt, ATownWinsTheCrownAndTheKingHandsOutPostsAndGifts) {
    InCity play;
    showTakenTown(play);
    EXPECT_EQ(play.text("value_1"), "1/10");
    play.tap("btn_close");
    // Has to come before the jump in time, during which the crown is won and announced.
    listenToPushes(play);
    play.skip(340).wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("kwar_appiontKing2")));
    EXPECT_TRUE(play.shows("band")) << "the strip below tells of it too";
    EXPECT_TRUE(std::ranges::any_of(standin::mailsOf(play.player()), [](const standin::Json& kept) {
        constexpr int rankGift = 58;
        return kept["mail"]["type"] == rankGift && !kept["mail"]["item"].empty();
    }));
    EXPECT_EQ(g_PlayerMode->GetData()->job, 1);
    play.wait(5);
    EXPECT_FALSE(play.sees(g_tr("kwar_appiontKing2")));

    kingActivityLayer::open();
    play.wait(0.4).tap("Button_2").wait(0.3);
    // Serves posts and gifts alike: the first guild, the first person in it, then the question is
    // agreed to.
    const auto pickSomebody = [&] {
        play.wait(0.2);
        tapFirst(play, "btn_guild");
        tapFirst(play, "btn_person");
        agree(play);
    };
    play.tap("post_2").wait(0.2).tap("btn_appoint");
    pickSomebody();
    EXPECT_TRUE(play.player().hidden["kingWar"]["Job"].contains("2"));
    play.tap("post_2").wait(0.2);
    // The post is now held, so it cannot be given a second time from here.
    EXPECT_FALSE(dynamic_cast<Button&>(*play.find("btn_appoint")).enabled());
    play.tap("btn_close").tap("tab_gift").wait(0.3).tap("btn_give");
    pickSomebody();
    EXPECT_EQ(play.player().hidden["kingWar"]["given"].size(), 1u);
    EXPECT_FALSE(play.shows("btn_guild"));
}

TEST(KingCourt, TheLastCoronationWaitsUntilNoQuestionCoversIt) {
    InCity play;
    g_msgBox->show("军情紧急");
    // Two coronations arrive while the message covers the screen. Once it is closed the later one
    // is shown, and the last check makes sure that the earlier one does not follow it.
    for (const char* push : {R"({"king_nick": "孟尝君"})", R"({"king_nick": "信陵君"})"})
        kingNoticeLayer::createLayer(*Value::parse(push));
    EXPECT_FALSE(play.wait(6).sees(g_tr("kwar_appiontKing2")));
    play.tap("btn_ok").wait(1.5);
    EXPECT_TRUE(play.sees(g_tr("kwar_appiontKing2")) && play.sees("信陵君"));
    EXPECT_FALSE(play.wait(6).sees(g_tr("kwar_appiontKing2")));
}

TEST(KingCourt, ACoronationWaitsUntilABattlefieldIsLeft) {
    InCity play;
    StagedSiege siege(play, War::city);
    siege.enter();
    play.wait(1);
    // No window may be open here, or the notice could be waiting for that instead of for the end
    // of the battle.
    ASSERT_FALSE(windowIsOpen());
    kingNoticeLayer::createLayer(*Value::parse(R"({"king_nick": "燕云骑"})"));
    EXPECT_FALSE(play.wait(2).sees(g_tr("kwar_appiontKing2")));
    changeMapScene::changeToHome(true);
    EXPECT_TRUE(play.wait(1.5).sees(g_tr("kwar_appiontKing2")));
}

TEST(KingCourt, ACoronationIsSeenOnTheWorldMapToo) {
    OnMap play;
    kingNoticeLayer::createLayer(*Value::parse(R"({"king_nick": "燕云骑"})"));
    EXPECT_TRUE(play.wait(0.5).sees(g_tr("kwar_appiontKing2")));
}

TEST(KingCourt, TheThroneFillsWhenTheCrownIsGiven) {
    InCity play;
    kingEnthroneLayer::open();
    play.wait(0.3);
    ASSERT_FALSE(play.shows("king_name"));
    winCrown(play);
    play.wait(5);
    g_kingInfo->RequestData();
    play.wait(0.3);
    EXPECT_EQ(play.text("king_name"), g_PlayerMode->GetData()->nick);
}

TEST(KingCourt, AnOpenGarrisonShowsWhoArrives) {
    InCity play;
    awaitWar(play);
    play.skip(125);
    sendToTown(town(), idleArmy);
    play.skip(200);
    // The first army has arrived before this; the second has to reach the open window by push,
    // raising 1/10 to 2/10.
    listenToPushes(play);
    showTown(play);
    ASSERT_EQ(play.text("value_1"), "1/10");
    sendToTown(town(), idleArmy + 2);
    play.skip(200).wait(1);
    EXPECT_EQ(play.text("value_1"), "2/10");
}

TEST(KingCourt, AnOpenCourtShowsWhoGetsAPost) {
    InCity play;
    winCrown(play);
    play.wait(5);
    listenToPushes(play);
    kingEnthroneLayer::open();
    play.wait(0.3);
    const std::string lord = standin::lordsOf(standin::archRivals, 1)[0]["nick"];
    ASSERT_FALSE(play.sees(lord));
    // Asked past the window, so the court has to learn of the appointment from the server.
    ASSERT_TRUE(g_vhHttp->ask("King/appointment", {{"nick", lord}, {"jobId", 2}}));
    play.skip(1).wait(1);
    EXPECT_TRUE(play.sees(lord));
}

TEST(KingCourt, AGiftWhoseAnswerWasLostLeadsBackToWhatIsLeft) {
    InCity play;
    winCrown(play);
    play.wait(5);
    g_kingInfo->RequestData();
    kingEnthroneLayer::open();
    play.wait(0.3).tap("tab_gift").wait(0.3).tap("btn_give").wait(0.2);
    tapFirst(play, "btn_guild");
    tapFirst(play, "btn_person");
    // Set after the pickers, so that it strikes the gift itself: the server gives it and the
    // answer is lost. One of five is used up, and the court has to show 4/5 all the same.
    play.server.misbehave({.path = "king/kingGift", .kind = standin::World::Mischief::cut});
    agree(play);
    play.wait(2);
    EXPECT_FALSE(play.shows("btn_person") || play.shows("btn_guild")) << "the player could give it again unawares";
    EXPECT_TRUE(play.sees("4/5"));
}

TEST(KingCourt, ARallyFromATownsRingTakesItAndTheRoyalCityLeadsToCourt) {
    // Numbers of the orders given on the map; view takes 149, the one after rally.
    enum { rally = 148, view, court = 155 };
    OnMap play;
    play.player().hidden.erase("war");
    awaitWar(play);
    play.skip(125);
    mapSteps::order(play, lookAt(play, town()), view);
    EXPECT_EQ(play.text("value_1"), "1/10");  // the town's own guard
    play.tap("btn_close");
    mapSteps::order(play, lookAt(play, town()), rally);
    agree(play);  // agrees to lose the shield
    play.tap("btn_1").wait(0.4);
    march(play);
    sendToTown(standin::thrones()[2], idleArmy + 2);
    sendToTown(standin::thrones()[4], idleArmy);
    play.skip(305).skip(180);
    mapSteps::order(play, lookAt(play, town()), view);
    play.wait(0.3);
    EXPECT_EQ(play.text("value_1"), "3/10");
    EXPECT_TRUE(play.sees(g_tr("kwar_touchAdd")));
    play.tap("btn_close");

    play.skip(115);
    // thrones()[0] is the palace, where the order court opens the window with the posts.
    mapSteps::order(play, lookAt(play, standin::thrones()[0]), court);
    EXPECT_TRUE(play.wait(0.3).shows("post_2"));
}

TEST(KingCourt, ThePickerPagesWithTheTextOfItsSearch) {
    InCity play;
    king::openPicker({king::gift, 1, {}, [] {}});
    const auto pullUp = [&] {
        const Node& list = *play.find("ListView_1");
        const stage::Vec2 from = list.toWorld({list.width() / 2, 20});
        stage::director().touchBegin(0, from);
        for (int i = 1; i <= 20; ++i) {
            // Twenty moves of 30, one per frame, so the list sees a drag of 600 and not a jump.
            stage::director().touchMove(0, from + stage::Vec2{0, 30.0 * i});
            play.wait(1 / 60.0);
        }
        stage::director().touchEnd(0, from + stage::Vec2{0, 600});
        play.wait(1);
    };
    play.wait(0.2);
    EXPECT_EQ(dynamic_cast<ListView&>(*play.find("ListView_1")).row(0)->get<Label>("name").text(),
              g_AllianceMode->getBaseData()->name);
    // Typed but not yet searched for: the next page still belongs to the list without a name.
    play.type("search_text", " 河西 ");
    pullUp();
    EXPECT_EQ(play.server.last("guild/searchGuild")["from_page"], 1);
    EXPECT_EQ(play.server.last("guild/searchGuild")["name"], "");

    play.tap("btn_search").tap("btn_search").wait(0.2);
    // One for the opening, one for the page and one for both taps on btn_search. The blanks around
    // the name are cut off before it is sent.
    EXPECT_EQ(play.server.count("guild/searchGuild"), 3);
    EXPECT_EQ(play.server.last("guild/searchGuild")["name"], "河西");
    EXPECT_FALSE(play.sees("巨野泽"));
    pullUp();
    EXPECT_EQ(play.server.count("guild/searchGuild"), 4) << "the search before is over";
    EXPECT_EQ(play.server.last("guild/searchGuild")["name"], "河西");
}

TEST(KingCourt, TheWinnersLeaderChoosesTheKing) {
    InCity play;
    ASSERT_TRUE(g_vhHttp->ask("guild/replaceGuildLeader"));
    // The leader has just changed on the server; without this the client's alliance data would
    // still be from before.
    g_AllianceMode->reqAllAllianceData();
    winCrown(play);
    EXPECT_TRUE(std::ranges::any_of(standin::mailsOf(play.player()), [](const standin::Json& kept) {
        return kept["mail"]["msg"].get<std::string>().find("推举") != std::string::npos;
    }));
    const standin::Landmark& palace = standin::thrones()[0];
    const std::string way = "x=" + std::to_string(palace.x) + ",y=" + std::to_string(palace.y);
    // The last line of the guild's chat has to end with the palace's coordinates.
    EXPECT_TRUE(play.player().hidden["chat"]["guild_chat"].back()["content"].get<std::string>().ends_with(way));

    g_kingInfo->RequestData();
    kingEnthroneLayer::open();
    play.wait(0.3).tap("btn_choose").wait(0.1);
    // No guild is picked here: the list shows persons at once.
    tapFirst(play, "btn_person");
    agree(play);
    EXPECT_FALSE(play.shows("btn_choose"));
    EXPECT_NE(g_kingInfo->held()->player_id, 0);
    EXPECT_EQ(play.text("king_name"), g_kingInfo->held()->nick);
}

}  // namespace king_court_test
