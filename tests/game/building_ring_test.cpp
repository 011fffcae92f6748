// The ring of buttons around a building, and the actions of its buttons.
#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/smallBuildMenu.h"
#include "game/city/smallMenuClick.h"
#include "kit/msgBox.h"
#include "stage/director.h"
#include "standin/records.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace building_ring_test {

using standin::Json;
using Names = std::vector<std::string>;

// Places of the grown player's city.
enum { camp = 1003, workshop = 1009, institute = 1011, hospital = 1013, office = 1015, wall = 1016, station = 1017 };
enum { farm = 3004, emptyField = 3005, boostItem = 22404 };

// A rich player at home, without the frame around the maps. The wall is being raised, the hired builders are idle.
struct Home : Play {
    // The caller's change runs last, so a test can override what is set up here, as the one that
    // takes the boost item away again does.
    explicit Home(const std::function<void(standin::Player&)>& change = {})
        : Play(aGrownPlayer([&](standin::Player& player) {
              for (const char* currency : {"gold", "food", "wood", "stone", "iron", "gift_gem"})
                  player["Player"][currency] = 90'000'000;
              player["PlayerItem"]["22404"] = {{"id", int(boostItem)}, {"item_id", int(boostItem)}, {"num", 2}};
              // Status 2 marks a building under construction. Setting the others back to 1 leaves
              // the wall as the one job in progress.
              for (Json& building : player["PlayerBuild"])
                  if (building["status"] == 2 && building["position"] != int(wall)) building["status"] = 1;
              standin::findBy(player["PlayerBuild"], "position", wall)->update({{"queue_index", 1}});
              player["PlayerBuff"]["build_queue"] = {{"v", 1}, {"tmp", {{{"v", 1}, {"expire_time", 2'000'000'000}}}}};
              if (change) change(player);
          })) {
        g_sceneManager->setScene(sceneMode::game);
        // Must follow setScene, which fills the surface root. With the frame left in place, it
        // could cover buttons near the screen's edges.
        g_sceneManager->clearRoot(SceneManager::surface);
        wait(0.5);
    }

    // Changes the server's record and has the client fetch it again. The update merges, so fields
    // that are not named keep what an earlier call gave them. The place must have a record, as the
    // result of the search is used unchecked.
    void become(int place, const Json& change) {
        standin::findBy(server.players.begin()->second["PlayerBuild"], "position", place)->update(change);
        g_PlayerBuildMode->RequestData();
    }
    // Opens the ring of a building, or on an empty place the choice of what to build.
    Home& approach(int place) {
        // The place is centred first, so that its ring opens on the screen. The wait is needed
        // because a young ring ignores taps: 0.3 seconds are too few, as a test below shows, and
        // 0.6 are enough.
        homeMapLayer::jumpToCenterWithPositionForGuide(homeMap::widget(place)->position());
        homeMapLayer::getEntry(place) ? homeMapLayer::openSmallBuildMenu(place) : homeMapLayer::onClickPlace(place);
        wait(0.6);
        return *this;
    }
    // The ids come in the order of the build_menu table, and lists compared with them must keep
    // that order.
    std::vector<int> buttons() const {
        std::vector<int> ids;
        for (const data::Build_menu& row : g_data->build_menu)
            if (shows("menu_" + std::to_string(row.id))) ids.push_back(row.id);
        return ids;
    }
    static PlayerBuildMode::Build at(int place) { return g_PlayerBuildMode->FindBuild_Place(place); }
    static long long now() { return g_clock->getCurServerTime(); }
};

// All ways to pay in the city: the place, the buttons to tap, of which the last one pays, and the request.
const struct Purchase {
    int place;
    // All but the last are tapped while the server still answers normally. The last one is tapped
    // after its answer has been delayed.
    Names buttons;
    const char* method;
} purchases[] = {
    {farm, {"menu_102", "btn_start"}, "build/lvUp"},
    {farm, {"menu_102", "btn_fast", "btn_ok"}, "build/lvUp"},
    {farm, {"menu_143"}, "build/increaseProduce"},
    {farm, {"menu_121", "btn_ok"}, "build/increaseProduce"},
    {wall, {"menu_105", "btn_ok"}, "build/accelerate"},
    {wall, {"menu_104", "btn_ok"}, "build/accelerate"},
    {wall, {"menu_101", "btn_cancel", "btn_ok2"}, "build/cancel"},
    {camp, {"menu_130", "btn_ok"}, "soldier/accelerateRecruit"},
    {workshop, {"menu_138", "btn_ok"}, "trap/accelerateProduce"},
    {institute, {"menu_140", "btn_ok"}, "Science/accelerate"},
    {hospital, {"menu_142", "btn_ok"}, "soldier/doCureInjuredSoldierWithGemOrItem"},
    {emptyField, {"btn_build", "btn_start"}, "build/construct"},
};

TEST(BuildingRing, TakesAnswersAfterTheCityHasClosed) {
    for (const Purchase& purchase : purchases) {
        SCOPED_TRACE(purchase.buttons.front() + " " + purchase.method);
        // A fresh player for each purchase, so that one payment can't change the state the next
        // one starts from.
        Home play;
        const auto before = play.at(purchase.place);
        play.approach(purchase.place);
        // Writing i + 1 < size stops before the paying button. For {"menu_143"} the loop does
        // nothing, as opening the ring already shows the button that pays.
        for (std::size_t i = 0; i + 1 < purchase.buttons.size(); ++i) play.tap(purchase.buttons[i]).wait(0.5);
        ASSERT_TRUE(play.shows(purchase.buttons.back()));
        // The answer takes two seconds and the city is closed right after the tap, so the answer
        // arrives when the city's entries are gone. The wait of three seconds below outlasts it.
        play.server.misbehave({.path = purchase.method, .seconds = 2});
        play.tap(purchase.buttons.back());
        changeMapScene::changeToWorld(true);
        EXPECT_TRUE(homeMapLayer::getEntries().empty());
        EXPECT_EQ(play.wait(3).server.count(purchase.method), 1);
        const auto after = play.at(purchase.place);
        // On the empty field there is no building before, so it is enough that one exists
        // afterwards. Elsewhere the record must have changed.
        EXPECT_TRUE(after && (!before || *after != *before)) << "the server refused";
    }
}

TEST(BuildingRing, KeepsTheBuildingIfAnAnswerHasNoRecord) {
    Home play;
    // The answer succeeds but carries an empty array in place of a building. The client must then
    // keep the record it has.
    play.server.answers["build/accelerate"] = [](standin::Call& call) { call.data = Json::array(); };
    for (const char* way : {"menu_104", "menu_105"}) {
        play.approach(wall).tap(way).wait(0.5).tap("btn_ok").wait(0.5);
        ASSERT_TRUE(play.at(wall)) << way;
    }
    EXPECT_EQ(play.server.count("build/accelerate"), 2);
}

TEST(BuildingRing, HasTheButtonsOfTheBuildingsState) {
    // The states build on each other, since become() merges them. In the third case the bonus from
    // the second is still running, so 121 and 143 stay away; the fourth sets the status back to 1
    // and the bonus end to 0, which brings both back. An end time of 1 is long past and counts as
    // no bonus.
    const struct {
        Json state;
        std::vector<int> buttons;
    } cases[] = {
        {{{"ex_addition_end_time", 1}}, {101, 102, 103, 121, 123, 143}},
        {{{"ex_addition_end_time", 2'000'000'000}}, {101, 102, 103, 123, 127}},
        {{{"status", 2}, {"build_finish_time", 2'000'000'000}}, {101, 103, 104, 105, 123}},
        {{{"status", 1}, {"build_id", 26050}, {"ex_addition_end_time", 0}},
         {101, 103, 121, 123, 143}},  // at the highest level
    };
    Home play;
    for (const auto& [state, buttons] : cases) {
        play.become(farm, state);
        EXPECT_EQ(play.approach(farm).buttons(), buttons) << state;
    }
    // The ring is still open from the last case. New data that leaves the status alone keeps it
    // open, while the change to status 2 closes it, as its buttons no longer fit.
    play.become(farm, {{"resource_start_time", 1}});
    EXPECT_TRUE(homeMapLayer::getSmallBuildMenu());
    play.become(farm, {{"status", 2}});
    EXPECT_FALSE(homeMapLayer::getSmallBuildMenu());
}

// With the frame around the map, which covers the screen's edges.
TEST(BuildingRing, HasEveryButtonWithinReachOnEveryPlot) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        Json& buildings = player["PlayerBuild"];
        // A copy, because the loop below adds to the container this record comes from.
        const Json field = *standin::findBy(buildings, "position", farm);
        for (const data::Build_position& plot : g_data->build_position) {
            // Plots that allow no building are skipped, and so are those already built on, whose
            // own records stay.
            if (plot.build_id.empty() || standin::findBy(buildings, "position", plot.id)) continue;
            const data::Build& kind = *g_data->build.find(plot.build_id.front());
            Json& added = buildings[std::to_string(plot.id)] = field;
            // The copy still carries the farm's identity, so its id, position and kind must all be
            // replaced to make it a building of this plot.
            added.update({{"id", plot.id}, {"position", plot.id}, {"build_id", kind.id}});
            added["origin_build_id"] = kind.origin_build_id;
        }
    }));
    for (const data::Build_position& plot : g_data->build_position) {
        SCOPED_TRACE(plot.id);
        homeMapLayer::moveToCenterAndScaleToConstForGuide(plot.id);
        homeMapLayer::openSmallBuildMenu(plot.id);
        play.wait(1.5);
        for (const data::Build_menu& row : g_data->build_menu) {
            const stage::Node* button = play.find("menu_" + std::to_string(row.id));
            // A ring holds just the buttons that suit its building, so a missing one is no failure
            // here.
            if (!button) continue;
            // Probes near both ends and in the middle, at half height: on a button 100 wide, at
            // 10, 50 and 90. The hit must be the button itself, so anything lying over even one
            // end of it fails the test.
            for (const double side : {0.1, 0.5, 0.9}) {
                const stage::Vec2 point = button->toWorld({button->width() * side, button->height() / 2});
                EXPECT_EQ(stage::director().hit(point), button) << row.id << " at " << point.x << ", " << point.y;
            }
        }
    }
}

TEST(BuildingRing, IgnoresEarlyTapsAndTapsOnGreyButtons) {
    Home play([](standin::Player& player) { player["PlayerItem"].erase("22404"); });
    // 720 an hour is 0.2 a second, so when the ring has opened after 0.6 seconds there is about
    // 0.12 of a unit and nothing to collect. Ten seconds later there are about two units, and the
    // same button works. The other button is grey because the item is gone.
    play.become(farm, {{"resource_start_time", play.now()}, {"resource_in", 720}});  // a unit in five seconds
    play.approach(farm).tap("menu_143").tap("menu_123").wait(0.2);
    EXPECT_EQ(play.server.count("build/increaseProduce") + play.server.count("build/gainResource"), 0);
    play.wait(10).tap("menu_123").wait(0.2);
    EXPECT_EQ(play.server.last("build/gainResource")["position"], Json::array({int(farm)}));

    homeMapLayer::openSmallBuildMenu(farm);
    // This ring is 0.3 seconds old, so both taps are dropped, whatever state the buttons are in.
    play.wait(0.3).tap("menu_143").tap("menu_101");
    EXPECT_FALSE(play.shows("btn_detail"));
}

TEST(BuildingRing, ClosesByTheBackKeyAfterTheDialogOverIt) {
    Home play;
    play.approach(farm);
    g_msgBox->show("确定？", {.cancellable = true});
    play.wait(0.5);
    // The first press goes to the dialog on top and must leave the ring alone; the second closes
    // the ring. Neither may reach the question about leaving the game.
    stage::director().backKey();
    EXPECT_FALSE(play.wait(0.1).sees("确定？"));
    EXPECT_TRUE(homeMapLayer::getSmallBuildMenu());
    stage::director().backKey();
    EXPECT_FALSE(homeMapLayer::getSmallBuildMenu());
    EXPECT_FALSE(play.wait(0.1).sees(g_tr("exitGameAgain")));
}

TEST(BuildingRing, SellsTheOutputBonusAtTheShownPrice) {
    Home play;
    // Taken before the purchase, then compared with both the label and the gems really spent, so
    // the price shown and the price charged can't drift apart.
    const long long price = smallMenuClick::gemPriceOfBonus(m_BuildOriginType::food);
    const long long gems = g_PlayerMode->getDiamonds();
    play.approach(farm);
    EXPECT_EQ(play.find("menu_121")->get<Label>("Text_1").text(), gameTools::groupedCount(price));
    play.tap("menu_121").wait(0.5).tap("btn_ok").wait(0.5);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - price);

    // Moves the start of production back by an hour. The plain rate would yield resource_in once
    // in that time, while more than nine times as much is expected with the bonus bought above.
    play.become(farm, {{"resource_start_time", play.now() - 3600}});
    const long long food = g_PlayerMode->GetData()->food;
    play.approach(farm).tap("menu_123").wait(0.5);
    EXPECT_GT(g_PlayerMode->GetData()->food - food, 9 * play.at(farm)->resource_in);

    // The player is asked before a long bonus is prolonged.
    constexpr int withItem = 143;
    // Called directly, because the ring doesn't offer this button while a bonus runs. The count
    // stays at the one purchase made before, so cancelling has sent nothing.
    smallMenuClick::onClick(withItem, *homeMapLayer::getEntry(farm));
    play.wait(0.5).tap("btn_cancel").wait(0.5);
    EXPECT_EQ(play.server.count("build/increaseProduce"), 1);
}

TEST(BuildingRing, SaysWhatAClosedBuildingRequires) {
    Home play([](standin::Player& player) {
        player["Guild"] = {{"id", 0}};
        player["PlayerGuild"] = Json::array();
        // The office is put at level 7, one short of the level 8 that the message below names.
        standin::findBy(player["PlayerBuild"], "position", office)->update({{"build_id", 1007}, {"build_level", 7}});
    });
    play.approach(station).tap("menu_111");
    EXPECT_TRUE(play.sees(g_tr("battleHallNoAlliance")));
    constexpr int shrine = 1022;
    homeMapLayer::onClickPlace(shrine);
    EXPECT_TRUE(play.sees(g_tr("openShenKanCondition", {{"build_name", g_tr(10001)}, {"build_lv", 8}})));
}

TEST(BuildingRing, OffersNothingWhereAnUnknownBuildingStands) {
    Home play;
    play.become(farm, {{"build_id", 99999}});
    // One place holds a building of an unknown kind, the other is no known place at all. Clicking
    // either must pass quietly, without offering to build.
    for (const int place : {int(farm), 7777}) {
        homeMapLayer::onClickPlace(place);
        EXPECT_FALSE(play.wait(0.2).shows("btn_build")) << place;
    }
}

}  // namespace building_ring_test
