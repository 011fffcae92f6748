/*
 * Sends armies out from the world map, partly through the panels and partly by asking the server
 * directly, and checks armies, stamina, shield and marches. Hunting supplies the map, a tapped
 * monster and lookups of the armies at home. A test that uses the panel calls meet() first, which
 * also fills in the monster its march is later compared with. Counts taken before an order are
 * compared with those after it, so they must be read before the taps.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/worldmap.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "host/clock.h"
#include "state/ArmyMode.h"
#include "state/PlayerMode.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace orders_test {

// The change to the player is handed on to the world builder, so it is in place before the map
// opens. With no argument the builder gets an empty function.
struct Hunting : OnMap {
    explicit Hunting(std::function<void(standin::Player&)> change = {}) : OnMap(aGrownPlayer(std::move(change))) {}
    // A monster near the castle, tapped.
    void meet() {
        for (const auto& [id, build] : g_worldMap->sync()->getCurrentAreaDatas().Map)
            if (build.map_element_origin_id == data::m_MapOriginType::monster_small) {
                // A copy, so the target's coordinates stay available after the map's data is
                // requested again.
                monster = build;
                break;
            }
        g_worldMap->onClickBuild_buildServerData(monster);
        wait(0.3);
    }
    static int armiesAtHome() {
        // Status 0 is what counts as being at home here.
        return static_cast<int>(
            std::ranges::count_if(*g_ArmyMode->GetData(), [](auto& entry) { return entry.second.status == 0; }));
    }
    static long long anArmyAtHome() {
        // Gives the key of the first army with status 0. At least one must be at home, since the
        // found entry is dereferenced.
        return std::ranges::find(*g_ArmyMode->GetData(), 0, [](auto& entry) { return entry.second.status; })->first;
    }
    BuildServerData monster;
};

TEST(Orders, SendAnArmyToHuntAndBringItHome) {
    Hunting play([](standin::Player& player) { player["Player"]["monster_lv"] = 60; });
    play.meet();
    const int before = play.armiesAtHome();
    const int stamina = g_PlayerMode->getMove().points;
    play.tap("btn_attack").wait(0.5).tap("btn_march").wait(0.5);
    EXPECT_EQ(play.armiesAtHome(), before - 1);
    // A hunt costs 5 points: with 40 before it, move has to read 35.
    EXPECT_EQ(g_PlayerMode->GetData()->move, stamina - 5);
    const auto& marches = g_worldMap->getCurrentQueueDatas().Queue;
    // A march has the target's x but no link to the monster, so type and x together pick out the
    // hunt.
    const auto hunt = std::ranges::find_if(marches, [&](auto& entry) {
        return entry.second.type == QueueTypes::TYPE_NPCBATTLE_GOTO && entry.second.to_x == play.monster.x;
    });
    // Stops here if there is no march, because the next line dereferences the result.
    ASSERT_NE(hunt, marches.end());
    EXPECT_NE(g_worldMap->getTeamInterface(hunt->first), nullptr);
    host::clock::advance(7200);
    g_worldMap->requestMapAllData_Manual();
    g_ArmyMode->RequestData();
    // At least as many as before, not exactly as many: armies that were already out may have
    // returned in the same time.
    EXPECT_GE(play.armiesAtHome(), before);
}

TEST(Orders, CostTheShieldWhenTheyGoAgainstALord) {
    // Attacking a monster keeps the shield and attacking a city loses it. A new world per pass
    // keeps the first attack from affecting the second.
    for (const auto& [method, shielded] : {std::pair("map/gotoAttackNpc", true), {"map/gotoAttackCity", false}}) {
        Hunting play;
        ASSERT_TRUE(g_vhHttp->ask(method, {{"x", 620}, {"y", 600}, {"armyId", Hunting::anArmyAtHome()}}));
        EXPECT_EQ(g_PlayerMode->GetData()->avoid_battle_time > 0, shielded) << method;
    }
}

TEST(Orders, AMonstersPanelGoesWithATapOnAnythingButItsButtons) {
    Hunting play;
    play.meet();
    play.tap("btn_mark").wait(0.3);
    EXPECT_TRUE(play.shows("drops"));
    play.tapAt({5, 5}).wait(0.3);  // beside the bookmark's window
    ASSERT_TRUE(play.shows("drops"));
    // The earlier tap at {5, 5} closed just the bookmark's window. This one lands on the panel
    // itself, on a label that is no button, and closes it.
    play.tapAt(play.find("power")->toWorld({20, 10})).wait(0.3);
    EXPECT_FALSE(play.shows("drops"));
}

TEST(Orders, AreNotForArmiesWithoutSoldiers) {
    Hunting play([](standin::Player& player) {
        player["Player"]["monster_lv"] = 60;
        for (auto& unit : player["PlayerArmyUnit"]) unit["soldier_num"] = 0;
    });
    play.meet();
    play.tap("btn_attack").wait(0.5).tap("btn_march").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("nosoldierstr")));
    // Zero requests show that the client itself refused the march, so the message did not come
    // from a server answer.
    EXPECT_EQ(play.server.count("map/gotoAttackNpc"), 0);
}

}  // namespace orders_test
