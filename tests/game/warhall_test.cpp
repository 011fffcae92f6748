#include "doors/warhall.h"

#include "data/tables.h"
#include "doors/frame.h"
#include "game/mail/battleReport.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "state/BattleHallData.h"
#include "state/PlayerMode.h"
#include "state/mailTypes.h"
#include "tests/play/markup.h"
#include "tests/play/skill_log.h"
#include "tests/play/war_steps.h"

namespace warhall_test {

using namespace warSteps;

// Leaves the player's own rally as the only one.
struct Rallying : InCity {
    Rallying() {
        player().hidden.erase("war");
        EXPECT_TRUE(startRally());
        // By now two allies have joined, so the hall opens on a rally of three, the player
        // included.
        skip(40);
        BattleHallView::open();
        wait(0.3);
    }
    // Refers to the server's live record, not a copy. Entry 0 of a rally is its leader, and at(0)
    // fails loudly once the rally has been dissolved.
    standin::Json& rally() { return standin::ralliesOf(player()).at(0); }
};

// Looks for a battle mail whose first side has exactly the allies and the leader: the default of 2
// asks for 3 players, and 5 asks for 6. Mails of other kinds lack this path, so contains has to
// come before the const lookup, which can't add a missing key.
bool foughtWithAllies(Play& play, std::size_t allies = 2) {
    return std::ranges::any_of(standin::mailsOf(play.player()), [allies](const standin::Json& kept) {
        const standin::Json::json_pointer players("/mail/data/player1/players");
        return kept.contains(players) && kept[players].size() == allies + 1;
    });
}

TEST(WarHall, ARallyThatGathersAwaitsWhoComesToTheGame) {
    InCity play;
    play.player().hidden.erase("war");
    EXPECT_TRUE(startRally());
    play.server.takePushes();  // drops pushes that nobody has received
    play.player().hidden["uncalled"] = true;
    listenToPushes(play);
    // Nothing may show the button yet. Old pushes were dropped before listening began, so what
    // brings it within the next 13 seconds has to be new.
    EXPECT_FALSE(play.shows("Button_jj"));
    play.wait(13);
    EXPECT_TRUE(play.shows("Button_jj"));
}

TEST(WarHall, ARallyGathersAlliesFightsAndIsLogged) {
    Rallying play;
    listenToPushes(play);
    EXPECT_TRUE(play.sees("3/6"));
    play.tap("btn_invite").wait(0.5);
    // Nobody is chosen at this point, so sending must end in an error text. btn_all then chooses,
    // and the same button succeeds.
    play.tap("btn_send").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("collectInviteErro")));
    play.tap("btn_all").tap("btn_send").wait(0.1);
    play.skip(60).wait(0.3);
    EXPECT_TRUE(play.sees("6/6"));
    // A full rally has no place left to invite anyone to.
    EXPECT_FALSE(play.shows("btn_invite"));

    play.skip(600).wait(0.3);
    // Five allies and the player make the 6/6 seen before the rally set off.
    EXPECT_TRUE(foughtWithAllies(play, 5));
    play.tap("btn_record").wait(0.2);
    play.tap("btn_battle").wait(1.5);
    EXPECT_TRUE(play.shows("pic_win"));
    EXPECT_TRUE(play.sees(g_tr("powerReport")));
}

TEST(WarHall, TheLeaderSendsAwayAndDissolves) {
    Rallying play;
    play.tap("left").wait(0.2);
    // Method names given to refuse are in lower case, while count and last take them with the
    // capitals that the game sends.
    play.refuse("map/kickgather");
    play.tap("btn_kick").wait(0.3);
    agree(play);
    // A refused dismissal must leave the count as it was: the leader and two allies.
    EXPECT_EQ(play.text("count"), "3");
    // Lifts the refusal, so that the same taps now go through and 3 becomes 2.
    play.server.answers.clear();
    play.tap("btn_kick").wait(0.3);
    agree(play);
    EXPECT_EQ(play.text("count"), "2");
    EXPECT_EQ(play.rally().size(), 2u);

    play.tap("btn_action").wait(0.3);
    agree(play);
    // The dissolved rally was the only war, so the hall has to say that it is empty, and the army
    // must be idle again.
    EXPECT_TRUE(play.sees(g_tr("collectNoWall")));
    EXPECT_EQ((*standin::findBy(play.player()["PlayerArmy"], "id", idleArmy))["status"], 0);
}

