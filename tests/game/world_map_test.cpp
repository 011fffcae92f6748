#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "doors/frame.h"
#include "game/battle/BattleMap.h"
#include "game/world/MarchFigure.h"
#include "game/world/mapElementDisplay.h"
#include "game/world/mapWidgets.h"
#include "host/clock.h"
#include "kit/HelpInfoBox.h"
#include "standin/marches.h"
#include "standin/records.h"
#include "state/ArmyMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "tests/play/on_map.h"

using stage::Vec2;

namespace onMap::world_map_test {

// Takes ten steps of a sixtieth of a second and lifts the finger without a rest, so the map still
// has speed at the end and glides on. Where a test needs the map to stop, it has to wait
// afterwards or move the finger itself.
void drag(Play& play, Vec2 from, Vec2 to) {
    stage::director().touchBegin(0, from);
    for (int i = 1; i <= 10; ++i) {
        // Division by 10.0 keeps the fraction. With integers, the finger would stay at its start
        // until the last step.
        stage::director().touchMove(0, from + (to - from) * (i / 10.0));
        play.wait(1 / 60.0);
    }
    stage::director().touchEnd(0, to);
}

// Null means that no ring is open.
const stage::Node* highlight() { return g_worldMap->layer(MapLayer::m_TouchMaskNode)->child("menu"); }

TEST(WorldMap, TellsTapsFromDrags) {
    OnMap play;
    tell(play, {{element(7, 1401, {home.x + 2, home.y + 1})}});
    const Vec2 road = pointOf({home.x - 2, home.y + 1}), other = pointOf({home.x - 3, home.y + 1});
    drag(play, road, road + Vec2{40, 0});
    EXPECT_EQ(highlight(), nullptr);
    // Lets the glide after the drag run out, as a tap during it would be ignored.
    play.wait(1);
    play.tapAt(road);
    EXPECT_NE(highlight(), nullptr);
    play.tapAt(other);  // a tap beside a ring only closes the ring
    EXPECT_EQ(highlight(), nullptr);
    // The point is computed only now, because the drag has moved the map.
    play.tapAt(pointOf({home.x + 2, home.y + 1}));  // a monster opens a window in place of a ring
    EXPECT_EQ(highlight(), nullptr);
}

TEST(WorldMap, TakesATapOnAMonstersBackForTheMonster) {
    OnMap play;
    const Tile beast{home.x + 2, home.y + 1};
    tell(play, {{element(7, 1701, beast)}});
    // The beast's foot lies 64 below the middle of its tile, and the heights below are measured
    // from there: 145 still hits its back, while 195 passes over it to the land behind.
    const Vec2 foot = g_worldMap->grid.bigTileIndex_2_positionCenter(beast) - Vec2{0, 64};
    const Vec2 back = g_worldMap->position_2_worldPosition(foot + Vec2{-20, 145});
    const Vec2 beside = g_worldMap->position_2_worldPosition(foot + Vec2{-20, 195});
    play.tapAt(beside);
    EXPECT_NE(highlight(), nullptr) << "open land";
    // The first tap only closes the ring from before, so that the second one can reach the beast.
    play.tapAt(beside).tapAt(back).wait(0.3);
    EXPECT_TRUE(play.shows("btn_attack"));
}

TEST(WorldMap, ReportsResearchThatEndsMeanwhile) {
    OnMap play;  // something is being researched
    const auto academy = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::institute);
    // Moves the clock to one second after the end of the research, whatever its length.
    host::clock::advance(static_cast<double>(academy->work_finish_time + 1 - g_clock->getCurServerTime()));
    play.wait(26);
    // The end must be reported once, not again at each later check while the map is open.
    EXPECT_EQ(play.server.count("Science/finish"), 1);
}

