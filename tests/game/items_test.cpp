#include "doors/items.h"
#include "core/Consts.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/items/BabItemInfoView.h"
#include "game/items/BagEquipMaskInfoView.h"
#include "kit/TaskAwardAlertLayer.h"
#include "stage/director.h"
#include "standin/records.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/PlayerShop.h"
#include "state/format.h"
#include "tests/game/taps.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace items_test {

using namespace Consts::AllCurrencyType;
namespace Kind = GeneralPropsLayer;

constexpr int wall = 1016, camp = 1003, workshop = 1009, hospital = 1013;
int institute() { return g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::institute)->position; }

// The later of the two times, so one function serves construction as well as the work done in a
// building. The place must hold a building.
long long endOf(int place) {
    const auto building = g_PlayerBuildMode->FindBuild_Place(place);
    return std::max(building->build_finish_time, building->work_finish_time);
}

TEST(SpeedUpWindow, ShortensEveryKindOfJobOnce) {
    Play play(aGrownPlayer());
    struct Case {
        int place;
        Kind::Job kind;
        const char* method;
        int item;  // one hour, only for this kind of job
    };
    const Case cases[] = {
        {wall, Kind::Build, "build/accelerate", 20804},
        {camp, Kind::Soldier, "soldier/accelerateRecruit", 20904},
        {workshop, Kind::Trap, "trap/accelerateProduce", 21110},
        {hospital, Kind::Health, "soldier/doCureInjuredSoldierWithGemOrItem", 21001},
        {institute(), Kind::Study, "science/accelerate", 21104},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.method);
        const long long end = endOf(c.place), owned = g_BagMode->findItemNumberById(c.item);
        int used = 0;
        GeneralPropsLayer::open(c.place, c.kind, [&] { ++used; });
        play.wait(0.4);
        ASSERT_TRUE(play.shows("btn_ok"));
        // The second tap falls on a window that is already at work: one item, one request and one
        // callback must come of both.
        tapTwice(play, "btn_ok");
        EXPECT_EQ(used, 1);
        EXPECT_EQ(play.server.count(c.method), 1);
        EXPECT_LT(g_BagMode->findItemNumberById(c.item), owned);
        EXPECT_LT(endOf(c.place), end - 300);
        EXPECT_FALSE(play.shows("btn_ok"));
    }
}

TEST(SpeedUpWindow, OpensOnlyWhereItHelps) {
    // Takes away the items for soldiers and the common ones, so that nothing in the bag fits the
    // camp's job.
    Play play(aGrownPlayer([](standin::Player& player) {
        for (int item = 20901; item <= 20906; ++item) player["PlayerItem"].erase(std::to_string(item));
        for (const char* common : {"20701", "20702"}) player["PlayerItem"].erase(common);
    }));
    // Neither call opens a window or says why: the first finds no item, the second no building.
    // With the fourth argument true the lack of items is told to the player.
    GeneralPropsLayer::open(camp, Kind::Soldier);
    GeneralPropsLayer::open(999, Kind::Build);
    play.wait(0.1);
    EXPECT_FALSE(play.shows("btn_ok"));
    EXPECT_FALSE(play.sees("没有可用的加速道具"));
    GeneralPropsLayer::open(camp, Kind::Soldier, {}, true);
    play.wait(0.1);
    EXPECT_TRUE(play.sees("没有可用的加速道具"));
}

TEST(SpeedUpWindow, CallsNothingBackAfterARefusalAndClosesWithTheJob) {
    Play play(aGrownPlayer());
    const long long owned = g_BagMode->findItemNumberById(20804);
    // The refusal closes the window, leaves the item in the bag and must not reach the callback,
    // which fails the test if it runs.
    play.server.answers["build/accelerate"] = [](standin::Call&) { throw standin::Refused{10028}; };
    GeneralPropsLayer::open(wall, Kind::Build, [] { ADD_FAILURE() << "nothing was used"; });
    play.wait(0.1).tap("btn_ok");
    EXPECT_FALSE(play.shows("btn_ok"));
    EXPECT_EQ(g_BagMode->findItemNumberById(20804), owned);

    GeneralPropsLayer::open(hospital, Kind::Health);
    play.wait(0.1);
    EXPECT_TRUE(play.shows("btn_ok"));
    // One second past the end of the job; the window has to go by itself, without a tap.
    play.wait(static_cast<double>(endOf(hospital) - now()) + 1);
    EXPECT_FALSE(play.shows("btn_ok"));
}