TEST(WarHall, TheDetailsCloseWhenTheRallySetsOff) {
    Rallying play;
    // The leader's entry holds the moment of departure. With end_time 1000 and a server time of
    // 760, 240 seconds are left to skip.
    const std::int64_t left = play.rally()[0]["end_time"].get<std::int64_t>() - g_clock->getCurServerTime();
    // btn_action leaves its question unanswered on the screen while the rally sets off behind it.
    play.tap("left").wait(0.3).tap("btn_action").wait(0.5);
    play.skip(static_cast<int>(left)).wait(0.5);
    EXPECT_FALSE(play.shows("btn_action"));
    // The question outlives the details. Agreeing to it now must only bring the news that the army
    // has gone, without a request to the server.
    play.tap("btn_ok2").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("battleArmyGo")));
    EXPECT_EQ(play.server.count("Map/cancelGather"), 0);
}

TEST(WarHall, JoinsAnothersRallyLeavesItAndRidesWithIt) {
    OnMap play;
    // Counts the leader's entry too and reads the record anew at each call: 2 before the player
    // joins, 3 after, and 2 again once he has left.
    const auto armies = [&] { return standin::ralliesOf(play.player()).at(0).size(); };
    const std::size_t marches = standin::marchesOf(play.player()).size();
    BattleHallView::open();
    play.wait(0.3).tap("btn_join").wait(0.4);
    EXPECT_TRUE(play.sees(g_tr("battleMissAegis")) || seesRich(g_tr("battleMissAegis")));
    agree(play);
    march(play);
    EXPECT_EQ(armies(), 3u);
    const Reply seen = g_vhHttp->ask("Army/warArmyInfo");
    // The answer puts the player's entry at index 1, next to the leader, although the server's own
    // record keeps it at the back, which is index 2 of 3.
    EXPECT_EQ(seen.data["gatherArmy"].at(0).at(1)["player_id"].integer(), play.player().id)
        << "the player's own head shows";
    EXPECT_EQ(standin::marchesOf(play.player()).size(), marches + 1);
    EXPECT_FALSE(play.shows("btn_join"));
    // A reference into the rally's array, good only until the player leaves below and the entry is
    // removed.
    const standin::Json& own = standin::ralliesOf(play.player())[0].back();
    EXPECT_EQ(own["arrived"], 0) << "the player's army is still on its way";
    play.skip(60);
    EXPECT_EQ(own["arrived"], 1);
    g_battleHallData->RequestData();
    play.wait(0.3);

    play.tap("left").wait(0.3);
    // Sending others away is for the leader, and the free places offer nothing to a player who
    // already has an army in the rally.
    EXPECT_FALSE(play.shows("btn_kick") || play.shows("btn_free"));
    play.tap("btn_action").wait(0.3);
    EXPECT_EQ(armies(), 2u);
    EXPECT_EQ(standin::marchesOf(play.player()).size(), marches);

    // Joins through a free place. Only a forced march is in time.
    standin::ralliesOf(play.player())[0][0]["end_time"] = g_clock->getCurServerTime() + 20;
    // Puts the leader far enough away that an ordinary march can't arrive within the 20 seconds
    // that are left.
    standin::ralliesOf(play.player())[0][0]["from_x"] = 700;
    const int leaderY = standin::ralliesOf(play.player())[0][0]["from_y"];
    // The record was changed directly on the server, so the details would otherwise open with the
    // old time and place.
    g_battleHallData->RequestData();
    play.wait(0.3).tap("left").wait(0.3);
    EXPECT_TRUE(play.sees("邯郸少年"));
    play.tap("btn_free").wait(0.4);
    // The question about losing protection comes only while there is some, and agree needs a
    // question to answer.
    if (g_PlayerMode->hasAvoid()) agree(play);
    march(play);
    const auto me = g_PlayerMode->GetData();
    // The price follows from the straight distance. A player 300 fields away in x and 400 in y is
    // 500 away. Price and stamina are both read before agree, because agreeing spends the points.
    const int price = data::finishMarchStamina(std::hypot(700 - me->x, leaderY - me->y), false);
    const int stamina = g_PlayerMode->getMove().points;
    EXPECT_TRUE(play.sees(g_tr("collectMoreTime", {{"move", price}}))) << price;
    agree(play);
    EXPECT_EQ(play.server.last("Map/gotoGather")["useMove"], 1);
    EXPECT_EQ(g_PlayerMode->getMove().points, stamina - price);
    EXPECT_FALSE(play.shows("btn_free"));
    play.skip(380).skip(600);
    EXPECT_TRUE(foughtWithAllies(play));
}