TEST(WorldMap, IgnoresATapWhileItGlidesBelowTheFinger) {
    OnMap play;
    tell(play, {});
    // With true the map glides to the tile, and with false, as in most tests here, it is there at
    // once.
    g_worldMap->changeBigTileIndex_Manual({home.x + 5, home.y}, true);
    stage::director().touchBegin(0, {640, 360});
    // The finger stays still, but other land slides under it for 0.2 seconds. Neither the tile
    // first touched nor the one at the end may be taken as meant.
    play.wait(0.2);
    stage::director().touchEnd(0, {640, 360});
    EXPECT_TRUE(g_worldMap->layer(MapLayer::m_TouchMaskNode)->children().empty());
}

TEST(WorldMap, GoesToAFightUnderABannerButNotUnderAWindow) {
    OnMap play;
    tell(play, {});
    // Tells whether the view follows to a place 1500 points to the right. Half a second is enough
    // to see it start.
    const auto shows = [&] {
        const Vec2 before = g_worldMap->getPosition_CurrentLookAt();
        g_worldMap->showWhatHappensAt(before + Vec2{1500, 0});
        play.wait(0.5);
        return g_worldMap->getPosition_CurrentLookAt().x > before.x;
    };
    HelpInfoBox::showForStr("?");
    EXPECT_FALSE(shows());
    // The help box has to go first, or it would block the second attempt as well.
    g_sceneManager->clearAllNodeForUI();
    AwardsToast::show({{Consts::DropType::Props, 20801, 1}});
    EXPECT_TRUE(shows());
}

TEST(WorldMap, IsDraggedFromAnywhereAndGlidesOn) {
    OnMap play;
    tell(play, {});
    // The upper corners too, since the tilt could leave them empty.
    for (const Vec2 from : {Vec2{640, 360}, Vec2{1275, 590}, Vec2{700, 200}}) {
        const Vec2 before = g_worldMap->getPosition_CurrentLookAt();
        // The finger goes left and down, so the view must go right and up, which makes both parts
        // of the glide positive.
        drag(play, from, from + Vec2{-200, -100});
        const Vec2 left = g_worldMap->getPosition_CurrentLookAt();
        play.wait(3);
        const Vec2 glided = g_worldMap->getPosition_CurrentLookAt() - left;
        // The finger's way is about 224 points, so the map must follow most of it.
        EXPECT_GT((left - before).length(), 150) << from.x;
        EXPECT_GT(std::min(glided.x, glided.y), 100) << from.x;
    }
}

TEST(WorldMap, NamesTheEdgeThatStopsTheFinger) {
    OnMap play;
    // Each finger pulls the map inwards, which pushes the view out over the edge. From {0, 600}, a
    // pull to the right and down would lead beyond the north-west.
    const struct {
        Tile edge;
        Vec2 finger;
        const char* says;
    } edges[] = {{{0, 600}, {200, -150}, "西北"},
                 {{600, 0}, {-200, -150}, "东北"},
                 {{600, 1235}, {200, 150}, "西南"},
                 {{1235, 600}, {-200, 150}, "东南"}};
    for (const auto& [edge, finger, says] : edges) {
        g_worldMap->changeBigTileIndex_Manual(edge, false);
        play.wait(5);
        drag(play, {640, 360}, Vec2{640, 360} + finger);
        EXPECT_TRUE(play.wait(0.3).sees(says)) << says;
        const Tile at = g_worldMap->getBigTileIndex_CurrentLookAt();
        // checkMove_bigTileIndex returns a tile unchanged if the view may rest there, so equality
        // means that the view stayed within its limits.
        EXPECT_EQ(at, g_worldMap->grid.checkMove_bigTileIndex(at));
    }
}

