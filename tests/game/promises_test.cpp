// Checks that the game keeps what its windows promise: the bonuses of research, talents and VIP, the ends of marches,
// and the price of a new name.
#include "core/clock.h"
#include "core/localization.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/mapwindows.h"
#include "game/city/homeMapLayer.h"
#include "game/lord/lordDialogs.h"
#include "standin/alliances.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "tests/play/contest_steps.h"
#include "tests/play/in_game.h"
#include "tests/play/map_steps.h"
#include "tests/play/war_steps.h"

namespace promises_test {

using standin::buff;

TEST(Promises, ResearchAndTalentsRaiseTheirBuffsAndAResetTakesItBack) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        player["PlayerScience"] = player["PlayerTalent"] = standin::Json::array();
        player["Player"]["gift_gem"] = 100'000;
        (*standin::findBy(player["PlayerBuild"], "origin_build_id", 10))["status"] = 1;
    }));
    // Bonuses are measured against their value before, since a grown player may bring some of his
    // own.
    const int armies = buff(play.player(), "corps_in_control").value;
    ASSERT_TRUE(g_vhHttp->ask("Science/begin", {{"scienceTypeId", 1}, {"type", 2}}));
    EXPECT_EQ(buff(play.player(), "corps_in_control").value, armies + 1);

    const int troops = buff(play.player(), "troop_max_plus_percent").value;
    for (int level = 1; level <= 2; ++level) ASSERT_TRUE(g_vhHttp->ask("Player/talentAdd", {{"talentTypeId", 1}}));
    // Two levels bring 200. The reset must lead back to `troops`, not to 0.
    EXPECT_EQ(buff(play.player(), "troop_max_plus_percent").value, troops + 200);
    ASSERT_TRUE(g_vhHttp->ask("Player/talentReset"));
    EXPECT_EQ(buff(play.player(), "troop_max_plus_percent").value, troops);
}

TEST(Promises, VipGivesItsPrivilegesWhileItLastsAndANewDayRenewsTasksAndMarket) {
    static constexpr int dayOfVip = 23001;
    InCity play(aGrownPlayer([](standin::Player& player) {
        // Emptied so that the 900 seconds (15 * 60) expected below aren't mixed with a buff the
        // player had before.
        player["PlayerBuff"] = standin::Json::object();
        player["PlayerItem"]["23001"] = {{"id", dayOfVip}, {"item_id", dayOfVip}, {"num", 1}};
        player["PlayerMarket"]["counter"] = 3;
    }));
    ASSERT_TRUE(g_vhHttp->ask("Item/use", {{"itemId", dayOfVip}, {"itemNum", 1}}));
    EXPECT_EQ(buff(play.player(), "instant_building").value, 15 * 60);

    // 25 hours are more than a day, so the date is a new one at whatever hour the test runs.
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

TEST(Promises, ACastleMovesToFreeLandButNotOntoAnotherCastle) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["Player"]["gift_gem"] = 100'000; }));
    constexpr int chosenPlace = 1, anyPlace = 2;
    const auto castle = [&play] {
        const standin::Json& lord = play.player()["Player"];
        return Tile{lord["x"], lord["y"]};
    };
    const auto moveTo = [](int x, int y) {
        return g_vhHttp->ask("map/changeCastleLocation", {{"type", chosenPlace}, {"x", x}, {"y", y}});
    };
    const Tile first = castle();
    // With this type the 0, 0 isn't the goal: the server picks the place, and the next lines just
    // require that it is another one.
    ASSERT_TRUE(g_vhHttp->ask("map/changeCastleLocation", {{"type", anyPlace}, {"x", 0}, {"y", 0}}));
    const Tile second = castle();
    ASSERT_NE(second, first);

    // The area's number is made of two coordinates, 20 * areas + 20; its first landmark already
    // holds the place.
    const standin::Landmark& taken = standin::landmarksOf(20 * standin::areas + 20).front();
    EXPECT_TRUE(moveTo(taken.x, taken.y).refused);
    EXPECT_EQ(castle(), second);
    EXPECT_TRUE(moveTo(first.x, first.y));
    EXPECT_EQ(castle(), first);
}