TEST(WarHall, TellsAPlayerWhoChoosesAnArmyThatTheRallyHasSetOff) {
    OnMap play;
    standin::ralliesOf(play.player())[0][0]["end_time"] = g_clock->getCurServerTime() + 5;
    BattleHallView::open();
    play.wait(0.3).tap("left").wait(0.3).tap("btn_free").wait(0.4);
    if (g_PlayerMode->hasAvoid()) agree(play);
    // The rally leaves after 5 seconds, while the window for choosing an army is already open.
    play.skip(6).wait(1);
    march(play);
    EXPECT_TRUE(play.sees(g_tr("battleArmyGo")));
    // The game has to notice the departure by itself instead of sending an order that comes too
    // late.
    EXPECT_EQ(play.server.count("Map/gotoGather"), 0);
}

TEST(WarHall, WhoSetOffHasJoinedThoughTheAnswerWasLost) {
    OnMap play;
    BattleHallView::open();
    play.wait(0.3).tap("btn_join").wait(0.4);
    agree(play);
    // Only the answer is cut. The server has carried out the order, as the third army in its
    // record shows, and the game must find that out.
    play.server.misbehave({.path = "gotoGather", .kind = standin::World::Mischief::cut});
    march(play);
    play.wait(3);
    EXPECT_EQ(standin::ralliesOf(play.player()).at(0).size(), 3u);
    EXPECT_FALSE(play.shows("btn_join"));
}

TEST(WarHall, RalliesAgainstABossFromItsPanel) {
    OnMap play(aGrownPlayer([](standin::Player& player) { player["Player"]["monster_lv"] = 99; }));
    play.player().hidden.erase("war");
    std::optional<standin::Landmark> boss;
    // Goes through the areas in turn and has no upper limit, so it ends only because there is a
    // boss at or after the start. If an area has several, the last one is taken.
    for (int area = 50 * standin::areas + 50; !boss; ++area)
        for (const standin::Landmark& mark : standin::landmarksOf(area))
            if (mark.kind == data::m_MapOriginType::monster_boss) boss = mark;
    g_worldMap->onClickBuild_buildServerData(lookAt(play, *boss));
    play.wait(0.6).tap("btn_attack").wait(0.3).tap("btn_1").wait(0.4);
    march(play);
    BattleHallView::open();
    EXPECT_TRUE(play.wait(0.3).sees(g_tr(g_data->map_element.find(boss->element)->name)));
    play.skip(310).skip(600);
    EXPECT_TRUE(foughtWithAllies(play));
}

TEST(WarHall, AFreshListKeepsItsPlace) {
    InCity play;
    BattleHallView::open();
    play.wait(0.3);
    // A copy, so that the rows added here leave the held list alone until hear stores them.
    WarArmyInfo wars = *g_battleHallData->held();
    wars.attackArmy.assign(9, {.attackerNick = "廉颇", .defenderNick = "白起"});
    const auto hear = [&] {
        // Each call stores a new object and then notifies, as a fresh answer with the same content
        // would.
        g_battleHallData->store(std::make_shared<WarArmyInfo>(wars));
        g_battleHallData->NotificationUpdateShow();
    };
    hear();
    auto& list = dynamic_cast<ListView&>(*play.find("ListView_1"));
    list.setPlace(list.bottomPlace());
    // Nine rows must overflow the window by more than 200. In a list that fits, top and bottom are
    // the same place and the last check would prove nothing.
    ASSERT_GT(list.place().y, list.topPlace().y + 200);
    hear();
    EXPECT_EQ(list.place(), list.bottomPlace());
}