TEST(WorldMap, PointsTheWayHomeAndLeadsThere) {
    OnMap play;
    const auto arrows = [] { return shownIn<HomeArrow>(stage::director().scene()); };
    EXPECT_TRUE(arrows().empty());
    g_worldMap->changeBigTileIndex_Manual({home.x - 30, home.y + 40}, false);
    ASSERT_EQ(arrows().size(), 1U);
    // 30 and 40 tiles away on the two axes make 50 in a straight line.
    EXPECT_TRUE(play.sees("50" + g_tr("worldmap_KM")));
    play.tapAt(arrows()[0]->position()).wait(1);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), home);
    EXPECT_TRUE(arrows().empty());

    const Tile far{home.x - 30, home.y + 40};
    g_worldMap->changeBigTileIndex_Manual(far, false);
    ASSERT_EQ(arrows().size(), 1U);
    // This time the view stays and the castle comes to it. The arrow must react to the player's
    // new data, not just to a moving map.
    play.player()["Player"].update({{"x", far.x}, {"y", far.y}});  // the castle moves into view
    g_PlayerMode->RequestData();
    EXPECT_TRUE(arrows().empty());
}

// The map is told of the tower before the player is sent there, so the order to open it can be met
// once its record is loaded.
void sendToTower(OnMap& play, Tile tower) {
    tell(play, {{element(7, data::kTowerElement, tower)}});
    changeMapScene::gotoWorldAndOpenInterface_BigTileIndex(tower.x, tower.y);
}

TEST(WorldMap, OpensWhatThePlayerWasSentToOnceItIsKnown) {
    OnMap play;
    const Tile tower{300, 300};
    sendToTower(play, tower);
    // The tower is far from home and unknown until the map has asked for that region. The wish to
    // open it must survive this wait.
    play.wait(9);
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    EXPECT_TRUE(g_worldMap->getBuildTopEffectNode(7)->visible());  // the ring that shows the tower's reach
    g_worldMap->closeSmallMenu();
    EXPECT_FALSE(g_worldMap->getBuildTopEffectNode(7)->visible());
}

TEST(WorldMap, BringsWhatThePlayerWasSentToIntoTheMiddle) {
    OnMap play;
    // Four tiles from home, the tower is in view already. The map must still move, although it
    // could open the ring right here.
    const Tile tower{home.x + 4, home.y};
    sendToTower(play, tower);
    play.wait(3);
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), tower);
}

TEST(WorldMap, DoesntMoveBackWhenThePlayerScrollsOn) {
    OnMap play;
    const Tile tower{home.x + 4, home.y};
    sendToTower(play, tower);
    // The ring is open by now, but the move towards the tower may still have steps to come. The
    // player's drag has to cancel them.
    play.wait(0.7);
    ASSERT_NE(g_worldMap->getSmallMenu(), nullptr);
    stage::director().touchBegin(0, {900, 360});
    for (const double x : {700, 500, 340}) stage::director().touchMove(0, {x, 360});
    play.wait(0.15);  // the finger rests, so the map doesn't glide on
    stage::director().touchEnd(0, {340, 360});
    const Vec2 there = g_worldMap->getPosition_CurrentLookAt();
    play.wait(2);
    // An exact comparison: any leftover step towards the tower would show.
    EXPECT_EQ(g_worldMap->getPosition_CurrentLookAt(), there);
}

TEST(Maps, DoNothingWhileTheyAreNotShown) {
    // A plain Play doesn't open a map, so the three maps exist without a view.
    Play play(aGrownPlayer());
    BuildServerData castle;
    // A known kind of element gets the click past a mere lookup of its data.
    castle.map_element_id = data::kFirstCastleElement;
    for (MapLayer* map : std::initializer_list<MapLayer*>{g_worldMap, g_guildWarMap, g_cityBattleMap}) {
        map->changeBigTileIndexAndOpenInterface_Manual({40, 40}, true);
        map->offsetAddBigTileIndex_Manual({1, 1});
        map->onClickBigTileIndex({40, 40});
        map->onClickBuild_buildServerData(castle);
        map->openInputMenu_team({});
        map->playRebuild();
        map->forceRequestMapAllDataAndUpdateShow_Manual();
        EXPECT_EQ(map->getCurrentShowCenterAreaID(), -1);
        EXPECT_FALSE(map->getTileData_WorldPosition({640, 360}));
        EXPECT_TRUE(map->getCurrentAreaDatas().Map.empty());
        // Each map has its own prefix for requests, so the name is taken from its params.
        EXPECT_EQ(play.server.count(map->params.method("showBlockNQueue")), 0);
    }
}

