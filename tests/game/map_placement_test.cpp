/*
 * Places a castle, a fort or an invitation on the world map by touch and checks what the server is
 * asked. Moving brings a player with chosen items and gems to the map, taps open land and picks
 * the order that opens the placing menu. The tests then drag the ghost, tap the menu's buttons and
 * read the server's record, the bag and the map. Some open the menu directly with a tile and
 * callbacks instead. The map and the player's state are globals, so the play object has to be
 * built before they are used.
 */
#include "game/world/mapPlacement.h"
#include "game/world/mapWidgets.h"
#include "stage/widgets.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "tests/play/map_steps.h"
#include "tests/play/on_map.h"
#include "tests/play/worlds.h"

namespace map_placement_test {

using stage::director, stage::Vec2;
constexpr int moveOrder = 21300, allianceOrder = 21400;

struct Moving : Play {
    // The gems are set and the bag is emptied before each listed item is added once, so the
    // arguments alone decide what a test can pay with. With rmb_gem at 0, gift_gem is the whole
    // balance.
    explicit Moving(std::vector<int> items, int gems = 0)
        : Play(aGrownPlayer([=](standin::Player& player) {
              player["Player"].update({{"rmb_gem", 0}, {"gift_gem", gems}, {"attack_time", 0}});
              player["PlayerItem"] = standin::Json::object();
              for (const int item : items) player["PlayerItem"][std::to_string(item)] = {{"item_id", item}, {"num", 1}};
          })) {
        mapSteps::travel(*this);
        home = {g_PlayerMode->GetData()->x, g_PlayerMode->GetData()->y};
        land = mapSteps::openLand();
        g_worldMap->changeBigTileIndex_Manual(land, false);
        // The view must already be on the tile here, since a tile's place on the screen changes
        // with the view.
        wait(0.1).tapAt(onScreen(land)).wait(0.5).tap("order_133");
    }
    static Vec2 onScreen(Tile tile) {
        return g_worldMap->position_2_worldPosition(worldGrid.bigTileIndex_2_positionCenter(tile));
    }
    Tile ghost() const { return worldGrid.position_2_bigTileIndex(find("ghost")->position()); }
    bool allowed() const { return dynamic_cast<stage::Button&>(*find("btn_place")).enabled(); }
    void dragTo(Tile tile) {
        director().touchBegin(0, onScreen(ghost()));
        director().touchMove(0, onScreen(tile));
        director().touchEnd(0, onScreen(tile));
    }
    Tile home, land;
};

TEST(Placement, MovesTheCastleToWhereItWasDraggedForAnItem) {
    Moving play({moveOrder});
    const Tile goal{play.land.x + 1, play.land.y};
    play.dragTo(goal);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), play.land);  // the map hasn't moved
    play.tap("btn_place").wait(0.5);
    EXPECT_EQ(mapSteps::asked(play, "map/changeCastleLocation"),
              (standin::Json{{"type", 1}, {"x", goal.x}, {"y", goal.y}}));
    EXPECT_EQ(g_BagMode->findItemNumberById(moveOrder), 0);
    EXPECT_FALSE(play.shows("ghost"));
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(goal));
    EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex(play.home));
}

TEST(Placement, MayOverlapTheOldPlaceOfAMovingCastleOnly) {
    Moving play({moveOrder});
    const auto ownOrFree = [&](Tile origin) {
        // Checks the origin and the tiles one less in x, in y and in both: i = 3 gives (x - 1, y -
        // 1).
        for (int i = 0; i < 4; ++i)
            if (const auto there = g_worldMap->getTileData_bigTileIndex({origin.x - i % 2, origin.y - i / 2});
                there && there->element != g_PlayerMode->GetData()->id)
                return false;
        return true;
    };
    Tile beside;
    // Goes through the 3 by 3 tiles around home, where i = 4 is home itself. For example, i = 5
    // gives (home.x + 1, home.y), which still shares two tiles with the old place. The last one
    // that fits is used.
    for (int i = 0; i < 9; ++i)
        if (const Tile tile{play.home.x - 1 + i % 3, play.home.y - 1 + i / 3}; i != 4 && ownOrFree(tile)) beside = tile;
    play.dragTo(beside);
    EXPECT_TRUE(play.allowed());
    play.dragTo(play.home);
    EXPECT_FALSE(play.allowed());
    // The same tile is refused to a fort, because the castle isn't leaving it.
    mapPlacement::openInputMenu_build(data::kFortElement, {beside, {}});
    EXPECT_FALSE(play.allowed());
}

TEST(Placement, StandsStillOnTakenGroundWhereOkDoesNothing) {
    Moving play({});
    mapPlacement::openInputMenu_build(data::kFortElement, {play.home, [](Tile) { ADD_FAILURE(); }});
    play.wait(1.5);
    EXPECT_FALSE(play.allowed());
    play.tap("btn_place").wait(0.5);
    EXPECT_TRUE(play.shows("ghost"));
    EXPECT_EQ(play.ghost(), play.home);
}