// Gives an order from the ring of a tile, with the army that the window offers. The player agrees to lose the shield.
const standin::Json& sendByRing(Play& play, Tile tile, int order) {
    // The ring belongs to an element on the client's map, so the map is first moved to the tile
    // and fetched.
    g_worldMap->changeBigTileIndex_Manual(tile, false);
    g_worldMap->requestMapAllData_Manual();
    play.wait(0.5);
    mapSteps::order(play, mapSteps::element([&](auto& build) { return build.x == tile.x && build.y == tile.y; }),
                    order);
    play.tap("btn_ok2").wait(0.6).tap("btn_march").wait(0.5);
    // The newest march is last. The reference points into the player's own marches, so a caller
    // that needs it after the list has changed takes a copy.
    return standin::marchesOf(play.player()).back();
}

// Goes to the end of the march, then past the fight and one second more: at 900, with an end at
// 1000, that is 100 + fightLasts + 1.
void skipToEnd(Play& play, const standin::Json& march) {
    play.skip(march["end_time"].get<double>() - static_cast<double>(g_clock->getCurServerTime()) + standin::fightLasts +
              1);
}

TEST(Promises, AnArmyGoesToTheAllyItWasSentToAndStays) {
    OnMap play;
    const standin::Json ally = standin::alliesOf(play.player()).front()["Player"];
    const standin::Json& march = sendByRing(play, {ally["x"], ally["y"]}, 119);
    skipToEnd(play, march);
    // Read after the arrival: the march is still there, with the ally's castle as its goal.
    EXPECT_EQ(march["type"], 402);
    EXPECT_EQ(march["to_x"], ally["x"]);
    EXPECT_EQ(march["to_y"], ally["y"]);
}

TEST(Promises, ATownIsTakenFromItsRingAndTheShieldIsGone) {
    OnMap play;
    warSteps::awaitWar(play);
    play.skip(125);
    g_kingInfo->RequestData();
    skipToEnd(play, sendByRing(play, {warSteps::town().x, warSteps::town().y}, 147));
    EXPECT_TRUE(standin::holdsTown(play.player(), warSteps::town().id));
    EXPECT_FALSE(g_PlayerMode->hasAvoid());
}

TEST(Promises, AnotherAlliancesFortressCanBeAttackedAndLeadsToItsOwner) {
    OnMap play;
    const standin::Landmark* fort = nullptr;
    // Goes through the areas from this one on until one has a fort. There is no upper end, so the
    // land must have one further on; if an area has several, the last is taken.
    for (int area = 50 * standin::areas + 51; !fort; ++area)
        for (const standin::Landmark& mark : standin::landmarksOf(area))
            if (mark.kind == data::m_MapOriginType::guild_fort) fort = &mark;
    // A copy, because the id is needed after the army's march is over.
    const standin::Json march = sendByRing(play, {fort->x, fort->y}, 114);
    skipToEnd(play, march);
    // Results are ordered, so `won` or anything above it will do.
    EXPECT_GE(standin::resultOf(play.server, play.player(), march["id"], g_clock->getCurServerTime()), standin::won);

    mapSteps::order(play, mapSteps::element([&](auto& build) { return build.id == fort->id; }), 110);
    play.tap("btn_alliance").wait(0.3);
    // The alliances on the map are numbered from firstOnMap, so the difference is the index of the
    // name.
    EXPECT_EQ(play.text("name"), standin::alliancesOnMap[allianceOf(*fort) - standin::firstOnMap] + std::string("盟"));
}

