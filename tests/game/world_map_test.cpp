#include <algorithm>

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/frame/changeMapScene.h"
#include "game/world/MapLayer.h"
#include "game/world/MarchFigure.h"
#include "host/clock.h"
#include "stage/widgets/map_view.h"
#include "standin/marches.h"
#include "standin/records.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

using stage::Vec2;

namespace {

using standin::Json;

constexpr Tile home{618, 602};  // the grown player's castle

struct OnMap : Play {
    explicit OnMap(std::function<void(standin::Player&)> change = {}) : Play(aGrownPlayer(std::move(change))) {
        g_sceneManager->setScene(sceneMode::game);
        wait(0.2);
        changeMapScene::changeToWorld(true);
        wait(1.2);
    }
    // From now on nothing but this is on the map.
    void say(const Json& map, const Json& marches = Json::object()) {
        server.answers["map/showblocknqueue"] = [=](standin::Call& call) {
            call.data = {{"block", {{"Map", map}}}, {"queue", {{"Queue", marches}}}};
        };
        g_worldMap->requestMapAllData_Manual();
        wait(0.1);
    }
    void drag(Vec2 from, Vec2 to) {
        stage::director().touchBegin(0, from);
        for (int i = 1; i <= 10; ++i) {
            stage::director().touchMove(0, from + (to - from) * (i / 10.0));
            wait(1 / 60.0);
        }
        stage::director().touchEnd(0, to);
    }
    int known(long long element) const {
        return static_cast<int>(g_worldMap->sync()->getCurrentAreaDatas().Map.count(element));
    }
};

Json element(long long id, int row, int x, int y, int version = 1) {
    const data::Map_Element* kind = g_data->map_element.find(row);
    return {{"id", id},
            {"map_element_id", row},
            {"map_element_origin_id", kind ? kind->origin_id : 77},
            {"x", x},
            {"y", y},
            {"status", 1},
            {"rowversion", version}};
}

Json march(long long id, int type, Tile from, Tile to) {
    const long long now = g_clock->getCurServerTime();
    return {{"id", id},     {"type", type}, {"player_id", 9},          {"from_x", from.x},      {"from_y", from.y},
            {"to_x", to.x}, {"to_y", to.y}, {"create_time", now - 10}, {"end_time", now + 100}, {"rowversion", 1}};
}

const stage::Node* highlight() { return g_worldMap->layer(MapLayer::m_TouchMaskNode)->child("menu"); }

TEST(WorldMap, TakesTapsAndNeverADragForOne) {
    OnMap play;
    play.say({{"7", element(7, 1401, home.x + 2, home.y + 1)}});
    const auto pointOf = [](Tile tile) {
        return g_worldMap->position_2_worldPosition(g_worldMap->grid.bigTileIndex_2_positionCenter(tile));
    };
    const Vec2 road = pointOf({home.x - 2, home.y + 1}), other = pointOf({home.x - 3, home.y + 1});
    play.drag(road, road + Vec2{40, 0});
    EXPECT_EQ(highlight(), nullptr);
    play.wait(1);
    play.tapAt(road);
    const stage::Node* first = highlight();
    EXPECT_NE(first, nullptr);
    play.tapAt(other);
    EXPECT_NE(highlight(), nullptr);
    EXPECT_NE(highlight(), first);
    play.tapAt(pointOf({home.x + 2, home.y + 1}));  // a monster has a window of its own
    EXPECT_EQ(highlight(), nullptr);
}

TEST(WorldMap, StaysInsideTheWorldAndZoomsOnlyAwayFromItsEdge) {
    OnMap play;
    const auto tileWidth = [] {
        const Vec2 at = g_worldMap->getPosition_CurrentLookAt();
        return g_worldMap->position_2_worldPosition(at + Vec2{100, 0}).x - g_worldMap->position_2_worldPosition(at).x;
    };
    const auto zooms = [&](Tile tile) {
        g_worldMap->changeBigTileIndex_Manual(tile, false);
        play.wait(0.1);
        const double before = tileWidth();
        stage::MapView::turnWheel({640, 360}, 1);
        const bool changed = std::abs(tileWidth() - before) > 1;
        stage::MapView::turnWheel({640, 360}, -1);
        return changed;
    };
    EXPECT_TRUE(zooms({300, 300}));
    EXPECT_FALSE(zooms({300, 14}));
    EXPECT_FALSE(zooms({1230, 300}));
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), (Tile{1223, 300}));
    EXPECT_TRUE(zooms(home));
}