TEST(Placement, TurnsRedWhenSomebodySettlesBelowIt) {
    OnMap play;
    onMap::tell(play, {});
    const Tile free{onMap::home.x + 1, onMap::home.y};
    mapPlacement::openInputMenu_build(data::kFortElement, {free, {}});
    const auto& ok = dynamic_cast<stage::Button&>(*play.find("btn_place"));
    play.wait(0.6);
    EXPECT_TRUE(ok.enabled());
    // No touch follows this news, so the button has to go off without a drag.
    onMap::tell(play, {.elements = {onMap::element(7, 1101, free)}});
    play.wait(0.6);
    EXPECT_FALSE(ok.enabled());
}

TEST(Placement, IsPaidWithTheAlliancesItemNearItsLeader) {
    Moving play({moveOrder, allianceOrder});
    play.tap("btn_place").wait(0.5);
    EXPECT_EQ(play.server.last("map/changeCastleLocation")["type"], 3);
    EXPECT_EQ(g_BagMode->findItemNumberById(moveOrder), 1);
    EXPECT_EQ(g_BagMode->findItemNumberById(allianceOrder), 0);
}

TEST(Placement, AsksForGemsWithoutAnItem) {
    // With 9999 the ghost stays and nothing is taken (9999 % 10000 = 9999); with 10000 the ghost
    // goes and 0 is left.
    for (const int gems : {9999, 10000}) {
        Moving play({}, gems);
        EXPECT_TRUE(play.sees("10,000"));
        play.tap("btn_place").wait(0.5).tap("btn_ok").wait(0.5);
        EXPECT_EQ(play.shows("ghost"), gems < 10000);
        EXPECT_EQ(g_PlayerMode->getDiamonds(), gems % 10000);
    }
}

TEST(Placement, ScrollsTheMapAtTheEdgeAndFreesItWhenRemoved) {
    Moving play({moveOrder});
    director().touchBegin(0, play.onScreen(play.land));
    director().touchMove(0, {100, 360});
    const Tile held = play.ghost();
    EXPECT_FALSE(play.shows("btn_place"));
    play.wait(0.5);
    // The finger rests near the left edge, so the view goes on by two tiles in x and y. The ghost
    // moves by as much, which keeps it under the finger.
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), (Tile{play.land.x - 2, play.land.y + 2}));
    EXPECT_EQ(play.ghost(), (Tile{held.x - 2, held.y + 2}));

    // The menu closes while the finger is still down; the drag after it shows that the map takes
    // touches again.
    g_worldMap->closeInputMenu();
    director().touchEnd(0, {100, 360});
    const Vec2 before = g_worldMap->getPosition_CurrentLookAt();
    director().touchBegin(0, {640, 360});
    for (const double x : {600, 500}) director().touchMove(0, {x, 360});
    EXPECT_GT(g_worldMap->getPosition_CurrentLookAt().x, before.x);
    director().touchEnd(0, {500, 360});
}

TEST(Placement, CallsBackForCancelButNotForATapBesideIt) {
    Moving play({});
    int cancelled = 0;
    for (const bool byButton : {false, true}) {
        mapPlacement::openInputMenu_invite({play.land, [](Tile) { ADD_FAILURE(); }, [&] { ++cancelled; }});
        byButton ? play.tap("btn_leave") : play.tapAt(play.onScreen({play.land.x + 1, play.land.y - 1}));
        EXPECT_FALSE(play.shows("ghost"));
        // The tap beside the menu comes first and must leave the count at 0; only the button
        // raises it to 1.
        EXPECT_EQ(cancelled, byButton);
    }
}

TEST(Placement, GetsTapsOnItsButtonsBelowTheArrowHome) {
    Moving play({moveOrder});
    const Tile far{play.home.x - 18, play.home.y - 2};
    g_worldMap->changeBigTileIndex_Manual(far, false);
    play.wait(0.5);
    int cancelled = 0;
    mapPlacement::openInputMenu_moveCity({far, {}, [&] { ++cancelled; }});
    play.wait(0.1);
    HomeArrow& arrow = *onMap::shownIn<HomeArrow>(director().scene()).at(0);
    const auto middleOf = [](const stage::Node& node) { return node.toWorld({node.width() / 2, node.height() / 2}); };
    const Vec2 button = middleOf(*play.find("btn_leave"));
    // Shifts the arrow by the distance between both middles, so that one tap hits the arrow and
    // the button.
    arrow.setPosition(arrow.position() + button - middleOf(arrow));
    ASSERT_TRUE(arrow.contains(button));
    play.tapAt(button).wait(1);
    EXPECT_EQ(cancelled, 1);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), far);

    // With the menu gone, the same arrow takes the tap and leads home.
    play.tapAt(middleOf(arrow)).wait(1.5);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), play.home);
}

}  // namespace map_placement_test
