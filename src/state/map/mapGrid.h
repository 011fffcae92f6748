#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/worldmap.h"
#include "stage/geometry.h"

// A tile or an area of a map. (0, 0) is the top corner of the diamond; x grows towards the right corner, y towards the
// left one.
struct Tile {
    int x = -1, y = -1;  // (-1, -1): no tile
    bool operator==(const Tile&) const = default;
};

// A diamond on the ground, by its corners.
struct Diamond {
    stage::Vec2 posT, posL, posB, posR;
    bool contains(stage::Vec2 point) const;  // false for a point on an edge
};

// The edge of an alliance's territory, as marks on tiles.
struct RangeData {
    struct Piece {
        Tile ati;  // tile, counted inside its area
        int tp{};  // 1 top corner, 2 upper-left edge, 3 left corner ... 8 upper-right edge
    };
    std::map<int, std::vector<Piece>> areas;  // by areaId
};

// The geometry of one map. The world map and the two battle maps differ only in their numbers.
//
// The map is loaded in areas of 12 x 12 tiles. Places have these names:
// - `bigTileIndex`: a tile, counted over the whole map, as the server and the player know it
// - `areaIndex`: an area by column and row; `areaId`: the same as one number
// - `areaTileIndex`: a tile, counted inside its area
// - `position`: a point in the map's pixels; (0, 0) is the lower left corner of the box around the map
// A place off the map turns into (-1, -1) or -1.
class MapGrid {
public:
    constexpr MapGrid(int areas, double angle) : m_AreaCount(areas), m_Angle(angle) {}

    static constexpr stage::Size m_SingleSize{256, 128}, m_SingleSizeHalf{128, 64};  // the box around one tile
    static constexpr int m_AreaSize = 12;                                            // tiles along a side
    static constexpr stage::Size m_AreaContentSize{3072, 1536};
    static constexpr stage::Size m_ViewOffset{100, 100};               // the view is that much larger than the screen
    static constexpr double m_SingleHypotenuseLength = 143.108350559;  // length of a tile's edge, in pixels
    static constexpr double m_HypotenuseAngle = 26.565051177;  // degrees between a tile's edge and the horizontal
    static constexpr double m_SinVar = 0.4472135955, m_CosVar = 0.894427191, m_TanVar = 0.5;

    int m_AreaCount;                                  // areas along a side
    double m_Angle;                                   // degrees by which the ground is tilted backwards
    int m_TileTotalCount = m_AreaSize * m_AreaCount;  // tiles along a side
    stage::Size m_MapContentSize{m_SingleSize.width * m_TileTotalCount, m_SingleSize.height* m_TileTotalCount};
    Diamond m_MpaParallelogram = diamondIn(m_MapContentSize);

    bool has(Tile bigTileIndex) const { return within(bigTileIndex, m_TileTotalCount); }

    // ---- from one kind of place to another
    int areaIndex_2_areaId(Tile areaIndex) const;
    Tile areaId_2_areaIndex(int areaId) const;
    Tile bigTileIndex_2_areaIndex(Tile bigTileIndex) const;
    Tile bigTileIndex_2_areaTileIndex(Tile bigTileIndex) const;
    Tile areaTileIndex_2_bigTileIndex(Tile areaIndex, Tile areaTileIndex) const;
    int bigTileIndex_2_areaId(Tile bigTileIndex) const {
        return areaIndex_2_areaId(bigTileIndex_2_areaIndex(bigTileIndex));
    }

    // ---- to pixels and back. The `position` of a tile or an area is the lower left corner of the box around it
    stage::Vec2 bigTileIndex_2_position(Tile bigTileIndex) const;
    stage::Vec2 bigTileIndex_2_positionCenter(Tile bigTileIndex) const;
    stage::Vec2 areaIndex_2_position(Tile areaIndex) const;
    stage::Vec2 areaIndex_2_positionCenter(Tile areaIndex) const;
    Tile position_2_bigTileIndex(stage::Vec2 position) const;
    static stage::Vec2 oPosition_offsetBigTileIndex_2_nPosition(stage::Vec2 position, data::TileOffset offset);
    // The middle of the ground that an element covers. Its origin is its lowest tile.
    stage::Vec2 bigTileIndex_2_buildCenterPosition(Tile origin, const data::Map_Element& element) const;

    // Places on a picture of the whole map that is as large as `contentSize`.
    stage::Vec2 out_bigTileIndex_2_position(Tile bigTileIndex, stage::Size contentSize) const;
    Tile out_position_2_bigTileIndex(stage::Vec2 position, stage::Size contentSize) const;

    // ---- drawing order: nearer tiles and areas have greater numbers
    int bigTileIndex_2_tileZOrder(Tile bigTileIndex) const;
    int areaIndex_2_areaZOrder(Tile areaIndex) const;

    // ---- The middle of the view never lies on the outermost areas. These functions move a place inwards. The value
    // for "no place" (below 0) stays as it is.
    Tile checkMove_bigTileIndex(Tile bigTileIndex) const;
    Tile checkMove_areaIndex(Tile areaIndex) const;
    stage::Vec2 checkMove_position(stage::Vec2 position) const;

    // The marks around an element's territory.
    RangeData createRangeData(const data::Map_Element& element, Tile origin) const;

private:
    static constexpr Diamond diamondIn(stage::Size box) {
        return {{box.width / 2, box.height}, {0, box.height / 2}, {box.width / 2, 0}, {box.width, box.height / 2}};
    }
    static constexpr bool within(Tile tile, int count) {
        return tile.x >= 0 && tile.y >= 0 && tile.x < count && tile.y < count;
    }
    static stage::Vec2 corner(Tile tile, int count, stage::Size box);
};

inline constexpr MapGrid worldGrid{103, -15}, battleGrid{7, 0};

// The picture of a mark around a territory, by RangeData::Piece::tp; "" for an unknown number.
std::string getImageNmaeWithSideTypeSelf(int tp);   // the player's alliance
std::string getImageNmaeWithSideTypeOther(int tp);  // another alliance