TEST(WarHall, AMarchThatHasArrivedLeavesTheList) {
    InCity play;
    // Set before the hall opens, so that its first list already has the march with 3 seconds to
    // go. It is there after 0.5 seconds and gone after 5.5.
    play.player().hidden["war"]["attackArmy"][0]["end_time"] = g_clock->getCurServerTime() + 3;
    BattleHallView::open();
    EXPECT_TRUE(play.wait(0.5).shows("attacker"));
    EXPECT_FALSE(play.wait(5).shows("attacker"));
}

TEST(WarHall, ClosesWhenNoListComes) {
    InCity play;
    play.refuse("army/wararmyinfo");
    BattleHallView::open();
    play.wait(0.3);
    EXPECT_FALSE(play.shows("btn_record"));
}

TEST(WarHall, StaysOpenWhenALaterListIsLost) {
    InCity play;
    BattleHallView::open();
    // The first list must have arrived, because a refusal before it closes the hall, as the test
    // above shows.
    ASSERT_TRUE(play.wait(0.5).shows("btn_record"));
    play.refuse("army/wararmyinfo");
    g_battleHallData->RequestData();
    EXPECT_TRUE(play.wait(0.5).shows("btn_record"));
}

TEST(BattleLog, LeadsToPlacesAlsoWhenTheHallHasClosed) {
    Rallying play;
    play.skip(700).tap("btn_record").wait(0.2);
    for (const char* way : {"the hall closes", "the log is still open"}) {
        // Each pass starts from home, so that the world map is reached anew by the tap on the
        // place.
        changeMapScene::changeToHome(true);
        play.wait(0.5).tap("btn_battle").wait(1.5).tap("place").wait(9);
        EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world) << way;
        // Closes only the report. The log stays open for the second pass, which taps btn_battle in
        // it again.
        play.tap("btn_close").wait(0.2);
    }
}

TEST(BattleLog, MarksAPlaceAsALinkOnlyWhereItLeadsThere) {
    Rallying play;
    play.skip(700).tap("btn_record").wait(0.2).tap("btn_battle").wait(1.5);
    const auto colour = [&play] { return dynamic_cast<stage::Label&>(*play.find("place")).color(); };
    const stage::Color link = colour();
    play.tap("btn_close").tap("btn_close").wait(0.2);
    // Opens the log directly and not through btn_record. The place is then plain text and must
    // have another colour.
    BattleRecordView::open();
    play.wait(0.2).tap("btn_battle").wait(1.5);
    EXPECT_NE(colour(), link);
}

TEST(BattleLog, OpensEachDetailAndIsSharedOnceAMinute) {
    Rallying play;
    listenToPushes(play);
    play.skip(700).tap("btn_record").wait(0.2).tap("btn_battle").wait(1.5);
    auto& report = dynamic_cast<ListView&>(*play.find("ListView_1"));
    int details = 0;
    for (int row = 0; row < report.count(); ++row) {
        const Node* button = report.row(row)->find("Button_1");
        if (!button || !button->visible()) continue;
        // The row has to be scrolled into view first, since toWorld gives the button's position at
        // that moment and a tap outside the window would miss it.
        report.showRow(row);
        play.tapAt(button->toWorld({10, 10})).wait(0.1);
        ASSERT_EQ(dynamic_cast<stage::Label&>(*play.find("title")).text(), g_tr("playerTroop")) << row;
        play.tap("btn_close");
        ++details;
    }
    EXPECT_GE(details, 6);  // troops and damage of three attackers

    EXPECT_TRUE(play.tap("btn_share").wait(0.4).sees(g_tr("chat_share_success")));
    // The second share falls within the same minute and is turned down.
    EXPECT_TRUE(play.tap("btn_share").wait(0.4).sees(g_tr("chat_share_frequent")));
}