// The least that a battle map has to define.
struct Siege : MapLayer {
    Siege() : MapLayer(m_MapEnum::citybattle) {}
    // The title carries the section from the server's record, so the text on the screen proves
    // which record was drawn.
    ElementDress createDress(const BuildServerData& build, const data::Map_Element&) override {
        ElementDress dress;
        dress.title = std::make_shared<Label>();
        static_cast<Label&>(*dress.title).setText("section " + std::to_string(build.section));
        return dress;
    }
    // An empty node is enough for the map to count as having a ring open.
    stage::NodePtr createMenu(const BuildServerData&) override { return std::make_shared<Node>(); }
};

TEST(Maps, OfABattleNeedOnlyDataAndDisplays) {
    OnMap play;
    Siege siege;
    play.server.answers["city_battle/showblocknqueue"] = [](standin::Call& call) {
        call.data["block"]["Map"] =
            byId({element(1, 1501, {40, 40}, {{"section", 3}}), element(2, 1501, {70, 70}, {{"section", 5}})});
        call.data["queue"]["Queue"] = byId({march(1, BattleQueueTypes::TYPE_HAMMER_GOTO, {36, 40}, {40, 44})});
    };
    // The world map has to leave the scene first, as the battle map takes its place.
    g_sceneManager->clearRoot(SceneManager::map);
    g_sceneManager->addNodeForMap(siege.create({40, 40}));
    // The starting tile {40, 40} is in column 3 and row 3 of areas that are numbered seven to a
    // row, so its number is 24. Elements aren't asked for by area here, so blockList must be
    // absent.
    EXPECT_EQ(play.server.last("City_Battle/showBlockNQueue")["queueList"], Json({3 * 7 + 3}));
    EXPECT_FALSE(play.server.last("City_Battle/showBlockNQueue").contains("blockList"));
    EXPECT_TRUE(play.sees("section 3"));
    EXPECT_NE(siege.getTeamInterface(1), nullptr);

    siege.changeBigTileIndex_Manual({70, 70}, false);  // a battle map knows all its elements, also far away
    EXPECT_TRUE(play.wait(0.05).sees("section 5"));
    EXPECT_TRUE(shownIn<HomeArrow>(stage::director().scene()).empty());
    // A point just off the middle of the screen, where element 2 now stands.
    play.tapAt({640, 372});
    EXPECT_NE(siege.getSmallMenu(), nullptr);
    EXPECT_FALSE(g_worldMap->shown());
    // The siege is a local object and ends before play does, so the scene has to let go of its
    // nodes while it still exists.
    g_sceneManager->clearRoot(SceneManager::map);
    play.wait(0.05);
}

TEST(WorldMap, StaysInsideTheWorldAndZoomsOnlyAwayFromItsEdge) {
    OnMap play;
    // Measures the scale: how wide 100 points of the map appear on the screen. The value itself
    // doesn't matter, just whether it changes.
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
        // Turns the wheel back, so that the next place starts with the same scale.
        stage::MapView::turnWheel({640, 360}, -1);
        return changed;
    };
    EXPECT_TRUE(zooms({300, 300}));
    EXPECT_FALSE(zooms({300, 14}));
    EXPECT_FALSE(zooms({1230, 300}));
    // Tile 1230 was asked for, but the view halts at 1223 to keep the land beyond the edge out of
    // sight.
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), (Tile{1223, 300}));
    EXPECT_TRUE(zooms(home));
}

