/*
 * Opens the windows of the wall, the station and the watchtower for a player whose records were
 * arranged beforehand, taps their buttons and compares the texts and rows with the player's state
 * and the requests counted by the server. Changes made while a Play is being built are there from
 * the start, whereas later changes to the server's records reach an open window after a new fetch.
 * Times matter throughout: tests either wait or skip ahead, and the expected numbers follow from
 * the seconds that have passed.
 */
#include "doors/defence.h"
#include "core/localization.h"
#include "stage/widgets.h"
#include "standin/records.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/requestManager.h"
#include "tests/play/in_game.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace defence_test {

// The control has to exist and be a button: the result of find is dereferenced unchecked, and a
// cast to a reference throws for another type.
bool enabled(Play& play, const char* button) { return dynamic_cast<stage::Button&>(*play.find(button)).enabled(); }

TEST(Wall, IsRepairedWithAPause) {
    Play play(aGrownPlayer([](standin::Player& player) { player["PlayerItem"].erase("22203"); }));
    const long long before = g_PlayerMode->GetData()->wall_durability;
    WallView::open();
    play.wait(0.1).tap("btn_repair").wait(0.2);
    const long long after = g_PlayerMode->GetData()->wall_durability;
    EXPECT_GT(after, before);
    EXPECT_TRUE(play.sees(gameTools::groupedCount(after) + "/10,200"));
    EXPECT_FALSE(enabled(play, "btn_repair"));
    // After 61 seconds the rest reads between 1:50 and 1:59, so the whole pause is about three
    // minutes. The last digit is left out to allow for a few seconds. Another 125 seconds then
    // outlast the remainder.
    play.wait(61);
    EXPECT_TRUE(play.sees("00:01:5"));
    play.wait(125);
    EXPECT_TRUE(enabled(play, "btn_repair"));
    // A stone from the shop repairs it at any time, for the price on the button.
    const int price = std::stoi(dynamic_cast<stage::Label&>(*play.find("plus_gems")).text());
    // Worked out before the purchase from the price shown, so the test fails if the button names
    // one price and the server charges another.
    const long long gemsLeft = g_PlayerMode->getDiamonds() - price;
    play.tap("btn_plus").wait(0.5).tap("btn_ok2").wait(0.3);
    EXPECT_GT(g_PlayerMode->GetData()->wall_durability, after);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gemsLeft);
}

TEST(Wall, LosesPointsWhileItBurns) {
    Play play(aGrownPlayer([](standin::Player& player) {
        auto& lord = player["Player"];
        // An hour has already passed since the last update, so 7300 seconds of fire remain. That
        // is two hours and 100 seconds, shown as 2 hours.
        lord["fire_end_time"] = standin::numberIn(lord, "durability_last_update_time") + 3600 + 7300;
    }));
    WallView::open();
    play.wait(0.1);
    EXPECT_TRUE(play.sees("9,600/10,200"));  // an hour has cost 200
    EXPECT_TRUE(play.sees(g_tr("inFireInfo", {{"time", "2" + g_tr("hour")}})));
    // Putting out the fire has to change the open window itself: the text as well as the button,
    // which has nothing left to do.
    play.tap("btn_fire").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("noFireInfo")));
    EXPECT_FALSE(enabled(play, "btn_fire"));
}

TEST(Wall, ShowsTheEndOfAFire) {
    Play play(aGrownPlayer([](standin::Player& player) {
        // The fire has burned for an hour and has ten minutes left when the window opens.
        player["Player"]["fire_end_time"] =
            standin::numberIn(player["Player"], "durability_last_update_time") + 3600 + 600;
    }));
    WallView::open();
    play.wait(0.1);
    EXPECT_TRUE(enabled(play, "btn_fire"));
    // Jumps to the end of the fire, then lets two seconds run so that the open window can notice
    // it without a tap.
    play.skip(600).wait(2);
    // An hour costs 200 points, which is one in 18 seconds. The fire lasted 4200 seconds, so 233
    // whole points are gone from 9,800.
    EXPECT_TRUE(play.sees("9,567/10,200"));
    EXPECT_TRUE(play.sees(g_tr("noFireInfo")));
    EXPECT_FALSE(enabled(play, "btn_fire"));
}

TEST(Wall, ShowsAFireThatBeginsMeanwhile) {
    Play play(aGrownPlayer());
    WallView::open();
    play.wait(0.1);
    // Without this check a button that was enabled from the start would pass the test.
    ASSERT_FALSE(enabled(play, "btn_fire"));
    // Changes the server's record behind the client's back. The window can't know of it until the
    // data is requested below.
    auto& lord = play.player()["Player"];
    lord["fire_end_time"] = standin::numberIn(lord, "durability_last_update_time") + 3600 + 7300;
    g_PlayerMode->RequestData_Async();  // news come with the report of the battle
    play.wait(0.3);
    EXPECT_TRUE(enabled(play, "btn_fire"));
}

TEST(Wall, ShowsTheEndOfAFireAfterALostAnswer) {
    Play play(aGrownPlayer([](standin::Player& player) {
        player["Player"]["fire_end_time"] =
            standin::numberIn(player["Player"], "durability_last_update_time") + 3600 + 7300;
    }));
    WallView::open();
    // The order is given once and its answer is lost. After the box is closed, the window has to
    // find out by itself that the fire is out.
    play.server.misbehave({.path = "clearFire", .kind = standin::World::Mischief::cut});
    play.wait(0.1).tap("btn_fire").wait(1).tap("btn_ok").wait(1);
    EXPECT_TRUE(play.sees(g_tr("noFireInfo")));
}