TEST(WorldMap, GoesOnWithRecordsThatItCantUse) {
    OnMap play;
    const Tile monster{home.x + 2, home.y + 1};
    Json armed = march(4, 4242, home, monster);
    armed["army_type"] = {{"999", 9}, {"x", "y"}};
    const Json marches = {{"1", {{"id", 1}, {"type", 201}, {"rowversion", 1}}},  // without a way
                          {"2", march(2, 201, {-1, -1}, monster)},
                          {"3", march(3, 201, {5000, 7}, monster)},
                          {"4", armed},
                          {"5", "nonsense"}};
    const Json map = {{"1", element(1, 1401, monster.x, monster.y, 5)},
                      {"2", element(2, 99'999, home.x + 3, home.y + 1)},
                      {"3", element(3, 1501, -5, 4000)},
                      {"4", Json::array()}};
    for (int i = 0; i < 2; ++i) {
        play.say(map, marches);
        EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(monster));
        EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex({home.x + 3, home.y + 1}));
        EXPECT_EQ(g_worldMap->getTeamInterface(1), nullptr);
        EXPECT_EQ(g_worldMap->getTeamInterface(2), nullptr);
        EXPECT_NE(g_worldMap->getTeamInterface(4), nullptr);
    }
    // An older record counts, but draws nothing anew; a newer one of another kind leaves nothing of the old behind.
    const auto* before = g_worldMap->getTileData_bigTileIndex(monster)->display;
    play.say({{"1", element(1, 1401, monster.x, monster.y, 2)}});
    EXPECT_EQ(g_worldMap->getTileData_bigTileIndex(monster)->display, before);
    play.say({{"1", element(1, 2101, monster.x, monster.y, 3)}});
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(monster));
    EXPECT_TRUE(g_worldMap->layer(MapLayer::m_BuildTitleNode)->children().empty());
    play.say(Json::object());
    EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex(monster));
}

TEST(WorldMap, CatchesUpWhenTheServerHasBeenSilent) {
    OnMap play;
    const std::size_t known = g_worldMap->sync()->getCurrentAreaDatas().Map.size();
    ASSERT_GT(known, 30u);
    play.server.misbehave(
        {.path = "showBlockNQueue", .times = 100, .kind = standin::World::Mischief::late, .seconds = 60});
    const int asked = play.server.count("map/showBlockNQueue");
    play.wait(60);
    EXPECT_LE(play.server.count("map/showBlockNQueue") - asked, 6);
    EXPECT_EQ(g_worldMap->sync()->getCurrentAreaDatas().Map.size(), known);
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(home));
}

TEST(WorldMap, IsNotEmptiedByAnAnswerAboutPlacesLeftLongAgo) {
    OnMap play;
    play.server.misbehave(
        {.path = "showBlockNQueue", .times = 1, .kind = standin::World::Mischief::late, .seconds = 4});
    g_worldMap->requestMapAllData_Manual(true);
    g_worldMap->changeBigTileIndex_Manual({300, 300}, false);
    play.wait(2);
    const auto around = [] {
        return std::ranges::count_if(g_worldMap->sync()->getCurrentAreaDatas().Map, [](const auto& entry) {
            return std::abs(entry.second.x - 300) < 24 && std::abs(entry.second.y - 300) < 24;
        });
    };
    const auto before = around();
    EXPECT_GT(before, 30);
    play.wait(3);
    EXPECT_NEAR(around(), before, 5);
}