TEST(BattleLog, HasASentenceForEachWayThatAGodsSkillEnds) {
    InCity play;
    // Joins the parts of the rich texts that stand beside Text_desc, because a sentence is split
    // into parts that can differ in style.
    const auto words = [](Node& half) {
        std::string text;
        for (const NodePtr& child : half.get("Text_desc").parent()->children())
            if (const auto* rich = dynamic_cast<const RichText*>(child.get()))
                for (const stage::RichPart& part : rich->parts()) text += part.text;
        return text;
    };
    Node& row = openLogOfSkills(play);
    EXPECT_TRUE(row.children()[0]->get("img_tip").visible());
    EXPECT_FALSE(row.children()[1]->get("img_tip").visible());
    // Eight names in the order of the first eight sentences below, repeats included. The seventh
    // is named here, though its sentence speaks only of a divine general.
    EXPECT_EQ(words(*row.children()[0]),
              "神·张仪、神·张仪、神·范雎、神·范雎、神·廉颇、神·廉颇、神·范雎、神·孙膑发动了技能");

    play.tapAt(row.get("Button_1").toWorld({10, 10})).wait(0.3);
    std::vector<std::string> told;
    for (const NodePtr& line : dynamic_cast<ListView&>(*play.find("ListView_1")).rows()) told.push_back(words(*line));
    const std::string first = battleReport::generalName(10001), second = battleReport::generalName(10006);
    // One player's name contains a percent sign and an s. It must come out unchanged, which fails
    // if a text with names in it is used as a format again.
    const std::vector<std::string> sentences{
        "燕云骑的神·张仪巧言离间，桑间客的" + first + "与百分%s客的" + second + "自相攻伐，兵力折损12.5%，大获全胜。",
        "燕云骑的神·张仪四处游说，却无人听信。",
        "燕云骑的神·范雎离间不成，敌将不为所动。",
        "燕云骑的神·范雎离间桑间客的" + first + "，大获全胜，其所部20.0%的士兵退出战斗。",
        "燕云骑的神·廉颇向百分%s客的" + second + "叫阵，未能得手，败方兵力折损30.0%。",
        "燕云骑的神·廉颇阵前叫战，敌军无人敢应，战力提升30.0%。",
        "燕云骑的神将施展绝技，却未遇敌将，战力提升20.0%。",
        "燕云骑的神·孙膑设伏，围困3支敌军，其攻击降低25.0%。",
        "燕云骑的神·田单放出火牛，敌军共折损1,234名士兵。",
        "燕云骑的神·白起下令坑杀，敌军折损50.0%，敌军全军覆没。",
        "燕云骑的奇兵突袭敌阵，击杀1,500名敌军。"};
    EXPECT_EQ(told, sentences);
}

TEST(BattleLog, TellsOfAWaveAndHidesAllFromAnAttackerWhoLostAll) {
    InCity play;
    standin::Json record = standin::Json::parse(R"({"id": 3, "type": "10", "is_win": "0", "a_list": "7", "detail": {
        "type": 10, "all_dead": true, "player1": {"power": 12345678, "players": [{"unit": {"1": {}}}]},
        "player2": {"players": [{"unit": {"tower": {}, "trap": []}}]}}})");
    // Holds the record by reference, so the attacker set further down is in the second answer
    // without a new handler.
    play.server.answers["army/getbattlelogdetail"] = [&](standin::Call& call) {
        call.data["guildBattleLogDetail"] = record;
    };
    BattleRecordInfoView::open(3);
    play.wait(1);
    // The power is shown in units of ten thousand: 12345678 gives 1234.6, rounded to 1,235.
    EXPECT_TRUE(play.sees("1,235"));
    EXPECT_TRUE(play.sees(g_tr("battleType10")));
    play.tap("btn_close").wait(0.1);

    // Now the player is the attacker and all_dead applies to him. The first report had to be
    // closed, or its 1,235 would still be found.
    record["attack_player_id"] = std::to_string(play.player().id);
    BattleRecordInfoView::open(3);
    play.wait(1);
    EXPECT_TRUE(play.sees(g_tr("allMyArmyKilled")));
    EXPECT_FALSE(play.sees("1,235"));
}

}  // namespace warhall_test
