/*
 * Checks the conversions between tiles, areas, ids, drawing orders and pixels on the world and
 * battle grids against worked-out numbers, and then the timing of map requests. The conversions
 * depend only on the grid and their arguments. The pacing keeps its wishes and blocks between
 * calls, so each case starts with Reset and runs on a clock that moves only when the test advances
 * it.
 */
#include "state/map/mapGrid.h"

#include <gtest/gtest.h>

#include "game/world/mapPacing.h"
#include "host/clock.h"

namespace map_grid_test {

using stage::Vec2;

TEST(MapGrid, KnowsItsTilesAreasAndPixels) {
    const MapGrid& g = worldGrid;
    // A tile is 256 by 128 pixels. Each step in x moves it 128 right and 64 down, each step in y
    // 128 left and 64 down: 1235 steps in x give 158080 + 158080 and 158080 - 79040.
    EXPECT_EQ(g.bigTileIndex_2_position({0, 0}), (Vec2{158080, 158080}));
    EXPECT_EQ(g.bigTileIndex_2_position({1235, 0}), (Vec2{316160, 79040}));
    EXPECT_EQ(g.bigTileIndex_2_position({0, 1235}), (Vec2{0, 79040}));
    EXPECT_EQ(g.areaIndex_2_position({1, 0}), (Vec2{158208, 155904}));
    EXPECT_EQ(battleGrid.bigTileIndex_2_position({83, 83}), (Vec2{10624, 0}));
    EXPECT_EQ(battleGrid.areaIndex_2_position({0, 0}), (Vec2{9216, 9216}));

    // An area is 12 tiles wide: 1235 is 102 * 12 + 11, and 12 is 1 * 12 + 0.
    EXPECT_EQ(g.bigTileIndex_2_areaIndex({1235, 12}), (Tile{102, 1}));
    EXPECT_EQ(g.bigTileIndex_2_areaTileIndex({1235, 12}), (Tile{11, 0}));
    EXPECT_EQ(g.areaTileIndex_2_bigTileIndex({102, 1}, {11, 0}), (Tile{1235, 12}));
    // Ids run row by row over 103 areas: 102 * 103 + 102.
    EXPECT_EQ(g.areaIndex_2_areaId({102, 102}), 10608);
    EXPECT_EQ(g.areaId_2_areaIndex(10608), (Tile{102, 102}));

    // The row x + y weighs 2473, twice the map's 1236 tiles plus one, so that x - y can order the
    // tiles inside a row without reaching the next: 2473 + 1 + 1 here, 2473 - 1 + 1 for the
    // neighbour.
    EXPECT_EQ(g.bigTileIndex_2_tileZOrder({1, 0}), 2475);
    EXPECT_EQ(g.bigTileIndex_2_tileZOrder({0, 1}), 2473);
    EXPECT_EQ(g.bigTileIndex_2_tileZOrder({1235, 1235}), 6108311);
    EXPECT_EQ(battleGrid.bigTileIndex_2_tileZOrder({83, 83}), 28055);
    EXPECT_EQ(battleGrid.areaIndex_2_areaZOrder({6, 6}), 181);
}

// Failure looks different for each result: -1, -1 for pixels, -1 for ids and drawing orders, and a
// default Tile for tiles.
TEST(MapGrid, GivesNoPlaceForAPointOffTheMap) {
    const MapGrid& g = worldGrid;
    EXPECT_EQ(g.bigTileIndex_2_position({1236, 0}), (Vec2{-1, -1}));
    EXPECT_EQ(g.bigTileIndex_2_positionCenter({-1, 5}), (Vec2{-1, -1}));
    EXPECT_EQ(g.areaIndex_2_areaId({103, 0}), -1);
    EXPECT_EQ(g.areaId_2_areaIndex(-1), Tile{});
    EXPECT_EQ(g.bigTileIndex_2_tileZOrder({1236, 0}), -1);
    EXPECT_EQ(g.position_2_bigTileIndex({158208, 158208}), Tile{});  // the map's corner
}

TEST(MapGrid, FindsTheTileUnderAPoint) {
    const MapGrid& g = worldGrid;
    EXPECT_EQ(g.position_2_bigTileIndex({158208, 158207}), (Tile{0, 0}));
    for (const Tile tile : {Tile{0, 0}, Tile{1235, 0}, Tile{617, 903}, Tile{1235, 1235}})
        EXPECT_EQ(g.position_2_bigTileIndex(g.bigTileIndex_2_positionCenter(tile)), tile);
    // An edge belongs to the tile below it.
    const Vec2 a = g.bigTileIndex_2_positionCenter({10, 20});
    // The point halfway between two centres lies on their common edge. A larger x or y is further
    // down the screen.
    EXPECT_EQ(g.position_2_bigTileIndex((a + g.bigTileIndex_2_positionCenter({11, 20})) * 0.5), (Tile{11, 20}));
    EXPECT_EQ(g.position_2_bigTileIndex((a + g.bigTileIndex_2_positionCenter({10, 21})) * 0.5), (Tile{10, 21}));

    // One pixel of this picture stands for 256 of the map, so 158080 becomes 617.5 and is cut to
    // 617.
    constexpr stage::Size picture{1236, 618};
    EXPECT_EQ(g.out_bigTileIndex_2_position({0, 0}, picture), (Vec2{617, 617}));
    EXPECT_EQ(g.out_position_2_bigTileIndex({618, 309}, picture), (Tile{618, 618}));
    EXPECT_EQ(g.out_position_2_bigTileIndex({618, 617.9}, picture), (Tile{0, 0}));
}

TEST(MapGrid, KeepsTheViewOffTheOutermostAreas) {
    // The outer 12 tiles are kept clear, which leaves 12 to 1223.
    EXPECT_EQ(worldGrid.checkMove_bigTileIndex({5, 1230}), (Tile{12, 1223}));
    // A tile that is off the map comes back unchanged instead of being pulled in.
    EXPECT_EQ(worldGrid.checkMove_bigTileIndex({-3, 500}), (Tile{-3, 500}));
    EXPECT_EQ(worldGrid.checkMove_areaIndex({0, 102}), (Tile{1, 101}));
    EXPECT_EQ(battleGrid.checkMove_bigTileIndex({0, 83}), (Tile{12, 71}));
}

TEST(MapGrid, MarksTheEdgeOfATerritory) {
    data::Map_Element fort;
    // The fort covers 99 to 100 both ways. Six more tiles on each side give 93 to 106, a square of
    // 14 with four corners and 12 tiles between them on each side.
    fort.x_y = {{0, 0}, {-1, -1}, {-1, 0}, {0, -1}};
    fort.range = 6;
    EXPECT_EQ(worldGrid.bigTileIndex_2_buildCenterPosition({100, 100}, fort),
              worldGrid.bigTileIndex_2_position({100, 100}) + (Vec2{128, 128}));

    const RangeData data = worldGrid.createRangeData(fort, {100, 100});
    std::map<int, int> pieces;
    std::vector<Tile> corners;
    for (const auto& [area, marks] : data.areas)
        for (const auto& mark : marks) {
            ++pieces[mark.tp];
            const Tile tile = worldGrid.areaTileIndex_2_bigTileIndex(worldGrid.areaId_2_areaIndex(area), mark.ati);
            if (mark.tp == 1 || mark.tp == 5) corners.push_back(tile);
        }
    EXPECT_EQ(pieces, (std::map<int, int>{{1, 1}, {2, 12}, {3, 1}, {4, 12}, {5, 1}, {6, 12}, {7, 1}, {8, 12}}));
    EXPECT_EQ(corners, (std::vector<Tile>{{93, 93}, {106, 106}}));
    EXPECT_EQ(getImageNmaeWithSideTypeSelf(4), "worldmap_image_r_1_LB.png");
}

// The member pacing is constructed before the constructor's body takes over the clock, so the
// tests call Reset before measuring.
struct Paced : testing::Test {
    Paced() { host::clock::takeOver(1'000'000); }
    // Gives the clock back even after a failed check, so that other tests aren't left with a
    // standing one.
    ~Paced() override { host::clock::release(); }
    // Seconds until the next request is due, checked every half second.
    double next() {
        // Results are rounded up to the next half second; -1 means that nothing came due within a
        // minute.
        for (double waited = 0; waited < 60; waited += 0.5, host::clock::advance(0.5))
            if (pacing.CheckNeedRequest()) return waited;
        return -1;
    }
    MapPacing pacing;
};

TEST_F(Paced, AsksRegularlyAndEarlierAfterAWish) {
    pacing.Reset();
    EXPECT_EQ(next(), 8);
    pacing.Reset();
    pacing.RequestSecondsAfter(5, MapPacing::m_Event_want::myQueueEnd);
    pacing.RequestSecondsAfter(3, MapPacing::m_Event_want::myQueueEnd);  // the later wish counts
    EXPECT_EQ(next(), 3);
}

// How long a block holds depends on the wish: moving the view gets through early, the end of a
// queue waits for the full five seconds.
TEST_F(Paced, WaitsWhileABattleIsShown) {
    pacing.Reset();
    pacing.CanNotRequestSecondsWithin(5, MapPacing::m_Event_not::aboutMyPlayAttack);
    pacing.RequestSecondsAfter(0.3, MapPacing::m_Event_want::moveView);
    EXPECT_EQ(next(), 3.5);  // its own level is free after 3.09 seconds
    pacing.Reset();
    pacing.CanNotRequestSecondsWithin(5, MapPacing::m_Event_not::aboutMyPlayAttack);
    pacing.RequestSecondsAfter(0.3, MapPacing::m_Event_want::myQueueEnd);
    // At exactly 5 seconds the block still holds, so the next check is the first to succeed.
    EXPECT_EQ(next(), 5.5);
    pacing.Reset();
    pacing.CanNotRequestSecondsWithin(50, MapPacing::m_Event_not::aboutMyPlayAttack);
    // The request otherwise due after 8 seconds is blocked here.
    EXPECT_EQ(next(), 17);  // no block holds back the slow regular request
}

}  // namespace map_grid_test