TEST(SpeedUpWindow, OpensInTheLastMinuteOnlyWhenThePlayerAsksForIt) {
    Play play(aGrownPlayer());
    play.skip(static_cast<double>(endOf(hospital) - now()) - 50);
    // The job has 50 seconds left. The opening that must fail comes first, since a window opened
    // before it would leave btn_ok on the screen and spoil the check.
    for (const bool asked : {false, true}) {
        GeneralPropsLayer::open(hospital, Kind::Health, {}, asked);
        play.wait(0.1);
        EXPECT_EQ(play.shows("btn_ok"), asked);
    }
}

TEST(GetMore, BuysAndUsesAtOnceAndOnlyOnce) {
    Play play(aGrownPlayer([](standin::Player& player) {
        for (int item = 20201; item <= 20206; ++item) player["PlayerItem"].erase(std::to_string(item));
        player["Player"]["food"] = 100;
    }));
    int gained = 0;
    UseResourceView::show(Food, [&] { ++gained; });
    play.wait(0.1).tap("Button_buy").wait(0.5);
    // Read while the question is open, just before the two taps, which together may buy once.
    const long long gems = g_PlayerMode->getDiamonds();
    tapTwice(play, "btn_ok");
    EXPECT_EQ(play.server.count("Player/shopBuy"), 1);
    EXPECT_LT(g_PlayerMode->getDiamonds(), gems);
    EXPECT_GT(g_PlayerMode->GetData()->food, 100);
    EXPECT_EQ(gained, 1);

    // A failed purchase costs nothing, brings nothing, and can be tried again.
    const long long left = g_PlayerMode->getDiamonds(), food = g_PlayerMode->GetData()->food;
    // The key is the path in lower case, though the client asks for Player/shopBuy.
    play.server.answers["player/shopbuy"] = [](standin::Call&) { throw standin::Refused{10100}; };
    play.tap("Button_buy").wait(0.5).tap("btn_ok").wait(0.1);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), left);
    EXPECT_EQ(g_PlayerMode->GetData()->food, food);
    EXPECT_EQ(gained, 1);
    EXPECT_TRUE(play.shows("Button_buy"));
}

TEST(GetMore, ShowsWhatWasPaidForThoughTheAnswerWasLost) {
    Play play(aGrownPlayer([](standin::Player& player) {
        for (int item = 20201; item <= 20206; ++item) player["PlayerItem"].erase(std::to_string(item));
        player["Player"]["food"] = 100;
    }));
    UseResourceView::show(Food);
    // The purchase is made but its answer is lost. The three seconds after the tap let the client
    // learn of it, and the tab then has to show the amount the client holds.
    play.server.misbehave({.path = "shopBuy", .kind = standin::World::Mischief::cut});
    play.wait(0.1).tap("Button_buy").wait(0.5).tap("btn_ok").wait(3);
    ASSERT_GT(g_PlayerMode->held()->food, 100);
    const Node& food = *play.find("Panel_tabs")->children().at(1);  // the second tab, after gold
    EXPECT_EQ(food.get<Label>("Text_num").text(), gameTools::shortCount(g_PlayerMode->held()->food));
}

TEST(GetMore, UsesWhatTheBagHolds) {
    Play play(aGrownPlayer([](standin::Player& player) {
        // Replaces the whole bag. Three are held and btn_minus leaves 2 chosen, so 2 times 5000
        // food arrive and one item remains.
        player["PlayerItem"] = {{"20201", {{"id", 20201}, {"item_id", 20201}, {"num", 3}}}};
        player["Player"]["food"] = 0;
    }));
    UseResourceView::show(Food);
    play.wait(0.1).tap("Button_use");
    EXPECT_TRUE(play.sees("3/3"));
    play.tap("btn_minus");
    tapTwice(play, "btn_use");
    EXPECT_EQ(play.server.last("Item/use")["itemNum"], 2);
    EXPECT_EQ(g_PlayerMode->GetData()->food, 2 * 5000);
    EXPECT_EQ(g_BagMode->findItemNumberById(20201), 1);
}

