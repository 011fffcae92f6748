/*
 * Converts between tiles, areas and positions on a diamond-shaped map, where y points up, tile (0,
 * 0) is at the top, x grows down to the right and y down to the left. Areas are square blocks of
 * tiles and use the same layout with a larger box, so `corner` serves both. Failed conversions to
 * positions give `nowhere`, those to tiles a default Tile, and those to ids or z-orders -1. The
 * rest keeps the view off the outermost areas and lists the border of a territory.
 */
#include "state/map/mapGrid.h"

#include <cmath>

using stage::Size, stage::Vec2;

namespace {

// Can't be mistaken for a result of `corner`, whose coordinates are at least 0 for a tile on the
// map.
constexpr Vec2 nowhere{-1, -1};

// Twice the area of the triangle a, b, c; positive when c lies to the left of the line from a to b.
double turn(Vec2 a, Vec2 b, Vec2 c) { return a.x * b.y + b.x * c.y + c.x * a.y - a.y * b.x - b.y * c.x - c.y * a.x; }

// Tiles lower on the screen get higher numbers, and within a row they rise to the right. With a
// count of 4, (0, 0) gets 1, (0, 1) gets 9 and (1, 0) gets 11. The numbers are odd, which leaves
// an even one free between neighbours.
int zOrder(Tile tile, int count) { return 1 + 2 * ((tile.x + tile.y) * count + tile.x); }

// Keeps a coordinate at least `edge` away from both ends of a map that is `count` long. A negative coordinate means
// "none" and stays as it is.
int keepInside(int at, int count, int edge) {
    if (at < 0) return at;
    // With a count of 10 and an edge of 2 the result is 2 to 7. `count` must exceed twice `edge`,
    // since std::clamp needs ordered bounds.
    return std::clamp(at, edge, count - edge - 1);
}

std::string mark(const char* side, int tp) {
    constexpr const char* names[] = {"T", "LT", "L", "LB", "B", "RB", "R", "RT"};
    if (tp < 1 || tp > 8) return {};
    return std::string("worldmap_image_r_") + side + "_" + names[tp - 1] + ".png";
}

}  // namespace

bool Diamond::contains(Vec2 point) const {
    // The corners are taken counterclockwise, so an inner point lies to the left of all four
    // sides. Points exactly on a side are outside.
    return turn(posT, posL, point) > 0 && turn(posL, posB, point) > 0 && turn(posB, posR, point) > 0 &&
           turn(posR, posT, point) > 0;
}

int MapGrid::areaIndex_2_areaId(Tile areaIndex) const {
    // Ids run row by row: with 5 areas a side, (3, 2) has id 13, and `areaId_2_areaIndex` gets
    // back 13 % 5 = 3 and 13 / 5 = 2.
    return within(areaIndex, m_AreaCount) ? areaIndex.y * m_AreaCount + areaIndex.x : -1;
}

Tile MapGrid::areaId_2_areaIndex(int areaId) const {
    return areaId < 0 ? Tile{} : Tile{areaId % m_AreaCount, areaId / m_AreaCount};
}

Tile MapGrid::bigTileIndex_2_areaIndex(Tile bigTileIndex) const {
    return has(bigTileIndex) ? Tile{bigTileIndex.x / m_AreaSize, bigTileIndex.y / m_AreaSize} : Tile{};
}

Tile MapGrid::bigTileIndex_2_areaTileIndex(Tile bigTileIndex) const {
    return has(bigTileIndex) ? Tile{bigTileIndex.x % m_AreaSize, bigTileIndex.y % m_AreaSize} : Tile{};
}

Tile MapGrid::areaTileIndex_2_bigTileIndex(Tile areaIndex, Tile areaTileIndex) const {
    if (!within(areaIndex, m_AreaCount) || !within(areaTileIndex, m_AreaSize)) return {};
    return {areaIndex.x * m_AreaSize + areaTileIndex.x, areaIndex.y * m_AreaSize + areaTileIndex.y};
}

Vec2 MapGrid::corner(Tile tile, int count, Size box) {
    if (!within(tile, count)) return nowhere;
    // This is the lower left corner of the tile's bounding box, not of the diamond itself. With a
    // count of 4 and a box of 100 x 50, (0, 0) is at (150, 150) and (1, 0) at (200, 125).
    return {std::floor((tile.x + count - (tile.y + 1)) * box.width / 2),
            std::floor(box.height * count - (2 + tile.x + tile.y) * box.height / 2)};
}

Vec2 MapGrid::bigTileIndex_2_position(Tile bigTileIndex) const {
    return corner(bigTileIndex, m_TileTotalCount, m_SingleSize);
}

Vec2 MapGrid::bigTileIndex_2_positionCenter(Tile bigTileIndex) const {
    // Checked here as well, or half a tile would be added to `nowhere`.
    if (!has(bigTileIndex)) return nowhere;
    return bigTileIndex_2_position(bigTileIndex) + Vec2{m_SingleSize.width / 2, m_SingleSize.height / 2};
}

Vec2 MapGrid::areaIndex_2_position(Tile areaIndex) const { return corner(areaIndex, m_AreaCount, m_AreaContentSize); }

Vec2 MapGrid::areaIndex_2_positionCenter(Tile areaIndex) const {
    if (!within(areaIndex, m_AreaCount)) return nowhere;
    return areaIndex_2_position(areaIndex) + Vec2{m_AreaContentSize.width / 2, m_AreaContentSize.height / 2};
}

