#pragma once
#include <array>
#include <unordered_map>
#include <vector>

#include "stage/node.h"
#include "stage/picture.h"
#include "state/map/mapGrid.h"

// Draws one area of a map: its ground and scenery, and the pieces of elements that stand on its tiles.
class AreaMap : public stage::Node {
public:
    AreaMap(const MapGrid& grid, Tile areaIndex, int templateNumber);

    // Tiles are counted inside the area, and `name` is an element's id. An element keeps its tiles while its pieces
    // aren't drawn.
    void occupy(Tile tile, long long name);
    void addCustomTile(stage::NodePtr piece, Tile tile);  // draws a piece of the element that has the tile
    void hideTileWithCustomName(long long name);          // removes its pieces
    void removeTileWithCustomName(long long name);        // removes its pieces and frees its tiles
    void addMark(const std::string& picture, Tile tile, long long name);  // part of a territory's edge
    void removeMarks(long long name);
    bool hasMarks(long long name) const { return marks_.contains(name); }

    long long getCustomName(Tile tile) const;  // the element that has the tile, or 0
    bool isScenery(Tile tile) const;           // scenery takes the tile
    stage::Node* piece(Tile tile) const;

private:
    void draw(stage::Canvas& canvas) override;
    struct Custom {
        long long name = 0;
        stage::Node* node = nullptr;
    };
    struct Thing {
        stage::PicturePtr picture;
        stage::Rect place;
    };
    static std::size_t at(Tile tile) { return static_cast<std::size_t>(tile.y * MapGrid::m_AreaSize + tile.x); }
    static stage::Vec2 point(double x, double y);  // the place of a corner between tiles
    static stage::Vec2 foot(Tile tile) { return point(tile.x + 1, tile.y + 1); }
    static Thing standing(const std::string& picture, stage::Vec2 foot);
    int order(Tile tile) const { return 2 * ((tile.x + tile.y) * MapGrid::m_AreaSize + tile.x); }

    stage::PicturePtr ground_;
    std::vector<Thing> growth_;  // plants and other low pictures, the farthest first
    std::array<bool, MapGrid::m_AreaSize * MapGrid::m_AreaSize> taken_{};
    std::array<Custom, MapGrid::m_AreaSize * MapGrid::m_AreaSize> pieces_{};
    std::unordered_map<long long, std::vector<Thing>> marks_;
};
