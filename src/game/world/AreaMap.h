#pragma once
#include <array>
#include <unordered_map>
#include <vector>

#include "stage/node.h"
#include "stage/picture.h"
#include "state/map/mapGrid.h"

// The land of one area, with what is put on its tiles at run time.
class AreaMap : public stage::Node {
public:
    AreaMap(const MapGrid& grid, Tile areaIndex, int templateNumber);

    // What stands on a tile carries the name of its owner: an element's id. Tiles count inside the area. The element
    // has its tiles even while its pieces aren't drawn.
    void occupy(Tile tile, long long name);
    void addCustomTile(stage::NodePtr piece, Tile tile);                  // of the element that has the tile
    void hideTileWithCustomName(long long name);                          // takes the pieces away
    void removeTileWithCustomName(long long name);                        // and gives the tiles up
    void addMark(const std::string& picture, Tile tile, long long name);  // the edge of a territory, on the ground
    void removeMarks(long long name);
    bool hasMarks(long long name) const { return marks_.contains(name); }

    long long getCustomName(Tile tile) const;  // whose piece stands there; 0: nobody's
    bool isScenery(Tile tile) const;           // the land itself takes that tile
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
    static stage::Vec2 point(double x, double y);  // where that corner of tiles lies
    static stage::Vec2 foot(Tile tile) { return point(tile.x + 1, tile.y + 1); }
    static Thing standing(const std::string& picture, stage::Vec2 foot);
    int order(Tile tile) const { return 2 * ((tile.x + tile.y) * MapGrid::m_AreaSize + tile.x); }

    stage::PicturePtr ground_;
    std::vector<Thing> growth_;  // the further ones first
    std::array<bool, MapGrid::m_AreaSize * MapGrid::m_AreaSize> taken_{};
    std::array<Custom, MapGrid::m_AreaSize * MapGrid::m_AreaSize> pieces_{};
    std::unordered_map<long long, std::vector<Thing>> marks_;
};