TEST(WorldMap, ShowsAnArmyAllItsWayToTheMonsterAndBack) {
    OnMap play([](standin::Player& player) { standin::marchesOf(player).clear(); });
    const auto& builds = g_worldMap->sync()->getCurrentAreaDatas().Map;
    const auto found = std::ranges::find_if(builds, [](const auto& entry) {
        const BuildServerData& build = entry.second;
        return build.map_element_origin_id == data::m_MapOriginType::monster_small &&
               std::hypot(build.x - home.x, build.y - home.y) < 8;
    });
    ASSERT_NE(found, builds.end());
    const BuildServerData monster = found->second;
    standin::Player& player = play.server.players.begin()->second;
    sendOut(player, 501, QueueTypes::TYPE_NPCBATTLE_GOTO, monster.x, monster.y, monster.id, host::clock::seconds());
    g_worldMap->requestMapAllData_Manual();
    const auto own = [] {
        const auto& all = g_worldMap->getCurrentQueueDatas().Queue;
        return std::ranges::find_if(all, [](const auto& entry) { return entry.second.army_id == 501; })->second;
    };
    const QueueServerData goes = own();
    const MarchFigure* figure = g_worldMap->getTeamInterface(goes.id);
    ASSERT_NE(figure, nullptr);
    const Vec2 target = g_worldMap->grid.bigTileIndex_2_positionCenter({monster.x, monster.y});
    const double whole = (figure->position() - target).length();
    const double way = static_cast<double>(goes.end_time - goes.create_time);
    play.wait(way / 2);
    EXPECT_NEAR((figure->position() - target).length(), whole / 2, whole / 5);
    EXPECT_TRUE(figure->touchEnable());
    bool won = false;
    for (double waited = 0; waited < way / 2 + 8 && !won; waited += 0.25)
        won = play.wait(0.25).sees(g_tr("queue_battle_win"));
    EXPECT_TRUE(won);
    figure = g_worldMap->getTeamInterface(goes.id);  // it may have gone already: the news comes right after the fight
    EXPECT_FALSE(figure && figure->touchEnable());
    play.wait(2);
    EXPECT_EQ(own().type, QueueTypes::TYPE_NPCBATTLE_RETURN);
    EXPECT_EQ(play.known(monster.id), 0);
    play.wait(way + 20);
    EXPECT_EQ(standin::numberIn(*standin::findBy(player["PlayerArmy"], "id", 501), "status"), 0);
}

TEST(WorldMap, ShowsLifeWhereverOneLooks) {
    OnMap play;
    for (const Tile tile : {Tile{300, 300}, Tile{900, 200}, Tile{150, 1100}}) {
        g_worldMap->changeBigTileIndex_Manual(tile, false);
        play.wait(1.5);
        EXPECT_GT(g_worldMap->sync()->getCurrentAreaDatas().Map.size(), 100u);
        EXPECT_GT(g_worldMap->layer(MapLayer::m_QueueMoveNode)->children().size(), 20u);
    }
}

TEST(WorldMap, LeavesNothingBehindOnTheWayAcross) {
    OnMap play;
    play.server.answers["map/showblocknqueue"] = [](standin::Call& call) {
        Json map = Json::object(), marches = Json::object();
        for (const Json& area : call.fields["blockList"]) {
            const int id = area.get<int>(), x = id % 103 * 12, y = id / 103 * 12;
            map[std::to_string(id * 2)] = element(id * 2, 1510, x + 5, y + 5);
            map[std::to_string(id * 2 + 1)] = element(id * 2 + 1, 1410, x + 8, y + 8);
            marches[std::to_string(id)] = march(id, 201, {x + 5, y + 5}, {x + 8, y + 8});
        }
        call.data = {{"block", {{"Map", map}}}, {"queue", {{"Queue", marches}}}};
    };
    const auto nodesAt = [&](Tile tile) {
        g_worldMap->changeBigTileIndex_Manual(tile, false);
        play.wait(4);
        return stage::Node::alive();
    };
    const int before = nodesAt({400, 400});
    for (int x = 100; x < 1100; x += 15) {
        g_worldMap->changeBigTileIndex_Manual({x, 1150 - x}, false);
        play.wait(0.1);
    }
    EXPECT_NEAR(nodesAt({400, 400}), before, 15);  // a toast or a walker more or less
}

}  // namespace