TEST(WorldMap, GoesOnWithRecordsThatItCantUse) {
    OnMap play;
    const Tile monster{home.x + 2, home.y + 1};
    // An unknown type, an unknown kind of soldier and a count that is no number. The march has
    // usable ends, so it must still get a figure.
    Json armed = march(4, 4242, home, monster);
    armed["army_type"] = {{"999", 9}, {"x", "y"}};
    const Json marches = {{"1", {{"id", 1}, {"type", 201}, {"rowversion", 1}}},  // without its ends
                          {"2", march(2, 201, {-1, -1}, monster)},
                          {"3", march(3, 201, {5000, 7}, monster)},
                          {"4", armed},
                          {"5", "nonsense"}};
    // Just the first record is usable. The others have an unknown kind, a place outside the world,
    // and an array where an object belongs.
    const Json map = {{"1", element(1, 1401, monster, {{"rowversion", 5}})},
                      {"2", element(2, 99'999, {home.x + 3, home.y + 1})},
                      {"3", element(3, 1501, {-5, 4000})},
                      {"4", Json::array()}};
    play.server.answers["map/showblocknqueue"] = [=](standin::Call& call) {
        call.data = {{"block", {{"Map", map}}}, {"queue", {{"Queue", marches}}}};
    };
    // The second round repeats the answer, so the bad records meet a map that has already dealt
    // with them once.
    for (int i = 0; i < 2; ++i) {
        play.wait(9);
        EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(monster));
        EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex({home.x + 3, home.y + 1}));
        EXPECT_EQ(g_worldMap->getTeamInterface(1), nullptr);
        EXPECT_EQ(g_worldMap->getTeamInterface(2), nullptr);
        EXPECT_NE(g_worldMap->getTeamInterface(4), nullptr);
    }
    // An older record is stored but draws nothing anew. A newer one of another kind removes all old pictures.
    const auto* before = g_worldMap->getTileData_bigTileIndex(monster)->display;
    // Version 2 is older than the 5 on the map, so the display must remain the very same object.
    tell(play, {{element(1, 1401, monster, {{"rowversion", 2}})}});
    EXPECT_EQ(g_worldMap->getTileData_bigTileIndex(monster)->display, before);
    // Version 3 is below the first 5 but counts as newer, because the record with 2 has been
    // stored in between. Kind 2101 has no title, so a title left on that layer would belong to the
    // old picture.
    tell(play, {{element(1, 2101, monster, {{"rowversion", 3}})}});
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(monster));
    EXPECT_TRUE(g_worldMap->layer(MapLayer::m_BuildTitleNode)->children().empty());
    tell(play, {});
    EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex(monster));
}

TEST(WorldMap, CatchesUpWhenTheServerHasBeenSilent) {
    OnMap play;
    const std::size_t known = g_worldMap->sync()->getCurrentAreaDatas().Map.size();
    ASSERT_GT(known, 30u);
    constexpr int unanswered = 5;  // requests, each given up after 12 seconds
    // Each answer would take 60 seconds, far more than the 12 after which a request is given up.
    // Five of them fill the 60 seconds below.
    play.server.misbehave(
        {.path = "showBlockNQueue", .times = unanswered, .kind = standin::World::Mischief::late, .seconds = 60});
    const int asked = play.server.count("map/showBlockNQueue");
    // The castle moves on the server while the client can't hear of it.
    play.server.players.begin()->second["Player"]["x"] = home.x + 3;
    play.wait(60);
    // A new request may go out only after the last one was given up. Until then the map must keep
    // all that it knows, since silence doesn't mean that the land is empty.
    EXPECT_LE(play.server.count("map/showBlockNQueue") - asked, unanswered);
    EXPECT_EQ(g_worldMap->sync()->getCurrentAreaDatas().Map.size(), known);
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(home));
    play.wait(15);
    EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex(home));
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex({home.x + 3, home.y}));
}

