// What research, talents and VIP say they give, and what a lost answer may not cost.
#include "core/clock.h"
#include "core/localization.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "game/lord/lordDialogs.h"
#include "game/mapwindows/searchMasterView.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "state/PlayerMode.h"
#include "tests/play/in_game.h"

namespace {

using standin::buff;

TEST(Promises, ResearchAndTalentsRaiseTheirBuffsAndAResetTakesItBack) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        player["PlayerScience"] = player["PlayerTalent"] = standin::Json::array();
        player["Player"]["gift_gem"] = 100'000;
        (*standin::findBy(player["PlayerBuild"], "origin_build_id", 10))["status"] = 1;
    }));
    const int armies = buff(play.player(), "corps_in_control").value;
    ASSERT_TRUE(g_vhHttp->ask("Science/begin", {{"scienceTypeId", 1}, {"type", 2}}));
    EXPECT_EQ(buff(play.player(), "corps_in_control").value, armies + 1);

    const int troops = buff(play.player(), "troop_max_plus_percent").value;
    for (int level = 1; level <= 2; ++level) ASSERT_TRUE(g_vhHttp->ask("Player/talentAdd", {{"talentTypeId", 1}}));
    EXPECT_EQ(buff(play.player(), "troop_max_plus_percent").value, troops + 200);
    ASSERT_TRUE(g_vhHttp->ask("Player/talentReset"));
    EXPECT_EQ(buff(play.player(), "troop_max_plus_percent").value, troops);
}

TEST(Promises, VipGivesItsPrivilegesWhileItLastsAndANewDayRenewsTasksAndMarket) {
    static constexpr int dayOfVip = 23001;
    InCity play(aGrownPlayer([](standin::Player& player) {
        player["PlayerBuff"] = standin::Json::object();
        player["PlayerItem"]["23001"] = {{"id", dayOfVip}, {"item_id", dayOfVip}, {"num", 1}};
        player["PlayerMarket"]["counter"] = 3;
    }));
    ASSERT_TRUE(g_vhHttp->ask("Item/use", {{"itemId", dayOfVip}, {"itemNum", 1}}));
    EXPECT_EQ(buff(play.player(), "instant_building").value, 15 * 60);

    const std::int64_t tomorrow = g_clock->getCurServerTime() + 25 * 3600;
    standin::settle(play.player(), tomorrow);
    play.server.tick(tomorrow);
    EXPECT_EQ(buff(play.player(), "instant_building").value, 0);
    EXPECT_EQ(play.player()["PlayerMarket"]["counter"], 0);
    for (const auto& task : play.player()["PlayerMission"]) {
        if (data::isMainTask(task["mission_type"])) continue;
        EXPECT_EQ(task["status"], 0);
        EXPECT_EQ(task["date_limit"], standin::dateText(tomorrow));
    }
}

TEST(Promises, ACastleDoesntMoveOntoAnother) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["Player"]["gift_gem"] = 100'000; }));
    const standin::Landmark& taken = standin::landmarksOf(20 * standin::areas + 20).front();
    EXPECT_FALSE(g_vhHttp->ask("map/changeCastleLocation", {{"type", 1}, {"x", taken.x}, {"y", taken.y}}));
}

TEST(Promises, AnArmyStaysWithTheAllyItWasSentTo) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        standin::marchesOf(player).clear();
        player["PlayerArmy"]["501"]["status"] = 0;
    }));
    const auto lord = g_PlayerMode->GetData();
    ASSERT_TRUE(g_vhHttp->ask("player_help/sendArmy",
                              {{"army_id", 501}, {"to_player_id", 5}, {"x", lord->x + 3}, {"y", lord->y}}));
    play.skip(60);
    EXPECT_EQ(standin::marchesOf(play.player()).back()["type"], 402);
}

TEST(Promises, NoBossIsSoldToWhoHasBeatenNoMonster) {
    OnMap play(aGrownPlayer([](standin::Player& player) { player["Player"]["monster_lv"] = 0; }));
    searchMasterView::open();
    play.wait(0.3).tap("tab_boss").tap("btn_search_boss").wait(0.3);
    EXPECT_EQ(play.text("highest"), "/0");
    EXPECT_EQ(play.server.count("map/finditem"), 0);
}

TEST(Promises, AFreeNameWhoseAnswerWasLostIsNotFollowedByAPaidOneUnasked) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["PlayerInfo"]["first_nick"] = 0; }));
    MasterCNameView::createLayer([] {});
    const auto save = [&](const char* name) {
        play.type("nick", name).tap("btn_save").wait(1);
    };
    play.server.misbehave({.path = "alterPlayer", .kind = standin::World::Mischief::cut});
    play.wait(0.3);
    save("甲");
    if (play.shows("btn_ok")) play.tap("btn_ok").wait(0.5);
    save("乙");
    EXPECT_EQ(play.server.count("player/alterplayer"), 1);
    EXPECT_TRUE(play.sees(g_tr("SureRename")));
}

}  // namespace