Tile MapGrid::position_2_bigTileIndex(Vec2 position) const {
    return out_position_2_bigTileIndex(position, m_MapContentSize);
}

Vec2 MapGrid::oPosition_offsetBigTileIndex_2_nPosition(Vec2 position, data::TileOffset offset) {
    return position +
           Vec2{(offset.dx - offset.dy) * m_SingleSize.width / 2, -(offset.dx + offset.dy) * m_SingleSize.height / 2};
}

Vec2 MapGrid::bigTileIndex_2_buildCenterPosition(Tile origin, const data::Map_Element& element) const {
    if (!has(origin)) return nowhere;
    const int side = std::max(data::footprintSide(element), 1);
    // `origin` is the lowest tile of the footprint. For a side of 3 the centre is 1.5 tile heights
    // above the bottom of that tile, which is the middle of the tile one step back on both axes.
    return bigTileIndex_2_position(origin) + Vec2{m_SingleSize.width / 2, side * m_SingleSize.height / 2};
}

Vec2 MapGrid::out_bigTileIndex_2_position(Tile bigTileIndex, Size contentSize) const {
    return corner(bigTileIndex, m_TileTotalCount,
                  {contentSize.width / m_TileTotalCount, contentSize.height / m_TileTotalCount});
}

Tile MapGrid::out_position_2_bigTileIndex(Vec2 position, Size contentSize) const {
    if (!diamondIn(contentSize).contains(position)) return {};
    // Undoes `corner`, measuring from the map's top in whole tile heights and widths. On a 400 x
    // 200 map with 4 tiles a side, (250, 150) gives down 1 and right 0.5, hence 1.5 and 0.5, which
    // is tile (1, 0).
    const double down = (contentSize.height - position.y) / (contentSize.height / m_TileTotalCount);
    const double right = (position.x - contentSize.width / 2) / (contentSize.width / m_TileTotalCount);
    const Tile tile{static_cast<int>(std::floor(down + right)), static_cast<int>(std::floor(down - right))};
    return has(tile) ? tile : Tile{};
}

int MapGrid::bigTileIndex_2_tileZOrder(Tile bigTileIndex) const {
    return has(bigTileIndex) ? zOrder(bigTileIndex, m_TileTotalCount) : -1;
}

int MapGrid::areaIndex_2_areaZOrder(Tile areaIndex) const {
    return within(areaIndex, m_AreaCount) ? zOrder(areaIndex, m_AreaCount) : -1;
}

Tile MapGrid::checkMove_bigTileIndex(Tile bigTileIndex) const {
    // The edge is one area measured in tiles, which matches the edge of 1 in
    // `checkMove_areaIndex`.
    return {keepInside(bigTileIndex.x, m_TileTotalCount, m_AreaSize),
            keepInside(bigTileIndex.y, m_TileTotalCount, m_AreaSize)};
}

Tile MapGrid::checkMove_areaIndex(Tile areaIndex) const {
    return {keepInside(areaIndex.x, m_AreaCount, 1), keepInside(areaIndex.y, m_AreaCount, 1)};
}

// A point on one of the outermost areas is moved, parallel to the map's edges, to the areas inside them.
Vec2 MapGrid::checkMove_position(Vec2 position) const {
    const Vec2 middle{m_MapContentSize.width / 2, m_MapContentSize.height / 2};
    // Half the width and height of the inner diamond; the extra 1 keeps the result off its border.
    // Both must be positive, so the map has to be larger than two areas.
    const double right = middle.x - m_AreaContentSize.width - 1, up = middle.y - m_AreaContentSize.height - 1;
    const double x = (position.x - middle.x) / right, y = (position.y - middle.y) / up;
    // In these units the diamond is where x + y and x - y both lie within -1 to 1, so each can be
    // clamped alone. The next line turns them back into x and y.
    const double rising = std::clamp(x + y, -1.0, 1.0), falling = std::clamp(x - y, -1.0, 1.0);
    return middle + Vec2{(rising + falling) / 2 * right, (rising - falling) / 2 * up};
}

RangeData MapGrid::createRangeData(const data::Map_Element& element, Tile origin) const {
    const data::Reach reach = data::territory(element);
    const int left = origin.x - reach.down, right = origin.x + reach.up;
    const int top = origin.y - reach.down, bottom = origin.y + reach.up;
    RangeData data;
    // Groups the tiles by area, each with its index inside that area and the side type that `mark`
    // turns into an image name.
    const auto put = [&](int x, int y, int tp) {
        data.areas[bigTileIndex_2_areaId({x, y})].push_back({bigTileIndex_2_areaTileIndex({x, y}), tp});
    };
    // Smallest x and y is the top corner on the screen; the types then run counterclockwise, with
    // odd ones for corners and even ones for the sides between. The loops leave out the corners. A
    // reach of 2 both ways gives 4 corners and 4 x 3 side tiles.
    put(left, top, 1);
    put(left, bottom, 3);
    put(right, bottom, 5);
    put(right, top, 7);
    for (int y = top + 1; y < bottom; ++y) put(left, y, 2);
    for (int x = left + 1; x < right; ++x) put(x, bottom, 4);
    for (int y = bottom - 1; y > top; --y) put(right, y, 6);
    for (int x = right - 1; x > left; --x) put(x, top, 8);
    return data;
}

std::string getImageNmaeWithSideTypeSelf(int tp) { return mark("1", tp); }
std::string getImageNmaeWithSideTypeOther(int tp) { return mark("2", tp); }