TEST(GetMore, HasTabsOnlyForResourcesThatThePlayerProduces) {
    Play play;  // a beginner has neither an iron mine nor a list of goods for wood
    UseResourceView::show(Iron);
    play.wait(0.1);
    EXPECT_FALSE(play.shows("Panel_tabs"));
    Json city = Json::object();
    // One building for wood is enough for the tabs to appear; as nothing is offered for wood,
    // Text_none is shown and Button_buy is not.
    city["1"] = {{"id", 1}, {"build_id", 21001}, {"origin_build_id", int(m_BuildOriginType::wood)}};
    give("PlayerBuild", city);
    UseResourceView::show(Wood);
    play.wait(0.1);
    EXPECT_TRUE(play.shows("Panel_tabs"));
    EXPECT_TRUE(play.shows("Text_none"));
    EXPECT_FALSE(play.shows("Button_buy"));
}

TEST(UseWindow, CountsWithinBounds) {
    Play play(aGrownPlayer());
    std::vector<std::pair<int, int>> used;
    const auto use = [&](int item, int count) { used.emplace_back(item, count); };
    // Of 250 the window offers 99. At that bound btn_plus changes nothing, so btn_minus gives 98;
    // had it counted on, 99 would be used.
    openWindow<BabItemInfoView>(PlayerItem{20201, 250}, use);
    play.wait(0.1);
    EXPECT_TRUE(play.sees("99/99"));
    play.tap("btn_plus").tap("btn_minus").tap("btn_use");
    openWindow<BabItemInfoView>(PlayerItem{22001, 5}, use);  // an item that is used one at a time
    play.wait(0.4);
    EXPECT_FALSE(play.shows("Slider_1"));
    play.tap("btn_use");
    EXPECT_EQ(used, (std::vector<std::pair<int, int>>{{20201, 98}, {22001, 1}}));
}

TEST(UseWindow, ItsSliderRoundsDownAndStaysWhereItWasDragged) {
    Play play(aGrownPlayer());
    openWindow<BabItemInfoView>(PlayerItem{20201, 7}, [](int, int) {});
    play.wait(0.1);
    auto& slider = static_cast<Slider&>(*play.find("Slider_1"));
    const auto drag = [&](double percent) {
        slider.setPercent(percent);
        slider.changed();
    };
    // Half of 7 is 3.5, counted as 3, and the slider stays at 50 instead of jumping to 3/7. At 0
    // the count is held at 1, and the slider moves to 100/7, about 14.3.
    drag(50);
    EXPECT_TRUE(play.sees("3/7"));
    EXPECT_DOUBLE_EQ(slider.percent(), 50);
    drag(0);
    EXPECT_TRUE(play.sees("1/7")) << "at least one";
    EXPECT_NEAR(slider.percent(), 100.0 / 7, 0.1);
}

TEST(UseWindow, AsksBeforeASecondShield) {
    constexpr int shield = 21802;
    Play play(aGrownPlayer());  // this account's city has a shield
    int used = 0;
    openWindow<BabItemInfoView>(PlayerItem{shield, 2}, [&](int, int) { ++used; });
    play.wait(0.1).tap("btn_use").wait(0.5).tap("btn_cancel").wait(0.1);
    EXPECT_EQ(used, 0);
    EXPECT_TRUE(play.shows("btn_use"));
    play.tap("btn_use").wait(0.5).tap("btn_ok2").wait(0.1);
    EXPECT_EQ(used, 1);
    EXPECT_FALSE(play.shows("btn_use"));
}

TEST(TreasureWindow, StaysOpenWithoutButtons) {
    Play play(aGrownPlayer());
    openWindow<BagEquipMaskInfoView>(g_MasterEquipMode->GetData()->front(), nullptr, [](auto&) {});
    EXPECT_TRUE(play.wait(0.1).tap("btn_change").shows("btn_change"));
}

TEST(Bag, AsksBeforeTheWarehouseOverflows) {
    Play play(aGrownPlayer([](standin::Player& player) { player["Player"]["food"] = 900'000'000; }));
    // With 900 million food in store a question comes first, and no request goes out until it is
    // answered with btn_ok2.
    BagActions::itemUse(20201, 1);
    play.wait(0.5).tap("btn_cancel").wait(0.1);
    EXPECT_EQ(play.server.count("Item/use"), 0);
    BagActions::itemUse(20201, 1);
    play.wait(0.5).tap("btn_ok2").wait(0.1);
    EXPECT_EQ(play.server.count("Item/use"), 1);
    // Newcomers are protected anyway.
    play.server.players.begin()->second["Player"]["fresh_avoid_battle_time"] = now() + 3600;
    // Brings the hour of protection, just written on the server, to the client, which decides by
    // it. The shield is then not used, and the count stays at 1.
    g_PlayerMode->RequestData();
    BagActions::itemUse(21802, 1);
    EXPECT_EQ(play.server.count("Item/use"), 1);
}