TEST(WorldMap, KeepsItsElementsWhenALateAnswerIsAboutOtherPlaces) {
    OnMap play;
    play.server.misbehave(
        {.path = "showBlockNQueue", .times = 1, .kind = standin::World::Mischief::late, .seconds = 4});
    // This request is about home, and its answer comes after four seconds. The jump below leads to
    // a second request, which is answered first.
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
    // Now five seconds have passed and the late answer is in. It lists nothing near {300, 300},
    // but that must not remove what is there.
    play.wait(3);
    EXPECT_NEAR(around(), before, 5);
}

TEST(WorldMap, ShowsAnArmyAllItsWayToTheMonsterAndBack) {
    // Without other marches, army 501 is free to go and has a single march to be found by.
    OnMap play(aGrownPlayer([](standin::Player& player) { standin::marchesOf(player).clear(); }));
    const auto& builds = g_worldMap->sync()->getCurrentAreaDatas().Map;
    const auto found = std::ranges::find_if(builds, [](const auto& entry) {
        const BuildServerData& build = entry.second;
        return build.map_element_origin_id == data::m_MapOriginType::monster_small &&
               std::hypot(build.x - home.x, build.y - home.y) < 8;
    });
    ASSERT_NE(found, builds.end());
    // A copy, because the record leaves the map when the monster is beaten and its id is needed
    // after that.
    const BuildServerData monster = found->second;
    standin::Player& player = play.server.players.begin()->second;
    sendOut(player, 501, QueueTypes::TYPE_NPCBATTLE_GOTO, monster.x, monster.y, monster.id, host::clock::seconds());
    g_worldMap->requestMapAllData_Manual();
    // Finds the army's current march, out or back, since both have the same army_id. It returns a
    // copy, so the outward march's times stay available after the return march has replaced it.
    const auto own = [] {
        const auto& all = g_worldMap->getCurrentQueueDatas().Queue;
        return std::ranges::find_if(all, [](const auto& entry) { return entry.second.army_id == 501; })->second;
    };
    const QueueServerData goes = own();
    EXPECT_FALSE(goes.army_type.empty());
    const MarchFigure* figure = g_worldMap->getTeamInterface(goes.id);
    ASSERT_NE(figure, nullptr);
    const Vec2 target = g_worldMap->grid.bigTileIndex_2_positionCenter({monster.x, monster.y});
    const double whole = (figure->position() - target).length();
    const double way = static_cast<double>(goes.end_time - goes.create_time);
    play.wait(way / 2);
    // Half the time should mean half the distance. The tolerance is a fifth of the whole way.
    EXPECT_NEAR((figure->position() - target).length(), whole / 2, whole / 5);
    EXPECT_TRUE(figure->touchEnable());
    const auto purse = [] { return g_PlayerMode->held()->gold + g_PlayerMode->held()->food; };
    const long long before = purse();
    bool won = false;
    // Looks every quarter of a second until the victory is announced, at most eight seconds after
    // the arrival, and checks before each step that no spoils have been booked yet.
    for (double waited = 0; waited < way / 2 + 8 && !won; waited += 0.25) {
        EXPECT_EQ(purse(), before) << "the spoils come with the victory, not before";
        won = play.wait(0.25).sees(g_tr("queue_battle_win"));
    }
    EXPECT_TRUE(won);
    figure = g_worldMap->getTeamInterface(goes.id);  // null if the map's news has come already
    // An army that has arrived can't be tapped any more, whether its figure is still there or not.
    EXPECT_FALSE(figure && figure->touchEnable());
    play.wait(2);
    EXPECT_EQ(own().type, QueueTypes::TYPE_NPCBATTLE_RETURN);
    EXPECT_FALSE(builds.contains(monster.id));
    play.wait(way + 20);
    // The way home is as long as the way out, with 20 seconds to spare. The server then lists the
    // army as idle, status 0.
    EXPECT_EQ(standin::numberIn(*standin::findBy(player["PlayerArmy"], "id", 501), "status"), 0);
}

