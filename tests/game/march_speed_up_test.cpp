/*
 * Plays through the window that shortens a march, from taps on its buttons to the requests that
 * reach the simulated server. Marching prepares a player with a single speed-up item, sends out a
 * march and opens the window on it; the tests then compare stamina, gems, the bag and the march's
 * end time. The member march keeps the values of the start while endTime() reads the map's list,
 * so their difference shows what a speed-up did. The game's state sits in globals such as
 * g_PlayerMode and g_worldMap, so a test creates its game before it reads them.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "data/settings.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "doors/mapwindows.h"
#include "game/mapwindows/windowParts.h"
#include "host/clock.h"
#include "stage/widgets.h"
#include "standin/rules.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "tests/play/in_battle.h"
#include "tests/play/map_steps.h"
#include "tests/play/worlds.h"

namespace march_speed_up_test {

using Q = QueueTypes;
constexpr int hurry = 21701;  // takes 30 percent off

// The dialog of a march whose target is so many tiles away.
struct Marching : Play {
    // The target lies in the lord's own row, so the distance is exactly the given number of tiles.
    // since tells how many seconds ago the march set off: 100 tiles take 1200 seconds, so 598 puts
    // it about halfway.
    Marching(int type, int tiles, int stamina = 100, int since = 0)
        : Play(aGrownPlayer([=](standin::Player& player) {
              player["Player"].update({{"move", stamina}, {"move_in_time", 0}});
              // Emptying the bag first leaves one item in it, so a single use brings the window to
              // the point where it has to sell one.
              player["PlayerItem"] = standin::Json::object();
              player["PlayerItem"][std::to_string(hurry)] = {{"item_id", hurry}, {"num", 1}};
          })) {
        mapSteps::travel(*this);
        player()["PlayerBuff"].erase("march_speed");  // a tile takes twelve seconds
        const auto lord = g_PlayerMode->GetData();
        march = mapSteps::sendOut(*this, type, {lord->x + tiles, lord->y}, 0, since);
        g_worldMap->onClickTeam_queueServerData(march);
        wait(0.5).tap("order_136");
    }
    // Searches within the cell and not in the whole window, so the button belongs to the wanted
    // item. A hidden button is reported but tapped all the same, because EXPECT_TRUE doesn't end
    // the test.
    Marching& tapIn(std::string_view cell, std::string_view button) {
        const stage::Node& node = find(cell)->get(button);
        EXPECT_TRUE(node.visible()) << button;
        tapAt(node.toWorld({20, 20}));
        return *this;
    }
    long long endTime() const { return g_worldMap->getCurrentQueueDatas().Queue.at(march.id).end_time; }
    // A copy from the moment of sending, which later speed-ups don't change. A test may alter it
    // before handing it to a window, as OffersARallyItemsOnly does.
    QueueServerData march;
};

// The price has a floor, 5 points for type 101 at 0 and at 17 tiles, and then grows with the way:
// 46 tiles cost 14 and 47 cost 15. The type matters as much: 100 tiles cost 29 points for 303 but
// 145 for 301.
TEST(MarchSpeedUp, CostsStaminaByTheWayThatIsLeft) {
    const struct {
        int type;
        double tiles;
        int points;
    } cases[] = {{101, 0, 5},    {101, 17, 5},     {101, 46, 14},   {101, 47, 15},
                 {303, 100, 29}, {101, 1000, 243}, {301, 100, 145}, {301, 10, 25}};
    Play play;
    for (const auto& c : cases) EXPECT_EQ(marchFinishStamina(c.type, c.tiles), c.points) << c.type << " " << c.tiles;
}

TEST(MarchSpeedUp, EndsAShortMarchAtOnceAndOnlyOnce) {
    Marching play(Q::TYPE_COLLECT_GOTO, 10);
    EXPECT_FALSE(play.shows("good_2003"));
    // The place is worked out once, before the first tap, because the button is gone afterwards
    // and couldn't be found for the second tap.
    const stage::Vec2 button = play.find("btn_finish")->toWorld({20, 20});
    play.tapAt(button).tapAt(button);
    EXPECT_EQ(play.server.count("map/acceQueue"), 1);
    EXPECT_EQ(mapSteps::asked(play, "map/acceQueue"), (standin::Json{{"queueId", play.march.id}, {"itemId", -1}}));
    // The 100 points of the start less the 5 that this short way costs.
    EXPECT_EQ(g_PlayerMode->getMove().points, 95);
    EXPECT_EQ(g_worldMap->getCurrentQueueDatas().Queue.at(play.march.id).type, Q::TYPE_COLLECT_ING);
    EXPECT_FALSE(play.shows("btn_finish"));
}

TEST(MarchSpeedUp, AsksBeforeItSpendsMuchStaminaAndStaysOpenWhenRefused) {
    Marching play(Q::TYPE_CITYBATTLE_GOTO, 10);
    play.tap("btn_finish").wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("RunQuickUseMoveIsTrue", {{"num", 25}})));
    play.tap("btn_cancel").wait(0.5);
    EXPECT_EQ(play.server.count("map/acceQueue"), 0);
    // Handlers are keyed by the path in lower case here, while count() is given the client's own
    // spelling.
    play.server.answers["map/accequeue"] = [](standin::Call&) { throw standin::Refused{standin::nothingRuns}; };
    play.tap("btn_finish").wait(0.5).tap("btn_ok2").wait(0.5);
    EXPECT_EQ(play.server.count("map/acceQueue"), 1);
    EXPECT_TRUE(play.shows("btn_finish"));
}

// The server reports a way of 300 seconds for the armies 501 to 505. A rally that leaves in 100
// seconds would be missed, so the text says that it is too late; one that leaves in 500 gets the
// usual question. The cost named is the same in both.
TEST(MarchSpeedUp, SaysWhyAnArmyPaysMoreWhenItWouldMissItsRally) {
    Play play(aGrownPlayer());
    mapSteps::travel(play);
    play.server.answers["map/getgototime"] = [](standin::Call& call) {
        call.data = {{"needMove", 20}, {"freeMove", 0}};
        for (int army = 501; army <= 505; ++army) call.data["time"][std::to_string(army)] = 300;
    };
    const int cost = 20 + data::marchStamina(Consts::FightCostPowerType::CostNpcTeamAid);
    for (const int leavesIn : {100, 500}) {
        battleSettingView::createLayer({.x = 600,
                                        .y = 600,
                                        .fightType = Consts::FightType::Expedition,
                                        .powerType = Consts::FightCostPowerType::CostNpcTeamAid,
                                        .leavesAt = g_clock->getCurServerTime() + leavesIn},
                                       {});
        play.wait(0.5).tap("btn_quick").wait(0.5);
        EXPECT_TRUE(play.sees(g_tr(leavesIn < 300 ? "RunQuickTooLate" : "RunQuickUseMoveIsTrue", {{"num", cost}})));
        // Both windows are closed again, so the second round starts from the map with its own
        // departure time.
        play.tap("btn_cancel").wait(0.5).tap("btn_close").wait(0.5);
    }
}

// The two points that the player has are spent as well: stamina ends at 0, so the 120 gems pay
// just for what is missing.
TEST(MarchSpeedUp, TakesGemsForMissingStamina) {
    Marching play(Q::TYPE_NPCBATTLE_GOTO, 10, 2);
    const long long gems = g_PlayerMode->getDiamonds();
    play.tap("btn_finish").wait(0.5);
    EXPECT_TRUE(play.sees("120"));
    play.tap("btn_ok").wait(0.5);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - 120);
    EXPECT_EQ(g_PlayerMode->GetData()->move, 0);
}

TEST(MarchSpeedUp, SellsNothingForAMarchThatEndsMeanwhile) {
    Marching play(Q::TYPE_COLLECT_GOTO, 2, 0);
    play.tap("btn_finish").wait(0.5);
    // Two tiles take 24 seconds, so fewer than nine are left now. The march is still under way,
    // yet its button is already disabled.
    host::clock::advance(15);
    play.wait(0.1);
    EXPECT_FALSE(dynamic_cast<stage::Button&>(*play.find("btn_finish")).enabled());
    // 30 seconds have passed in all, so the march is over while the question about gems is still
    // open. Agreeing to it must bring the notice and no request.
    host::clock::advance(15);
    play.wait(0.1).tap("btn_ok").wait(0.3);
    EXPECT_FALSE(play.shows("btn_finish"));
    EXPECT_TRUE(play.sees(g_tr("RunQuickComplete")));
    EXPECT_EQ(play.server.count("map/acceQueue"), 0);
}

TEST(MarchSpeedUp, SellsNothingInABattleForAnArmyThatHasArrived) {
    InBattle play(War::guild);
    changeBattleScene::changeToWorld(War::guild, true);
    play.wait(0.5);
    QueueServerData march;  // it stays in the list until the map's next answer
    march.end_time = static_cast<long long>(g_clock->getCurServerTime()) - 1;
    battleManager::speedDialog(march);
    EXPECT_EQ(play.server.count("Player/shopBuy") + play.server.count("cross/acceQueue"), 0);
}

// The same race in the question about calling a march back: its 24 seconds run out before the
// player agrees, so nothing may be bought.
TEST(MarchRecall, SellsNothingForAMarchThatEndsMeanwhile) {
    Marching play(Q::TYPE_COLLECT_GOTO, 2);
    play.tap("btn_close").wait(0.2);
    battleManager::gotoBackQueue(play.march);
    play.wait(0.3);
    host::clock::advance(30);
    play.wait(0.1).tap("btn_ok2").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("RunQuickComplete")));
    EXPECT_EQ(play.server.count("Player/shopBuy"), 0);
}

TEST(MarchSpeedUp, UsesTheItemInTheBagAndThenBuysOne) {
    Marching play(Q::TYPE_CITYASSIST_GOTO, 50);
    play.tapIn("good_2003", "btn_use");
    // 50 tiles take 600 seconds, of which the item removes 30 percent, 180 seconds. 420 remain,
    // shown as 00:07:00 or, a moment later, as 00:06:5x.
    EXPECT_NEAR(play.march.end_time - play.endTime(), 180, 1);
    EXPECT_TRUE(play.sees("00:06:5") || play.sees("00:07:00"));
    const long long gems = g_PlayerMode->getDiamonds(), before = play.endTime();
    play.tapIn("good_2003", "btn_buy").wait(0.5).tap("btn_ok").wait(0.5);
    EXPECT_LT(g_PlayerMode->getDiamonds(), gems);
    EXPECT_LT(play.endTime(), before);
    // The bought item is used at once and doesn't stay in the bag.
    EXPECT_EQ(g_BagMode->findItemNumberById(hurry), 0);
}

TEST(MarchSpeedUp, ShowsAnItemThatWasBoughtThoughTheAnswerWasLost) {
    Marching play(Q::TYPE_CITYASSIST_GOTO, 50);
    play.tapIn("good_2003", "btn_use");
    // The purchase takes effect on the server and just its answer is lost. The window has to find
    // out about the item nevertheless and offer btn_use again, which the bag's first item no
    // longer provides.
    play.server.misbehave({.path = "shopBuy", .kind = standin::World::Mischief::cut});
    play.tapIn("good_2003", "btn_buy").wait(0.5).tap("btn_ok").wait(1).tap("btn_ok").wait(1);
    EXPECT_TRUE(play.find("good_2003")->get("btn_use").visible());
}

TEST(MarchSpeedUp, AnItemLeavesTheWayAndItsPriceAsTheyAre) {
    Marching play(Q::TYPE_CITYASSIST_GOTO, 100, 100, 598);  // halfway
    play.tapIn("good_2003", "btn_use").wait(0.5);
    // The window measures from the middle of the soldiers, who walk a little behind the march's place.
    EXPECT_TRUE(play.sees(g_tr("RunQuickMoveUse") + "16"));
    // The item shortens the time but not the distance: 50 of the 100 tiles are still ahead, and
    // the charge is that for 50 tiles.
    play.tap("btn_finish").wait(0.5).tap("btn_ok2").wait(0.5);
    EXPECT_EQ(g_PlayerMode->GetData()->move, 100 - marchFinishStamina(play.march.type, 50));
}

TEST(MarchSpeedUp, OffersARallyItemsOnly) {
    Marching play(Q::TYPE_CITYASSIST_GOTO, 50);
    play.tap("btn_close");
    // Just the copy changes its type; the march in the map's list remains what it was. The window
    // therefore has to go by the march that it is given.
    play.march.type = Q::TYPE_GATHERBATTLE_GOTO;
    UseBuffItemLayer::createLayer(play.march);
    EXPECT_TRUE(play.shows("good_2004"));
    EXPECT_FALSE(play.shows("btn_finish"));
}

}  // namespace march_speed_up_test