TEST(BurntCastle, IsBuiltUpAgainWhenThePlayerSaysSo) {
    Play play(aGrownPlayer());
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1);
    play.server.players.begin()->second["Player"]["is_in_map"] = 0;
    // The news that the castle is gone comes twice, yet a single answer must be enough for it.
    for (int i = 0; i < 2; ++i) g_PlayerMode->RequestData();
    play.wait(0.1);
    ASSERT_TRUE(play.sees("重建城池"));
    // A refused rebuilding leaves the player with the question; once the refusal is lifted, the
    // same button rebuilds the castle.
    play.server.answers["map/changecastlelocation"] = [](standin::Call&) { throw standin::Refused{10025}; };
    play.tap("btn_ok").wait(0.1);
    EXPECT_TRUE(play.sees("重建城池"));
    play.server.answers.clear();
    play.tap("btn_ok").wait(3);
    EXPECT_FALSE(play.sees("重建城池")) << "one question, however often the news came";
    EXPECT_EQ(g_PlayerMode->GetData()->is_in_map, 1);
}

TEST(BurntCastle, TheQuestionIsAskedOnceWhenTheServerFindsNoTile) {
    Play play(aGrownPlayer([](standin::Player& player) { player["Player"]["is_in_map"] = 0; }));
    // Answers with the player unchanged, so is_in_map stays 0. If that news asked the question
    // again, one request would follow another; the count must stay at one.
    play.server.answers["map/changecastlelocation"] = [](standin::Call& call) { call.change("Player"); };
    g_sceneManager->setScene(sceneMode::game);
    recastView::checkShowForInGame_haveGuide();
    EXPECT_EQ(play.wait(1).server.count("map/changeCastleLocation"), 1);
}

TEST(AwardToast, ShowsThingsInARowAndLetsResourcesFly) {
    Play play(aGrownPlayer());
    using namespace Consts::DropType;
    AwardsToast::show({{Resource, 10100, 9999}, {Resource, 10300, 20000}, {Props, 20801, 3}, {Resource, 10700, 5}});
    // The first resource is seen after 0.25 seconds and the second by 0.45; the panel is gone
    // after about two seconds and the first amount a second later.
    play.wait(0.25);
    EXPECT_TRUE(play.sees("+9,999"));
    EXPECT_FALSE(play.sees("+20.0K")) << "one after the other";
    EXPECT_EQ(play.find("Panel_award")->children().front()->children().size(), 2u);
    play.wait(0.2);
    EXPECT_TRUE(play.sees("+20.0K"));
    EXPECT_LT(play.find("Panel_1")->worldBox().x, play.find("Panel_3")->worldBox().x);
    play.wait(1.5);
    EXPECT_FALSE(play.shows("Panel_award"));
    play.wait(1);
    EXPECT_FALSE(play.sees("+9,999"));

    // More kinds of resources than places, then nothing at all.
    AwardsToast::show(std::vector<data::DropTriple>(8, {Resource, 10200, 10}));
    AwardsToast::show({});
    // There is no check here: it is enough that the eight seconds run through, with eight equal
    // awards and an empty list.
    play.wait(8);
}

TEST(AwardWindow, ClaimsWithItsButtonOnly) {
    Play play(aGrownPlayer());
    int claimed = 0;
    const std::vector<data::DropTriple> drops = {{Consts::DropType::Props, 20801, 12000}};
    openWindow<TaskAwardAlertLayer>(drops, TaskAwardAlertLayer::Options{.callback = [&] { ++claimed; }});
    EXPECT_TRUE(play.sees("+12.0K"));
    // A tap in the corner, away from the button, must not count as claiming.
    play.tapAt({5, 5});
    EXPECT_EQ(claimed, 0);
    openWindow<TaskAwardAlertLayer>(drops, TaskAwardAlertLayer::Options{.callback = [&] { ++claimed; }});
    play.tap("btn_off");
    EXPECT_EQ(claimed, 1);
    EXPECT_FALSE(play.shows("btn_off"));
}

}  // namespace items_test