TEST(Promises, AWaveOfRebelsIsSeenOnItsWayAndGoneOnceItHasArrived) {
    OnMap play;
    beginMissions();
    g_vhHttp->ask("Map/getHjNpc");
    g_worldMap->requestMapAllData_Manual();
    play.wait(1);
    const auto& marches = g_worldMap->getCurrentQueueDatas().Queue;
    const auto rebels =
        std::ranges::find(marches, QueueTypes::TYPE_HJNPCATTACK_GOTO, [](auto& one) { return one.second.type; });
    ASSERT_NE(rebels, marches.end());
    // The key is kept, since the iterator is of no use once the wave has been removed.
    const auto wave = rebels->first;
    EXPECT_NE(g_worldMap->getTeamInterface(wave), nullptr);
    // 58 skipped and 4 waited seconds take the wave past its arrival and let the map remove it.
    play.skip(58).wait(4);
    EXPECT_EQ(g_worldMap->getTeamInterface(wave), nullptr);
}

TEST(Promises, AStationedGeneralAddsWhatTheWindowSaid) {
    constexpr int farm = 3002;
    InCity play;
    // Makes the farm's last harvest an hour old, gathers, and gives the food that was added: the
    // yield of one hour, with its bonuses.
    const auto hourly = [&] {
        (*standin::findBy(play.player()["PlayerBuild"], "position", farm))["resource_start_time"] =
            g_clock->getCurServerTime() - 3600;
        const long long before = play.player()["Player"]["food"];
        g_vhHttp->ask("build/gainResource", {{"position", {farm}}});
        return static_cast<double>(play.player()["Player"]["food"].get<long long>() - before);
    };
    homeMapLayer::moveToCenterForGuide(farm);
    play.wait(1);
    homeMapLayer::openSmallBuildMenu(farm);
    play.wait(0.6).tap("menu_103").wait(0.5);
    play.tapAt({800, 300}).wait(0.2);
    std::string more = play.text("more");
    // stod() stops at a comma: `1,234` would be read as 1, and without the comma it is 1234.
    std::erase(more, ',');
    const double promised = std::stod(more);
    play.tap("btn_ok").wait(0.5);
    const auto building = g_PlayerBuildMode->FindBuild_Place(farm);
    ASSERT_NE(building->general_id_1, 0);
    // resource_in is the farm's yield without the general; what is over must be the promise, give
    // or take a five-hundredth: for 1,000, at most 2.
    EXPECT_NEAR(hourly() - building->resource_in, promised, promised / 500);

    play.tap("btn_remove").wait(0.3).tap("btn_ok2").wait(0.5);  // the general is called away, after a question
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_Place(farm)->general_id_1, 0);
    // More than a tenth of the promised bonus must be gone again.
    EXPECT_LT(hourly() - building->resource_in, promised * 0.9);
}

TEST(Promises, APlayerWithoutAVictoryOverMonstersCantSearchForABoss) {
    OnMap play(aGrownPlayer([](standin::Player& player) { player["Player"]["monster_lv"] = 0; }));
    searchMasterView::open();
    play.wait(0.3).tap("tab_boss").tap("btn_search_boss").wait(0.3);
    EXPECT_EQ(play.text("highest"), "/0");
    EXPECT_EQ(play.server.count("map/finditem"), 0);
}

TEST(Promises, AfterALostAnswerToAFreeRenamingThePlayerIsAskedBeforeAPaidOne) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["PlayerInfo"]["first_nick"] = 0; }));
    MasterCNameView::createLayer([] {});
    const auto save = [&](const char* name) { play.type("nick", name).tap("btn_save").wait(1); };
    // The server carries the renaming out, but its answer is lost, so the client doesn't know that
    // the free one is used up.
    play.server.misbehave({.path = "alterPlayer", .kind = standin::World::Mischief::cut});
    play.wait(0.3);
    save("甲");
    if (play.shows("btn_ok")) play.tap("btn_ok").wait(0.5);
    save("乙");
    // Still one: the second name waits for the player's consent and hasn't been sent.
    EXPECT_EQ(play.server.count("player/alterplayer"), 1);
    EXPECT_TRUE(play.sees(g_tr("SureRename")));
}

}  // namespace promises_test
