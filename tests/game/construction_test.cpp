/*
 * Drives the windows in which a player chooses a building for a plot, reads about a standing one,
 * cancels its upgrade or looks at its garrison. A test prepares a player on the test server, opens
 * a window directly or through the city, and taps its buttons by their node names. It then
 * compares texts and visible nodes with the game's tables, and in some cases the last request and
 * the client's records too. Windows need a short wait before they can be read or tapped.
 */
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/advisor.h"
#include "doors/buildings.h"
#include "game/buildings/BuildingInformationLayer.h"
#include "game/city/homeMapLayer.h"
#include "host/clock.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace construction_test {

constexpr int emptyField = 3005, farm = 3004, innerPlace = 1001, tower = 1010, camp = 1003;

// Neither a price nor a running job should get in the way of building, so each currency is ample
// and each building is set to status 1.
void makeRich(standin::Player& player) {
    for (const char* currency : {"gold", "food", "wood", "stone", "iron"}) player["Player"][currency] = 90'000'000;
    for (auto& building : player["PlayerBuild"]) building["status"] = 1;
}

// A wanted id of 0 asks for no particular building.
void choose(Play& play, int place, int wanted = 0) {
    buildSelect::create(place, wanted);
    play.wait(0.2);
}

TEST(Construction, BuildsAnotherFieldAtOnce) {
    Play play(aGrownPlayer(makeRich));
    choose(play, emptyField);
    EXPECT_TRUE(play.sees(g_tr(data::buildAt(m_BuildOriginType::food, 1)->build_name)));
    play.tap("btn_build").wait(0.2);
    // It begins at a level that fits the city, and costs as much.
    const int city = g_PlayerBuildMode->getMainCityBuilding_lv();
    const auto gold = g_PlayerMode->GetData()->gold;
    play.tap("btn_start").wait(0.5);
    // The request names the id of the first level, yet the building stands at the city's level
    // afterwards: the server chooses the level, not the client.
    EXPECT_EQ(play.server.last("build/construct")["buildId"], 26001);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_Place(emptyField)->build_level, city);
    // The price is looked up at the city's level too. The bound is half of its first part, so the
    // test doesn't hang on the exact sum.
    EXPECT_LT(g_PlayerMode->GetData()->gold, gold - data::buildAt(m_BuildOriginType::food, city)->cost[0].value / 2);
    EXPECT_FALSE(play.shows("btn_build"));
}

TEST(Construction, HidesThePlotsSignAndTheFrameWhileThePlayerChooses) {
    InCity play;
    // Both nodes are looked up before the window opens and must outlive it, since they are hidden
    // and shown again rather than replaced.
    const Node& frame = *g_sceneManager->root(SceneManager::surface);
    const Node& sign = homeMapLayer::getMapNormalizationPanel()->get(std::to_string(emptyField) + "_can_build");
    choose(play, emptyField);
    EXPECT_FALSE(sign.drawn());
    EXPECT_FALSE(frame.drawn());
    play.tapAt({640, 600}).wait(0.2);
    EXPECT_TRUE(sign.drawn());
    EXPECT_TRUE(frame.drawn());
}

TEST(Construction, OffersEachKindInsideTheWallsOnce) {
    Play play(aGrownPlayer([](standin::Player& player) {
        makeRich(player);
        // The camps of archers and vehicles are missing; the workshop is there.
        const standin::Json city = player["PlayerBuild"];
        // The loop walks over a copy, because erasing from the list that is being walked would
        // invalidate the iterator.
        for (const auto& [id, building] : city.items())
            if (building["origin_build_id"] == 5 || building["origin_build_id"] == 7) player["PlayerBuild"].erase(id);
    }));
    const auto name = [](int configId) { return g_tr(g_data->build.find(configId)->build_name); };
    // The window opens on the page of 7001, while the names of other kinds on offer are visible as
    // well. 3001 is missing from them because its building already stands.
    choose(play, innerPlace, 7001);
    EXPECT_TRUE(play.sees(name(5001)));
    EXPECT_FALSE(play.sees(name(3001)));
    EXPECT_TRUE(play.sees(g_tr(g_data->build.find(7001)->description)));
    buildSelect::setWantConfigID(5001);
    EXPECT_TRUE(play.sees(g_tr(g_data->build.find(5001)->description)));
    buildSelect::setWantConfigID(44001);  // not offered here, so the first page shows
    EXPECT_TRUE(play.sees(g_tr(g_data->build.find(5001)->description)));
}

TEST(Construction, BeginsWithTheBuildingThatLedToThePlot) {
    constexpr int chariots = 7, workshop = 3;
    InCity play(aGrownPlayer([](standin::Player& player) {
        const standin::Json city = player["PlayerBuild"];
        for (const auto& [id, building] : city.items())
            if (building["origin_build_id"] == chariots || building["origin_build_id"] == workshop)
                player["PlayerBuild"].erase(id);
    }));
    // Both kinds are missing, so the plot could begin with either. Only if the search for the
    // workshop is remembered until the click does its description come first.
    const data::Build& wanted = *data::buildAt(workshop, 1);
    advisor::findBuild(workshop);
    play.wait(1);
    homeMapLayer::onClickPlace(homeMapLayer::getClearingWithBuildID(wanted.id));
    EXPECT_TRUE(play.wait(0.5).sees(g_tr(wanted.description)));
}