TEST(Station, HelpsAllAlliesAtOnce) {
    Play play(aGrownPlayer());
    TunView::open();
    play.wait(0.5);
    EXPECT_EQ(dynamic_cast<stage::ListView&>(*play.find("list_own")).count(), 1);
    EXPECT_EQ(dynamic_cast<stage::ListView&>(*play.find("list_others")).count(), 2);
    // The first tap helps both allies and empties their list. The second finds nobody left and
    // must not send another request.
    play.tap("btn_help").wait(0.2).tap("btn_help").wait(0.2);
    EXPECT_EQ(play.server.count("player_help/helpAll"), 1);
    EXPECT_EQ(dynamic_cast<stage::ListView&>(*play.find("list_others")).count(), 0);
}

TEST(Station, SendsAlliesHome) {
    Play play(aGrownPlayer());
    ArmyHelpView::open();
    play.wait(0.5);
    // The reference is kept across the taps, so the list has to be refilled in place and not
    // replaced by a new one.
    const auto& armies = dynamic_cast<stage::ListView&>(*play.find("ListView_1"));
    ASSERT_EQ(armies.count(), 2);  // three armies, two in a row
    play.tap("btn_home").wait(0.5);
    EXPECT_EQ(armies.count(), 1);
    // One army has left already, so two more taps empty the station. The button is looked up by
    // name for each tap and belongs to whichever army is still there.
    for (int left = 2; left > 0; --left) play.tap("btn_home").wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("tunNoHelpArmy")));
}

TEST(Station, RemovesAnArmyFromItsListAfterALostAnswer) {
    InCity play;
    ArmyHelpView::open();
    play.wait(0.5).server.misbehave({.path = "letHelpArmyBackHome", .kind = standin::World::Mischief::cut});
    play.tap("btn_home").wait(3);
    // Two of the three armies remain and share one row. Two rows would mean that the army sent
    // home is still listed.
    EXPECT_EQ(dynamic_cast<stage::ListView&>(*play.find("ListView_1")).count(), 1);
}

TEST(Watchtower, ShowsAttackersAndTheirArrival) {
    Play play(aGrownPlayer([](standin::Player& player) {
        auto march = player.hidden["scouts"][0];
        march["player_nick"] = "夜袭者";
        // The same march twice under one name, so that the list of armies has to show two marches
        // for a single player.
        player.hidden["attackers"] = {{march, march}};
    }));
    TowerView::open();
    play.wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("towerTitle", {{"player_name", "夜袭者"}})));
    EXPECT_TRUE(play.sees("02:00:00 "));
    EXPECT_TRUE(play.sees("+ 10%"));
    // The player, two marches with a heading and two units each, and the heading of the bonuses with two of them.
    EXPECT_EQ(dynamic_cast<stage::ListView&>(*play.find("list_army")).count(), 1 + 2 * 3 + 1 + 2);
    // Choosing this row narrows the list of armies to one march: 1 + 3 + 1 + 2 makes 7 rows
    // instead of 10.
    const auto* scout = dynamic_cast<stage::ListView&>(*play.find("list_groups")).row(1);
    play.tapAt(scout->toWorld({100, 40})).wait(0.2);
    EXPECT_EQ(dynamic_cast<stage::ListView&>(*play.find("list_army")).count(), 1 + 3 + 1 + 2);

    // Three hours are longer than the two shown until arrival, so the marches are over when the
    // tower is opened again.
    play.wait(3 * 3600);
    play.tap("btn_close");
    TowerView::open();
    EXPECT_TRUE(play.sees(g_tr("towerNoEnemy")));
}

TEST(Watchtower, WarnsBeforeASecondShield) {
    Play play(aGrownPlayer([](standin::Player& player) {
        const auto march = player.hidden["scouts"][0];
        player.hidden["attackers"] = {{march, march}};
        player["PlayerItem"]["21802"] = {{"id", 21802}, {"item_id", 21802}, {"num", 2}};
    }));
    // The warning is about replacing a shield that still holds, so the player must have one before
    // the tower opens.
    ASSERT_TRUE(g_PlayerMode->hasAvoid());
    TowerView::open();
    EXPECT_TRUE(play.wait(0.3).tap("btn_shield").wait(0.3).sees(g_tr("protectedUsed")));
}

TEST(Watchtower, DoesNotTakeAFailedRequestForPeace) {
    InCity play;
    play.refuse("player/viewattackarmy");
    TowerView::open();
    play.wait(0.3);
    EXPECT_FALSE(play.sees(g_tr("towerNoEnemy")));
    EXPECT_TRUE(play.shows("btn_shield") && play.shows("btn_move"));
    // The refusal of the first question must not keep the tower from asking the second one.
    EXPECT_EQ(play.server.count("player/viewspyinfo"), 1);

    // Takes away the refusal. The window stays open, and caughtUp has to make it ask again and
    // fill its groups without being reopened.
    play.server.answers.clear();
    g_requestManager->caughtUp();
    EXPECT_GT(dynamic_cast<stage::ListView&>(*play.find("list_groups")).count(), 0);
}

}  // namespace defence_test
