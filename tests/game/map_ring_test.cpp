/*
 * Opens the ring of orders around map elements, free land, marches and city buildings, and checks
 * its buttons, its place on the screen and when it closes. Most tests put elements or marches on
 * the map with onMap::tell, open a ring through the click handlers of g_worldMap and then look at
 * getSmallMenu, which is null while no ring is open. Later news about the same id has to update or
 * close that ring. A ring needs about half a second to open before its buttons take taps, hence
 * the waits.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/city/homeMapLayer.h"
#include "game/world/MapLayer.h"
#include "game/world/mapRingClick.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "tests/play/in_game.h"
#include "tests/play/on_map.h"
#include "tests/play/play.h"
#include "tests/play/ring_steps.h"
#include "tests/play/worlds.h"

namespace map_ring_test {

using Kind = data::m_MapOriginType;

struct AtRing : OnMap {
    // Taps an element of that kind and owner, as if it stood where the player's castle is.
    void tapOn(int kind, const standin::Json& more = {}) {
        // Starts from a copy of the player's own castle, so the position and the fields that
        // aren't set below stay valid. An owner missing from the argument becomes 0.
        BuildServerData build = *g_worldMap->sync()->getMyHomeBuildServerData();
        build.id = 7;
        build.map_element_origin_id = kind;
        build.player_id = more.value("player_id", 0);
        build.guild_id = more.value("guild_id", 0);
        // There is no break, so the last row of that kind gives the element id.
        for (const data::Map_Element& row : g_data->map_element)
            if (row.origin_id == kind) build.map_element_id = row.id;
        build_ = build;
        g_worldMap->onClickBuild_buildServerData(build);
    }
    std::vector<int> orders() const {
        std::vector<int> ids;
        // Counts upwards, so the result is sorted and can be compared with the sorted menu.
        for (int id = 101; id <= 167; ++id)
            if (shows("order_" + std::to_string(id))) ids.push_back(id);
        return ids;
    }

private:
    BuildServerData build_;
};

TEST(MapRing, HasTheButtonsThatFitTheOwner) {
    AtRing play;
    const auto me = g_PlayerMode->GetData()->id;
    const struct {
        int kind;
        standin::Json owner;
        int key;
    } cases[] = {
        {Kind::player_home, {{"player_id", me}}, 1}, {Kind::player_home, {{"player_id", 5}}, 3},
        {Kind::world_iron, {{"player_id", 0}}, 1},   {Kind::stronghold, {{"player_id", 0}}, 1},
        {Kind::stronghold, {{"player_id", me}}, 3},  {Kind::guild_tower, {{"guild_id", 99}}, 3},
    };
    // The key doesn't simply mean "mine": the player's own castle and an unowned stronghold have
    // key 1, but the player's own stronghold has key 3.
    for (const auto& c : cases) {
        play.tapOn(c.kind, c.owner);
        data::Ints wanted = data::elementMenu(c.kind, c.key);
        std::ranges::sort(wanted);
        EXPECT_EQ(play.orders(), wanted) << c.kind << " " << c.owner;
        g_worldMap->closeSmallMenu();
    }
}

TEST(MapRing, IgnoresTapsWhileItOpensAndClosesWithItsElement) {
    AtRing play;
    const BuildServerData home = *g_worldMap->sync()->getMyHomeBuildServerData();
    g_worldMap->onClickBuild_buildServerData(home);
    // This tap comes before the ring has finished opening and must neither close it nor give the
    // order.
    play.tap("order_118");
    EXPECT_NE(g_worldMap->getSmallMenu(), nullptr);
    play.wait(0.5).tap("order_118").wait(3);  // the button that enters the city
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::home);
}

TEST(MapRing, ClosesByTheBackKey) {
    OnMap play;
    g_worldMap->onClickBigTileIndex(onMap::home);
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    stage::director().backKey();
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);
    // The ring uses up the key, so the question about leaving the game must not come up as well.
    EXPECT_FALSE(play.wait(0.1).sees(g_tr("exitGameAgain")));
}

TEST(MapRing, MovesTheViewUntilAllOfItIsFree) {
    OnMap play;
    const Tile field{onMap::home.x + 6, onMap::home.y - 1};
    onMap::tell(play, {.elements = {onMap::element(7, 1101, field)}});
    ringSteps::tapAtEachEdge(play, *g_worldMap, field);
    // The view doesn't move if the whole ring is free.
    g_worldMap->closeSmallMenu();
    g_worldMap->changeBigTileIndex_Manual(field, false);
    g_worldMap->onClickBigTileIndex(field);
    play.wait(1);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), field);
}

TEST(MapRing, OfFreeLandClosesWhenSomebodySettlesThere) {
    OnMap play;
    Tile field{onMap::home.x + 3, onMap::home.y};
    // The tile clicked is field.x + 1, and the increment then makes field that tile. If the click
    // on home.x + 4 opens a ring, the loop ends with field.x = home.x + 4, where the element is
    // put later. The last tile tried is home.x + 20.
    for (; !g_worldMap->getSmallMenu() && field.x < onMap::home.x + 20; ++field.x)  // skips tiles with scenery
        g_worldMap->onClickBigTileIndex({field.x + 1, field.y});
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    play.wait(0.5);
    EXPECT_NE(g_worldMap->getSmallMenu(), nullptr);
    onMap::tell(play, {.elements = {onMap::element(7, 1101, field)}});
    play.wait(0.5);
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);
}

TEST(MapRing, ClosesWhenItsCastleMovesAway) {
    using namespace onMap;
    OnMap play;
    const Tile before{home.x + 3, home.y}, after{home.x, home.y + 3};
    const auto stands = [&play](Tile at, int version) {
        // Both messages are about element 7; the second has the higher row version and another
        // tile.
        const standin::Json castle = element(7, 1501, at, {{"player_id", 9}, {"rowversion", version}});
        tell(play, {.elements = {castle}, .players = {{{"id", 9}, {"nick", "乐毅"}}}});
    };
    stands(before, 1);
    g_worldMap->onClickBigTileIndex(before);
    play.wait(0.5);
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    stands(after, 2);
    // There is no wait before this check: the ring has to close while the news is taken in.
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);
}

TEST(MapRing, OfAMarchLeadsToItsTargetAndFreesTheMap) {
    using namespace onMap;
    OnMap play;
    const Tile goal{home.x + 30, home.y + 4};
    tell(play, {.marches = {march(5, QueueTypes::TYPE_COLLECT_GOTO, home, goal)}});
    const auto open = [&] {
        g_worldMap->onClickTeam_queueServerData(g_worldMap->getCurrentQueueDatas().Queue.at(5));
        play.wait(0.5);
        ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    };
    open();
    play.tapAt({900, 420}).wait(0.1);  // a tap beside the ring opens no other ring
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);

    open();
    // The point is measured inside the ring's bar, so it holds wherever the ring stands on the
    // screen.
    play.tapAt(g_worldMap->getSmallMenu()->get("bar").toWorld({150, 22})).wait(1.5);
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), goal);
}

TEST(MapRing, OpensWhereArmiesHaveArrived) {
    using namespace onMap;
    OnMap play;
    const Tile goal{home.x + 4, home.y};
    const long long justNow = g_clock->getCurServerTime();
    // The march ends at the present server time on the same tile as the element, so a tap there
    // must still open a ring.
    tell(play, {.elements = {element(7, 1101, goal)},
                .marches = {march(5, QueueTypes::TYPE_COLLECT_GOTO, home, goal, {{"end_time", justNow}})}});
    g_worldMap->changeBigTileIndex_Manual(goal, false);
    play.wait(0.5).tapAt(pointOf(goal)).wait(0.5);
    EXPECT_NE(g_worldMap->getSmallMenu(), nullptr);
}

// Returns the march's target.
Tile openRingOfMarch(OnMap& play, int type) {
    // The target is 30 tiles away from home. Queue.at(5) below relies on the march having been
    // told first.
    const Tile goal{onMap::home.x + 30, onMap::home.y + 4};
    onMap::tell(play, {.marches = {onMap::march(5, type, onMap::home, goal)}});
    g_worldMap->onClickTeam_queueServerData(g_worldMap->getCurrentQueueDatas().Queue.at(5));
    return goal;
}

TEST(MapRing, OfAMarchShowsTheTimeAfterASpeedUp) {
    using namespace onMap;
    OnMap play;
    const Tile goal = openRingOfMarch(play, QueueTypes::TYPE_COLLECT_GOTO);
    const long long soon = g_clock->getCurServerTime() + 30;
    const standin::Json faster = {{"end_time", soon}, {"rowversion", 2}};
    tell(play, {.marches = {march(5, QueueTypes::TYPE_COLLECT_GOTO, home, goal, faster)}});
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    // Comparing as text works because each part has two digits: "00:00:29" sorts before
    // "00:00:30".
    EXPECT_LE(g_worldMap->getSmallMenu()->get<Label>("time").text(), "00:00:30");
}

TEST(MapRing, OfAMarchClosesWhenItTurnsBack) {
    using namespace onMap;
    OnMap play;
    const Tile goal = openRingOfMarch(play, QueueTypes::TYPE_NPCBATTLE_GOTO);
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    // The march keeps its id 5, but its type changes and its ends are swapped.
    tell(play, {.marches = {march(5, QueueTypes::TYPE_NPCBATTLE_RETURN, goal, home, {{"rowversion", 2}})}});
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);
}

TEST(CityRing, IsFreeWhereverItsBuildingStands) {
    InCity play;
    int rings = 0;
    for (const auto& [id, building] : *g_PlayerBuildMode->GetData()) {
        homeMapLayer::moveToCenterAndOpenInterfaceForGuide(building.position);
        play.wait(1.2);
        EXPECT_EQ(ringSteps::covered(play, "menu_"), "") << building.position;
        // A building may open no ring, so those that do are counted. Without the check after the
        // loop, the test would pass even if no ring ever opened.
        rings += homeMapLayer::getSmallBuildMenu() != nullptr;
        homeMapLayer::closeSmallBuildMenu();
    }
    EXPECT_GT(rings, 10);
}

}  // namespace map_ring_test