TEST(WorldMap, LetsAnArmyGatherAndComeHomeWhileThePlayerIsInTheCity) {
    OnMap play(aGrownPlayer([](standin::Player& player) { standin::marchesOf(player).clear(); }));
    const auto& builds = g_worldMap->getCurrentAreaDatas().Map;
    const BuildServerData field = std::ranges::find(builds, data::m_MapOriginType::world_food, [](const auto& entry) {
                                      return entry.second.map_element_origin_id;
                                  })->second;
    standin::Player& player = play.server.players.begin()->second;
    // The march started 1000 seconds ago, so it has reached the field by the time the map asks,
    // and the field belongs to the player at once.
    sendOut(player, 501, QueueTypes::TYPE_COLLECT_GOTO, field.x, field.y, field.id, host::clock::seconds() - 1000);
    g_worldMap->requestMapAllData_Manual();
    EXPECT_EQ(builds.at(field.id).player_id, player.id);

    changeMapScene::changeToHome(true);
    // The return is dated back as well, so the army is due home already. With the map closed, the
    // request for the armies alone has to bring that to light.
    turnBack(player, standin::marchesOf(player)[0], host::clock::seconds() - 1000);
    g_ArmyMode->RequestData();
    EXPECT_EQ(g_ArmyMode->GetData()->at(501).status, 0);
}

TEST(WorldMap, ShowsOtherPlayersArmiesEverywhere) {
    OnMap play;
    // Three places far from each other and from home, so the armies can't come from what was
    // loaded at the start.
    for (const Tile tile : {Tile{300, 300}, Tile{900, 200}, Tile{150, 1100}}) {
        g_worldMap->changeBigTileIndex_Manual(tile, false);
        play.wait(1.5);
        EXPECT_GT(g_worldMap->sync()->getCurrentAreaDatas().Map.size(), 100u);
        EXPECT_GT(g_worldMap->layer(MapLayer::m_QueueMoveNode)->children().size(), 20u);
    }
}

TEST(WorldMap, KeepsNoNodesOfPlacesThatTheViewHasLeft) {
    OnMap play;
    // Gives each area the same two elements and one march, so that two views of the same place
    // need the same number of nodes.
    play.server.answers["map/showblocknqueue"] = [](standin::Call& call) {
        Json map = Json::object(), marches = Json::object();
        for (const Json& area : call.fields["blockList"]) {
            // Areas are 12 tiles wide and numbered 103 to a row. Area 3433 is 33 * 103 + 34, so it
            // starts at x 408 and y 396.
            const int id = area.get<int>(), x = id % 103 * 12, y = id / 103 * 12;
            // Doubling the area's number leaves room for two ids each, 2n and 2n + 1, with no id
            // used twice.
            map[std::to_string(id * 2)] = element(id * 2, 1510, {x + 5, y + 5});
            map[std::to_string(id * 2 + 1)] = element(id * 2 + 1, 1410, {x + 8, y + 8});
            marches[std::to_string(id)] = march(id, 201, {x + 5, y + 5}, {x + 8, y + 8});
        }
        call.data = {{"block", {{"Map", map}}}, {"queue", {{"Queue", marches}}}};
    };
    // The four seconds let loading end and departed nodes go, so that both counts are taken at
    // rest.
    const auto nodesAt = [&](Tile tile) {
        g_worldMap->changeBigTileIndex_Manual(tile, false);
        play.wait(4);
        return stage::Node::alive();
    };
    const int before = nodesAt({400, 400});
    // Visits 67 places along a diagonal, 0.1 seconds each, so the view often leaves before its
    // pictures have settled. Nodes that outlived their place would pile up here and show in the
    // second count.
    for (int x = 100; x < 1100; x += 15) {
        g_worldMap->changeBigTileIndex_Manual({x, 1150 - x}, false);
        play.wait(0.1);
    }
    EXPECT_NEAR(nodesAt({400, 400}), before, 15);  // some notices and soldiers come and go
}

}  // namespace onMap::world_map_test
