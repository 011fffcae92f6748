/*
 * Checks how a building is raised, from the click in the small menu to the new level, and the sums
 * behind the upgrade window. A Builder is a client together with a server whose player the test
 * has prepared. The tests tap buttons, then compare the client's state with the requests that
 * reached the server. What a test writes into the server's player after the start stays unknown to
 * the client until g_PlayerBuildMode or g_PlayerMode requests its data again. That client state
 * lives in globals, which one Builder must have given up before the next one starts.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/city.h"
#include "game/barracks/MilitaryCampData.h"
#include "game/buildings/BuildingUIHelper.h"
#include "game/buildings/BuildingUpgradeLayer.h"
#include "game/city/smallMenuClick.h"
#include "host/clock.h"
#include "stage/widgets.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "tests/game/taps.h"
#include "tests/play/worlds.h"

namespace upgrade_test {

// Places on the home map, as in the position field of a PlayerBuild record. They aren't build_ids:
// the hall stays at place 1015 while its build_id goes from 1011 to 1012 with level 12.
constexpr int hall = 1015, wall = 1016, barracks = 1003, farm = 3004, warehouse = 1014;

using Change = std::function<void(standin::Player&)>;

// A rich player whose builders are idle, at home.
struct Builder : Play {
    // The test's own change comes last, so it can take back part of the riches: gold set to 1
    // there isn't overwritten with 90'000'000.
    explicit Builder(const Change& change = {})
        : Play(aGrownPlayer([&](standin::Player& player) {
              for (const char* currency : {"gold", "food", "wood", "stone", "iron", "gift_gem"})
                  player["Player"][currency] = 90'000'000;
              // Without this buff only the free queue is left, so a single building under work
              // keeps the builders busy. hire() puts the buff back.
              player["PlayerBuff"].erase("build_queue");
              for (auto& building : player["PlayerBuild"]) building["status"] = 1;
              if (change) change(player);
          })) {}

    // Joins the player's record with the table rows for its build_id and its place. The record is
    // dereferenced, so the place must be built on.
    static PlaceEntry entryOf(int place) {
        const auto record = g_PlayerBuildMode->FindBuild_Place(place);
        return {record, g_data->build.find(record->build_id), g_data->build_position.find(place)};
    }
    // Takes the way of a player's click, through the menu's handler, instead of creating the
    // window itself. The short wait lets the window come up before a button is looked for.
    Builder& openFor(int place) {
        constexpr int levelUp = 102;
        smallMenuClick::onClick(levelUp, entryOf(place));
        wait(0.1);
        return *this;
    }
    // The button must be on the screen, as the result of find is dereferenced; a node of another
    // type makes the cast throw std::bad_cast. Ask shows() first where the button may be missing.
    bool enabled(const char* button) { return dynamic_cast<stage::Button&>(*find(button)).enabled(); }
    // Reads the client's copy, which can lag behind the server's player that at() gives.
    static int level(int place) { return g_PlayerBuildMode->FindBuild_Place(place)->build_level; }
    // Returns a reference into the server's player, so update() on it changes the stored record
    // itself. An unknown place throws, so that a mistyped number can't pass unnoticed.
    static standin::Json& at(standin::Player& player, int place) {
        for (auto& building : player["PlayerBuild"])
            if (building["position"] == place) return building;
        throw std::out_of_range("no such place");
    }
};

// Makes the free or the hired queue busy for an hour.
void buildIn(int queue, standin::Player& player) {
    // Each queue gets a building of its own, so both can be busy at once without the second call
    // overwriting the record of the first.
    const auto now = static_cast<std::int64_t>(host::clock::wall());
    Builder::at(player, queue == 1 ? barracks : warehouse)
        .update({{"status", 2}, {"queue_index", queue}, {"build_begin_time", now}, {"build_finish_time", now + 3600}});
}
void hire(standin::Player& player) {
    // Thirty days from now, far longer than the hour that buildIn() sets, so the hired queue
    // doesn't run out during a test.
    const auto now = static_cast<std::int64_t>(host::clock::wall());
    player["PlayerBuff"]["build_queue"] = {{"v", 1}, {"tmp", {{{"v", 1}, {"expire_time", now + 30 * 86400}}}}};
}

TEST(Upgrade, CostsResourcesAndTimeAndReachesTheNextLevel) {
    Builder play;
    const int before = play.level(farm);
    const auto food = g_PlayerMode->GetData()->gold;
    play.openFor(farm);
    EXPECT_TRUE(play.sees("Lv." + std::to_string(before + 1)));
    play.tap("btn_start").wait(0.5);
    EXPECT_FALSE(play.shows("btn_start"));
    EXPECT_EQ(play.server.last("build/lvUp")["position"], farm);
    const auto rising = g_PlayerBuildMode->FindBuild_Place(farm);
    EXPECT_EQ(rising->status, m_BuildStatus::levelUpIng);
    EXPECT_LT(g_PlayerMode->GetData()->gold, food);

    // Waits for the rest of the building time and one second more, so that the finish time has
    // surely passed when the records are requested again.
    play.wait(static_cast<double>(rising->build_finish_time - g_clock->getCurServerTime()) + 1);
    g_PlayerBuildMode->RequestData();
    EXPECT_EQ(play.level(farm), before + 1);
}

TEST(Upgrade, MarksUnlockedSoldiersAsNew) {
    for (const char* button : {"btn_start", "btn_fast"}) {
        Builder play([](standin::Player& player) {
            Builder::at(player, barracks).update({{"build_id", "4002"}, {"build_level", 2}});
        });
        // Called without a soldier's id before each tap, so that 10002 left behind by the first
        // button can't make the check of the second one succeed.
        MilitaryCampData::setNewLockSoldierID(m_SoldierOriginType::infantry);
        play.openFor(barracks).tap(button).wait(0.5);
        // Only some ways ask for a confirmation, so the loop answers one if it is there and goes
        // on otherwise.
        if (play.shows("btn_ok")) play.tap("btn_ok").wait(0.5);
        EXPECT_EQ(MilitaryCampData::getNewLockSoldierID(m_SoldierOriginType::infantry), 10002) << button;
    }
}

TEST(Upgrade, IsFinishedAtOnceForGems) {
    Builder play;
    const int before = play.level(farm);
    const auto gems = g_PlayerMode->getDiamonds();
    // The price belongs to the level that is to be reached, hence the row of before + 1 and not
    // that of the present level.
    const int price = data::instantGems(*data::buildAt(m_BuildOriginType::food, before + 1));
    play.openFor(farm).tap("btn_fast").wait(0.5).tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.level(farm), before + 1);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - price);
}

TEST(Upgrade, TakesNoGemsForTheLastMinutes) {
    Builder play([](standin::Player& player) { buildIn(1, player); });
    const auto gems = g_PlayerMode->getDiamonds();
    const int before = play.level(barracks);
    // The offer is opened while a full hour is left, and 3600 - 200 = 3400 seconds are skipped
    // with it open. The tap comes with 200 seconds to go and must cost nothing, so the price has
    // to follow the time left at the tap, not at the opening.
    homeBuilding::offerToFinish(*g_PlayerBuildMode->FindBuild_Place(barracks));
    play.wait(0.5);
    ASSERT_TRUE(play.shows("btn_ok"));
    play.skip(3600 - 200).tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.level(barracks), before + 1);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems);
}

TEST(Upgrade, WaitsForRequiredBuildingsAndLeadsThere) {
    Builder play([](standin::Player& player) {
        Builder::at(player, hall).update({{"build_id", "1011"}, {"build_level", 11}});  // the farm has level 11, too
    });
    int asked = 0, closed = 0;
    const auto record = g_PlayerBuildMode->FindBuild_Place(farm);
    // Created directly instead of through the menu, so that the test can hand in its own callbacks
    // and see which of them is called.
    g_sceneManager->addNodeForUI(BuildingUpgradeLayer::create(
        record->build_id, {.onMoveCancle = [&](int id) { asked = id; }, .onCancle = [&] { ++closed; }}, true, record));
    play.wait(0.1);
    EXPECT_FALSE(play.enabled("btn_start"));
    EXPECT_FALSE(play.enabled("btn_fast"));
    EXPECT_TRUE(play.find("btn_get")->child("signpost"));
    // Taps on disabled buttons must not reach the server, whatever the buttons look like.
    play.tap("btn_start").tap("btn_fast").wait(0.5);
    EXPECT_EQ(play.server.count("build/lvUp"), 0);
    play.tap("btn_get").wait(0.1);
    // The callback gets the build_id of the building that is missing: 1012, the hall at level 12,
    // without which the farm can't go from level 11 to 12. Being led there closes the window but
    // doesn't count as a cancellation, so closed stays 0.
    EXPECT_EQ(asked, 1012);
    EXPECT_EQ(closed, 0);
    EXPECT_FALSE(play.shows("btn_start"));
}

TEST(Upgrade, CanBeginWhenTheMissingResourcesHaveCome) {
    Builder play([](standin::Player& player) {
        Builder::at(player, hall).update({{"build_id", "1011"}, {"build_level", 11}});
        player["Player"]["gold"] = 1;
    });
    play.openFor(farm);
    // Two things are missing at first, the hall's level and the gold. They are supplied one after
    // the other with the window open: the button must stay disabled after the first and become
    // enabled after the second, without the window being opened anew.
    Builder::at(play.player(), hall).update({{"build_id", "1012"}, {"build_level", 12}});
    g_PlayerBuildMode->RequestData();
    play.wait(0.1);
    EXPECT_FALSE(play.enabled("btn_start"));
    play.player()["Player"]["gold"] = 90'000'000;
    g_PlayerMode->RequestData();
    play.wait(0.1);
    EXPECT_TRUE(play.enabled("btn_start"));
}

TEST(Upgrade, IsPossibleOnlyForGemsWithoutTheResources) {
    Builder play([](standin::Player& player) { player["Player"]["gold"] = 1; });
    play.openFor(farm);
    EXPECT_FALSE(play.enabled("btn_start"));
    EXPECT_TRUE(play.enabled("btn_fast"));
    ASSERT_TRUE(play.shows("unmet"));
    // A handle that expires with its node. Fresh player data with the same values must leave the
    // row in place, so the handle has to outlive the request.
    const host::Life row = play.find("unmet")->life();
    g_PlayerMode->RequestData();
    play.wait(0.1);
    EXPECT_FALSE(row.expired()) << "the row was made anew without a reason";
}

TEST(Upgrade, PromisesOnlySoldiersThatTheCampCantTrainYet) {
    Builder play([](standin::Player& player) {
        // At level 1 the camp already trains 10001, so the window for the next level may name only
        // 10002.
        Builder::at(player, barracks).update({{"build_id", 4001}, {"build_level", 1}});
    });
    play.openFor(barracks);
    const auto name = [](int soldier) { return g_tr(g_data->soldier.find(soldier)->soldier_name); };
    EXPECT_FALSE(play.sees(name(10001)));
    EXPECT_TRUE(play.sees(name(10002)));
}

TEST(Upgrade, HiresBuildersWhenAllAreBusy) {
    Builder play([](standin::Player& player) { buildIn(1, player); });
    play.openFor(farm);
    EXPECT_TRUE(play.sees("01:00:00"));  // the rest of the work that keeps them busy
    play.tap("btn_start").wait(0.5);
    EXPECT_EQ(play.server.count("build/lvUp"), 0);
    // Two quick taps must still buy only once, which the count of 1 below proves.
    tapTwice(play, "btn_ok");
    EXPECT_EQ(play.wait(0.5).server.count("player/buyExtraBuildQueue"), 1);
    EXPECT_EQ(play.server.last("player/buyExtraBuildQueue")["itemNum"], 1);
    // The window is still open after the purchase, so the same button now starts the work. Queue 1
    // holds the barracks, which leaves queue 2 for the farm.
    play.tap("btn_start").wait(0.5);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_Place(farm)->queue_index, 2);
}

TEST(Upgrade, FollowsTheWorkThatKeepsTheBuildersBusy) {
    Builder play([](standin::Player& player) { buildIn(1, player); });
    play.openFor(farm);
    // Changes the work on the server and lets the client fetch it. The wait is longer than a
    // second, so that a countdown has moved on before it is read.
    const auto change = [&play](const standin::Json& news) {
        Builder::at(play.player(), barracks).update(news);
        g_PlayerBuildMode->RequestData();
        play.wait(1.1);
    };
    change({{"status", 2}, {"build_finish_time", static_cast<std::int64_t>(host::clock::wall()) + 600}});
    // Of 600 seconds more than one has passed by now, so the clock shows nine minutes and some
    // seconds; the seconds are left open because they depend on the timing.
    EXPECT_TRUE(play.sees("00:09:"));
    change({{"status", 1}, {"build_finish_time", 0}});
    play.tap("btn_get").wait(0.5);
    EXPECT_FALSE(play.shows("btn_get") || play.shows("btn_ok")) << "the builders are idle";
}

TEST(Upgrade, WaitsWhileTheHiredBuildersAreBusyToo) {
    Builder play([](standin::Player& player) {
        buildIn(1, player);
        buildIn(2, player);
        hire(player);
    });
    // With the second queue hired and busy too, there is nothing to sell: the player gets a
    // message, and the window stays open for another try.
    play.openFor(farm).tap("btn_start").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("queueMax")));
    EXPECT_TRUE(play.shows("btn_start"));
    // When that work is finished for gems, the builders are idle.
    play.tap("btn_get").wait(0.5);
    tapTwice(play, "btn_ok");
    EXPECT_EQ(play.wait(0.5).server.count("build/accelerate"), 1);
    play.tap("btn_start").wait(0.5);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_Place(farm)->status, m_BuildStatus::levelUpIng);
}

TEST(Upgrade, WarnsANewcomerBeforeTheProtectionEnds) {
    const auto newcomer = [](int level) {
        return [level](standin::Player& player) {
            player["Player"]["fresh_avoid_battle_time"] = 2'000'000'000;
            Builder::at(player, hall).update({{"build_id", 1000 + level}, {"build_level", level}});
        };
    };
    {
        // Level 8 to 9 begins without a question, while 9 to 10 below asks first. The block ends
        // this client before the next one takes over the globals.
        Builder play(newcomer(8));
        play.openFor(hall).tap("btn_start").wait(0.5);
        EXPECT_EQ(play.server.count("build/lvUp"), 1);
    }
    Builder play(newcomer(9));
    play.openFor(hall).tap("btn_start").wait(0.5).tap("btn_cancel").wait(0.5);
    EXPECT_EQ(play.server.count("build/lvUp"), 0);
    // Two questions come one after the other here: btn_ok2 answers the first, btn_ok the second.
    // Only then is level 10 reached and the protection gone.
    play.tap("btn_fast").wait(0.5).tap("btn_ok2").wait(0.5).tap("btn_ok").wait(0.5);
    EXPECT_EQ(play.level(hall), 10);
    EXPECT_FALSE(g_PlayerMode->hasNewPlayerAvoid());
}

TEST(Upgrade, IsNotOfferedForAnUnknownLevelOrBeyondTheTop) {
    Builder play([](standin::Player& player) {
        Builder::at(player, farm).update({{"build_id", 26999}, {"build_level", 999}});
        Builder::at(player, hall).update({{"build_id", 1050}, {"build_level", 50}});
    });
    for (const int place : {farm, hall}) {
        const auto record = g_PlayerBuildMode->FindBuild_Place(place);
        // Opened from the record alone, without the table row that entryOf() looks up, as the
        // farm's level 999 is unknown. The taps must neither close the window nor stop btn_close
        // from working.
        auto* window =
            openWindow<BuildingUpgradeLayer>(record->build_id, BuildingUpgradeLayer::Callbacks{}, true, record);
        play.wait(0.1).tap("btn_start").tap("btn_fast").wait(0.1);
        EXPECT_TRUE(window->running());
        play.tap("btn_close").wait(0.1);
        EXPECT_FALSE(play.shows("btn_start"));
    }
}

TEST(BuildingRules, CountDiscountsAndTheTimeOfHiredBuilders) {
    Builder play([](standin::Player& player) {
        player["PlayerBuff"] = {{"build_cost_reduce", {{"v", 2000}}}, {"build_speed", {{"v", 2500}}}};
    });
    // Buffs count in ten-thousandths. A reduction of 2000 takes off a fifth: 999 * 0.8 = 799.2.
    // Speed divides the time instead of being subtracted from it: 297 / 1.25 = 237.6, not 297 *
    // 0.75.
    EXPECT_DOUBLE_EQ(BuildingUIHelper::resourceNeeded({1, 999}), 799.2);
    EXPECT_DOUBLE_EQ(BuildingUIHelper::calculateCostTime(297), 237.6);
    EXPECT_FALSE(BuildingUIHelper::checkChargeQueue(*data::buildAt(1, 5)).longEnough);
}

TEST(BuildingRules, AddUpTheOutputs) {
    Builder play([](standin::Player& player) {
        player["PlayerBuff"] = {{"food_income", {{"v", 1000}}}};
        // Generals are removed from the player and from the buildings, so that the food buff
        // alone, 1000 or a tenth, separates total from base.
        player["PlayerGeneral"] = standin::Json::array();
        for (auto& building : player["PlayerBuild"]) building["general_id_1"] = 0;
        // PlayerBuild is keyed by the record's id as text, not by the place, so the id has to be
        // looked up first.
        player["PlayerBuild"].erase(Builder::at(player, warehouse)["id"].dump());
    });
    const auto food = BuildingUIHelper::getResourceBuildOutPut(m_BuildOriginType::food);
    EXPECT_GT(food.base, 0);
    EXPECT_DOUBLE_EQ(food.total, food.base * 1.1);
    EXPECT_GT(BuildingUIHelper::getJiaoChangInfo().value[14], 0);
    EXPECT_EQ(BuildingUIHelper::getWarehouseInfo().value[19], 0);  // without a warehouse
}

}  // namespace upgrade_test
