/*
 * Fills an area from its template and keeps track of which element holds which tile. Ground,
 * plants and marks are painted by draw(), while scenery and the pieces of elements are child nodes
 * ordered by tile. An element must occupy() a tile before addCustomTile() puts a piece there,
 * because hiding and removing find pieces by the name that occupy() stores.
 */
#include "game/world/AreaMap.h"

#include <algorithm>

#include "data/land.h"
#include "stage/canvas.h"
#include "stage/widgets/image.h"

using stage::Rect, stage::Vec2;

AreaMap::AreaMap(const MapGrid& grid, Tile areaIndex, int templateNumber) {
    setSize(MapGrid::m_AreaContentSize);
    setPosition(grid.areaIndex_2_position(areaIndex));
    setTag(grid.areaIndex_2_areaId(areaIndex));
    const AreaTemplate& land = data::areaTemplate(templateNumber);
    if (!land.ground.empty()) ground_ = stage::picture(land.ground);
    for (const auto& plant : land.growth) growth_.push_back(standing(plant.picture, point(plant.x, plant.y)));
    for (const auto& thing : land.layer_1) {
        const Tile tile{thing.x, thing.y};
        // Template entries outside the area are skipped, since at() doesn't check its index.
        if (std::min(tile.x, tile.y) < 0 || std::max(tile.x, tile.y) >= MapGrid::m_AreaSize) continue;
        taken_[at(tile)] = true;
        if (thing.picture.empty()) continue;  // a larger picture in front covers this tile
        auto* scenery = add(std::make_shared<stage::Image>(thing.picture), order(tile));
        scenery->setAnchor(0.5, 0);
        scenery->setPosition(foot(tile));
    }
}

// Corner (0, 0) is the top middle of the area. A step in x goes half a tile right and down, a step
// in y half a tile left and down.
Vec2 AreaMap::point(double x, double y) {
    constexpr stage::Size area = MapGrid::m_AreaContentSize, half = MapGrid::m_SingleSizeHalf;
    return {area.width / 2 + (x - y) * half.width, area.height - (x + y) * half.height};
}

AreaMap::Thing AreaMap::standing(const std::string& picture, Vec2 foot) {
    const auto shown = stage::picture(picture);
    return {shown, {foot.x - shown->size.width / 2, foot.y, shown->size.width, shown->size.height}};
}

void AreaMap::draw(stage::Canvas& canvas) {
    if (ground_) canvas.picture(ground_, {0, 0, width(), height()});
    // Later pictures cover earlier ones, so marks lie over plants and plants over the ground.
    for (const Thing& plant : growth_) canvas.picture(plant.picture, plant.place);
    for (const auto& [name, marks] : marks_)
        for (const Thing& mark : marks) canvas.picture(mark.picture, mark.place);
}

void AreaMap::occupy(Tile tile, long long name) {
    Custom& custom = pieces_[at(tile)];
    if (custom.node) custom.node->remove();
    // The new owner replaces the old one and starts without a piece.
    custom = {name};
}

void AreaMap::addCustomTile(stage::NodePtr piece, Tile tile) {
    piece->setPosition(foot(tile));
    Custom& custom = pieces_[at(tile)];
    if (custom.node) custom.node->remove();
    custom.node = add(std::move(piece), order(tile));
}

void AreaMap::hideTileWithCustomName(long long name) {
    // The name stays, so the element can be drawn again. The pointer is cleared because the node
    // is gone.
    for (Custom& custom : pieces_)
        if (custom.name == name && custom.node) std::exchange(custom.node, nullptr)->remove();
}

void AreaMap::addMark(const std::string& picture, Tile tile, long long name) {
    marks_[name].push_back(standing(picture, foot(tile)));
}

void AreaMap::removeTileWithCustomName(long long name) {
    for (Custom& custom : pieces_) {
        if (custom.name != name) continue;
        if (custom.node) custom.node->remove();
        // Sets the name back to 0, which marks a free tile.
        custom = {};
    }
}

void AreaMap::removeMarks(long long name) { marks_.erase(name); }

long long AreaMap::getCustomName(Tile tile) const { return pieces_[at(tile)].name; }
bool AreaMap::isScenery(Tile tile) const { return taken_[at(tile)]; }
stage::Node* AreaMap::piece(Tile tile) const { return pieces_[at(tile)].node; }