TEST(Construction, SaysWhenNothingCanBeBuiltAndClosesAfterAFailure) {
    Play play(aGrownPlayer(makeRich));
    buildSelect::setWantConfigID(5001);  // no choice is open
    choose(play, innerPlace);
    play.tap("btn_build").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("notHaveBuild")));
    play.tapAt({640, 600}).wait(0.1);
    EXPECT_FALSE(play.shows("btn_build"));

    choose(play, emptyField);
    // Closing the second window returns to the choice. A construction that the server refuses
    // closes the choice as well and must leave the plot empty.
    play.tap("btn_build").wait(0.2).tap("btn_close").wait(0.2);
    EXPECT_TRUE(play.shows("btn_build"));  // the window stays open
    play.server.misbehave({.path = "build/construct", .kind = standin::World::Mischief::code, .number = 10025});
    play.tap("btn_build").wait(0.2).tap("btn_start").wait(0.5);
    EXPECT_FALSE(play.shows("btn_build"));
    EXPECT_FALSE(g_PlayerBuildMode->FindBuild_Place(emptyField));
}

TEST(BuildingInformation, CancelsAnUpgrade) {
    Play play(aGrownPlayer());
    constexpr int wall = 1016;
    const auto record = g_PlayerBuildMode->FindBuild_Place(wall);
    ASSERT_EQ(record->status, m_BuildStatus::levelUpIng);
    openWindow<BuildingInformationLayer>(record->build_id, record);
    play.wait(0.1).tap("btn_cancel").wait(0.5).tap("btn_ok2").wait(0.5);
    // The record is looked up anew, so the check sees the client's data as it is after the
    // server's answer and not the pointer from before.
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_Place(wall)->status, m_BuildStatus::default_);
    EXPECT_FALSE(play.shows("btn_detail"));

    const auto idle = g_PlayerBuildMode->FindBuild_Place(farm);
    openWindow<BuildingInformationLayer>(idle->build_id, idle);
    EXPECT_FALSE(play.shows("btn_cancel"));
}

TEST(BuildingInformation, ListsAllLevelsWithTheirNews) {
    Play play(aGrownPlayer());
    const auto record = g_PlayerBuildMode->FindBuild_Place(tower);
    openWindow<BuildingInformationLayer>(record->build_id, record);
    play.wait(0.1).tap("btn_detail").wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("buildDetailTitleEffect")));
    const std::string first = g_tr(g_data->build.find(12001)->unlock.front().value);
    EXPECT_TRUE(play.sees(first));
    play.tap("btn_close").wait(0.1);

    openWindow<BuildingDetailListLayer>(g_PlayerBuildMode->FindBuild_Place(camp)->build_id);
    EXPECT_TRUE(
        play.sees(g_tr("buildDetailUnlock", {{"build_name", g_tr(g_data->soldier.find(10004)->soldier_name)}})));
}

TEST(BuildingInformation, ListsTheLevelsWithTheBuildingsOwnInView) {
    Play play;
    constexpr int onlyLevel = 48001;
    // Low, middle and high levels are tried, as well as a building with a single one, because the
    // list has to scroll differently for each. The row must lie within the list from its lower to
    // its upper edge.
    for (const int level : {1001, 1002, 1025, 1046, 1047, 1050, onlyLevel}) {
        openWindow<BuildingDetailListLayer>(level);
        play.wait(0.1);
        const stage::Rect own = play.find("present")->worldBox(), list = play.find("list")->worldBox();
        EXPECT_GE(own.y, list.y) << level;
        EXPECT_LE(own.top(), list.top()) << level;
        play.tap("btn_close").wait(0.1);
    }
}

TEST(Garrison, HidesItsButtonForAWhileAfterAChange) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        // The time lies 90 seconds ahead, so the window shows a rest of about 1 minute 30, which
        // begins with "00:01:", and the skip of 91 seconds goes just past it. The host's clock is
        // used because this runs before the game exists.
        for (auto& building : player["PlayerBuild"]) building["last_change_general_time"] = host::clock::seconds() + 90;
    }));
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    BuildingGrarrisonLayer::open(hospital->build_id, hospital);
    play.wait(0.2);
    EXPECT_FALSE(play.shows("btn_ok"));
    EXPECT_NE(play.text("cool_down").find("00:01:"), std::string::npos);
    play.skip(91);
    EXPECT_TRUE(play.shows("btn_ok"));
    EXPECT_FALSE(play.shows("cool_down"));
}

}  // namespace construction_test
