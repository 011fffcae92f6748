#include "game/mail/mailTypes.h"
#include "game/warhall/BattleHallView.h"
#include "game/warhall/BattleRecordInfoView.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "tests/play/war_steps.h"

using namespace warSteps;

namespace {

// The player's own rally is the only one.
struct Rallying : InCity {
    Rallying() {
        player().hidden.erase("war");
        EXPECT_TRUE(startRally());
        skip(40);
        BattleHallView::open();
        wait(0.3);
    }
    standin::Json& rally() { return standin::ralliesOf(player()).at(0); }
};

TEST(WarHall, ARallyGathersAlliesFightsAndIsLogged) {
    Rallying play;
    listenToPushes(play);
    EXPECT_TRUE(play.sees("3/6"));
    play.tap("btn_invite").wait(0.5);
    play.tap("btn_send").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("collectInviteErro")));
    play.tap("btn_all").tap("btn_send").wait(0.1);
    play.skip(60).wait(0.3);
    EXPECT_TRUE(play.sees("6/6"));
    EXPECT_FALSE(play.shows("btn_invite"));

    play.skip(600).wait(0.3);
    const standin::Json& mails = standin::mailsOf(play.player());
    EXPECT_TRUE(std::ranges::any_of(mails, [](const standin::Json& kept) {
        const standin::Json::json_pointer players("/mail/data/player1/players");
        return kept.contains(players) && kept[players].size() == 6;
    }));
    play.tap("btn_record").wait(0.2);
    play.tap("btn_battle").wait(1.5);
    EXPECT_TRUE(play.shows("pic_win"));
    EXPECT_TRUE(play.sees(g_tr("powerReport")));
}

TEST(WarHall, TheLeaderSendsAwayAndDissolves) {
    Rallying play;
    play.tap("left").wait(0.2);
    play.refuse("map/kickgather");
    play.tap("btn_kick").wait(0.3);
    agree(play);
    EXPECT_EQ(play.text("count"), "3");
    play.server.answers.clear();
    play.tap("btn_kick").wait(0.3);
    agree(play);
    EXPECT_EQ(play.text("count"), "2");
    EXPECT_EQ(play.rally().size(), 2u);

    play.tap("btn_action").wait(0.3);
    agree(play);
    EXPECT_TRUE(play.sees(g_tr("collectNoWall")));
    EXPECT_EQ((*standin::findBy(play.player()["PlayerArmy"], "id", idleArmy))["status"], 0);
}

TEST(WarHall, ClosesWhenNoListComes) {
    InCity play;
    play.refuse("army/wararmyinfo");
    BattleHallView::open();
    play.wait(0.3);
    EXPECT_FALSE(play.shows("btn_record"));
}

TEST(BattleLog, TellsOfAWaveAndHidesAllFromAnAttackerWhoLostAll) {
    InCity play;
    standin::Json record = standin::Json::parse(R"({"id": 3, "type": "10", "is_win": "0", "a_list": "7", "detail": {
        "type": 10, "all_dead": true, "player1": {"power": 12345678, "players": [{"unit": {"1": {}}}]},
        "player2": {"players": [{"unit": {"tower": {}, "trap": []}}]}}})");
    play.server.answers["army/getbattlelogdetail"] = [&](standin::Call& call) {
        call.data["guildBattleLogDetail"] = record;
    };
    BattleRecordInfoView::open(3);
    play.wait(1);
    EXPECT_TRUE(play.sees("1235"));
    EXPECT_TRUE(play.sees(g_tr("battleType10")));
    play.tap("btn_close").wait(0.1);

    record["attack_player_id"] = std::to_string(play.player().id);
    BattleRecordInfoView::open(3);
    play.wait(1);
    EXPECT_TRUE(play.sees(g_tr("allMyArmyKilled")));
    EXPECT_FALSE(play.sees("1235"));
}

}  // namespace
