/*
 * Plays a city or the world map against a server whose answers a test can replace, refuse or cut
 * off, then checks what the player still has and sees. The first group feeds in answers that
 * arrive but make no sense, and expects the held data, the clock and the windows to come through.
 * The second group cuts answers for a while and compares how often the server was asked with what
 * the screen shows. Counts of requests are taken as differences, because play has already fetched
 * things before the trouble begins. The last test concerns windows opened through the guide and
 * needs no broken server.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "doors/defence.h"
#include "doors/guide.h"
#include "game/city/homeMapState.h"
#include "state/MailMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/requestManager.h"
#include "tests/play/in_game.h"
#include "tests/play/on_map.h"

namespace damaged_replies_test {

using Mischief = standin::World::Mischief;

// Unwraps the result at once, so the texts given here have to parse as a whole, even those with
// broken letters inside.
Value parsed(const std::string& text) { return Value::parse(text).value(); }

TEST(DamagedReplies, LeaveThePlayersDataAsItWas) {
    InCity play;
    const auto lord = g_PlayerMode->held();
    const auto buildings = g_PlayerBuildMode->held();
    // A scalar stands where a record belongs, for example {"Player":0,"PlayerBuild":0}. Both modes
    // have to keep what they hold instead of taking it for an empty player.
    for (const std::string none : {"false", "\"\"", "0"})
        g_requestManager->onRequestAutoUpdate(parsed("{\"Player\":" + none + ",\"PlayerBuild\":" + none + "}"));
    // An empty list for one record, with the other left out altogether.
    g_requestManager->onRequestAutoUpdate(parsed(R"({"Player": []})"));
    EXPECT_EQ(g_PlayerMode->held(), lord);
    EXPECT_EQ(g_PlayerBuildMode->held(), buildings);
}

TEST(DamagedReplies, ThatBringNothingAreNoSuccess) {
    InCity play;
    const std::int64_t now = g_clock->getCurServerTime();
    // The call itself goes through and brings an empty list. The failure expected below therefore
    // has to come from looking at the data, not from an error of the connection.
    play.server.answers["data/index"] = [](standin::Call& call) { call.data = standin::Json::array(); };
    EXPECT_FALSE(g_requestManager->RequestPlayer());
    // A word has the wrong type. The largest 64-bit integer has the right one, so it has to be
    // turned down for its size.
    for (const standin::Json& time : {standin::Json("soon"), standin::Json(INT64_MAX)}) {
        play.server.answers["common/ntpdate"] = [&](standin::Call& call) { call.data = {{"Time", time}}; };
        EXPECT_FALSE(g_clock->ntpServerTime()) << time;
    }
    // A refused time must leave the clock alone. No wait lies between the two readings, so they
    // can be compared exactly.
    EXPECT_EQ(g_clock->getCurServerTime(), now);
}

TEST(DamagedReplies, LoseOnlyTheLetterThatWasCut) {
    // The first two cases are JSON escapes: half of a surrogate pair becomes one U+FFFD, while a
    // complete pair after it is still read as its character. The third holds raw bytes, the first
    // two of a four-byte UTF-8 character, and each becomes its own U+FFFD. In the last the
    // backslash is itself escaped, so ud83d stays plain text and just the stray byte is replaced.
    const std::pair<std::string, std::string> cases[] = {{R"(a\ud83d)", "a\uFFFD"},
                                                         {R"(\ude00\ud83d\ude00)", "\uFFFD😀"},
                                                         {"好\xf0\x9f", "好\uFFFD\uFFFD"},
                                                         {"\\\\ud83d\xff", "\\ud83d\uFFFD"}};
    for (const auto& [sent, read] : cases) EXPECT_EQ(parsed("{\"line\":\"" + sent + "\"}")["line"].text(), read);
}

TEST(DamagedReplies, DrawAWallAtAStrangePlace) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        // A copy of the wall's record. It is found in a pass of its own, because the building at
        // 1003 may come before the wall in the list.
        standin::Json wall;
        for (const auto& building : player["PlayerBuild"])
            if (building["origin_build_id"] == int(m_BuildOriginType::rampart)) wall = building;
        // Just build_id changes. The building keeps its own origin_build_id and position, so its
        // record contradicts itself.
        for (auto& building : player["PlayerBuild"])
            if (building["position"] == 1003) building["build_id"] = wall["build_id"];
    }));
    // Drawing must raise no complaint, and the place must still get its entry; skipping the
    // building would satisfy this line but not the next.
    EXPECT_EQ(play.complaints.take(), "");
    EXPECT_TRUE(homeMap::state().entries.contains(1003));
}

TEST(DamagedReplies, MakeNoListLongerThanItsRecords) {
    InCity play;
    // The number promises two billion armies, but a single record comes with it. A list built by
    // counting up to the number would not be done within the wait below.
    play.server.answers["player_help/viewhelparmy"] = [](standin::Call& call) {
        call.data = {{"current_help_num", 2'000'000'000}, {"0", {{"player_nick", "廉颇"}}}};
    };
    ArmyHelpView::open();
    EXPECT_TRUE(play.wait(0.2).sees("廉颇"));
}

TEST(Tower, ShowsNoPeaceWhenItCouldNotLook) {
    InCity play;
    play.refuse("player/viewattackarmy");
    TowerView::open();
    // A refused question is not the same as an answer without attackers, so the hint stays hidden
    // while the shield can still be used.
    EXPECT_FALSE(play.wait(0.2).shows("hint"));
    EXPECT_TRUE(play.shows("btn_shield"));
}

// A window with a button that costs a gem.
struct Shop : BaseLayer {
    // The server's answer takes one gem from its own record each time it runs, so an order carried
    // out twice shows up as a difference in gems. It captures nothing and so does not depend on
    // the window, unlike the button's action, which uses this.
    explicit Shop(Play& play) {
        loadUI("favorites_popup_input");
        actOn("btn_go", [this] { post("test/buy", {}, {}, Busy::yes); });
        play.server.answers["test/buy"] = [](standin::Call& call) {
            standin::Json& gems = call.change("Player")["gift_gem"];
            gems = gems.get<int>() - 1;
        };
    }
};

TEST(ServerAway, LocksNobodyInAndLetsNothingBePaidTwice) {
    InCity play;
    play.wait(2);
    openWindow<Shop>(play);
    play.server.misbehave({.path = "test/buy", .kind = Mischief::cut});
    // Five cuts are prepared and the first tap uses up four of them, as the count below confirms.
    // The fifth is left for the second tap.
    play.server.misbehave({.path = "data/index", .times = 5, .kind = Mischief::cut});
    const int fetched = play.server.count("data/index");
    play.tap("btn_go").wait(0.6).tap("btn_ok").wait(8);
    // After eight seconds the player must be free of the error box, although the state could not
    // be fetched. Otherwise the next tap on btn_go would not reach the shop.
    EXPECT_FALSE(play.sees(g_tr("msgBox_netError")));
    EXPECT_EQ(play.server.count("data/index") - fetched, 4);

    // The server is still away; the quiet request that follows succeeds.
    play.tap("btn_go").wait(0.6).tap("btn_ok").wait(0.4);
    // The second tap must not send the order again while the outcome of the first is unknown.
    EXPECT_EQ(play.server.count("test/buy"), 1);
    // Once a fetch succeeds, the client's gems have to agree with the server's record.
    EXPECT_EQ(play.player()["Player"]["gift_gem"], g_PlayerMode->held()->gift_gem);

    // The same again with a single failed fetch, so the state has caught up by the last tap. That
    // tap brings the notice and no order: four taps on btn_go in all, two purchases sent.
    play.server.misbehave({.path = "test/buy", .kind = Mischief::cut});
    play.server.misbehave({.path = "data/index", .kind = Mischief::cut});
    play.tap("btn_go").wait(0.4).tap("btn_ok").wait(0.4).tap("btn_go").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("stateCaughtUp")));
    EXPECT_EQ(play.server.count("test/buy"), 2);
}

TEST(ServerAway, DoesNotInterruptWhoAsksForNothing) {
    InCity play;
    play.wait(2);
    // A thousand cuts are far more than the wait can use up, so both requests keep failing to the
    // end.
    for (const char* path : {"data/index", "getActivity"})
        play.server.misbehave({.path = path, .times = 1000, .kind = Mischief::cut});
    const int asked = play.server.count("data/index");
    play.wait(80);
    // Shows that the client went on asking. Without this, the missing error box would prove
    // nothing.
    EXPECT_GE(play.server.count("data/index"), asked + 4);
    EXPECT_FALSE(play.sees(g_tr("msgBox_netError")));
}

TEST(ServerAway, DoesNotInterruptWhoLooksAtTheMap) {
    OnMap play;
    play.wait(2).server.misbehave({.path = "data/index", .times = 1000, .kind = Mischief::cut});
    const int asked = play.server.count("data/index");
    // Nobody touches the map in this time, so whatever is asked here is asked by the game itself.
    play.wait(27);
    EXPECT_GT(play.server.count("data/index"), asked);
    EXPECT_FALSE(play.sees(g_tr("msgBox_netError")));
}

TEST(ServerAway, DoesNotInterruptWhoGetsALetter) {
    InCity play;
    play.wait(2);
    // A path here can be a part of a name: "Mail/" also covers "Mail/getList", which is counted
    // below.
    for (const char* path : {"Mail/", "data/index"})
        play.server.misbehave({.path = path, .times = 1000, .kind = Mischief::cut});
    const int asked = play.server.count("Mail/getList");
    // The news is handed over as if the server had announced it. The list is then fetched without
    // a tap by the player, so a failure has to stay quiet.
    g_MailMode->onNewMail(parsed(R"({"cata_type": 4, "mail_id": 1})"));
    play.wait(3);
    EXPECT_GT(play.server.count("Mail/getList"), asked);
    EXPECT_FALSE(play.sees(g_tr("msgBox_netError")));
}

TEST(ServerAway, IsAskedAboutABattleAtAMeasuredPace) {
    OnMap play;
    const Tile target{onMap::home.x + 1, onMap::home.y};
    // The player's own march, which arrives one second from now on the tile next to home. From
    // then on the client wants to know how the battle ended.
    const standin::Json own = {{"player_id", play.player().id}, {"end_time", g_clock->getCurServerTime() + 1}};
    onMap::tell(play, {{onMap::element(7, 1401, target)}, {onMap::march(1, 201, onMap::home, target, own)}});
    play.server.misbehave({.path = "/", .times = 10'000, .kind = Mischief::cut});
    const int before = play.server.count("map/queueBattleRet");
    play.wait(30);
    // Eleven questions in 30 seconds means one about every 2.7 seconds at most. Asking again as
    // soon as an answer fails would go far beyond that.
    EXPECT_LE(play.server.count("map/queueBattleRet") - before, 11);
}

TEST(GameFeatures, OpenAnewInPlaceOfTheOpenOne) {
    InCity play;
    int closed = 0;
    gameFeatures::gotoGameFeature(gameFeatures::SHOP, {.closeCallback = [&] { ++closed; }});
    // Opening the same feature again has to close the first window, whose callback then runs once.
    // That closing must not wipe out the current feature, which by now belongs to the second
    // window.
    gameFeatures::gotoGameFeature(gameFeatures::SHOP, {.tag = 2});
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(g_guideManager->currentFeature(), gameFeatures::SHOP);
    play.wait(0.2).tap("btn_close");
    EXPECT_EQ(g_guideManager->currentFeature(), 0);
}

}  // namespace damaged_replies_test
