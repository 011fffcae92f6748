/*
 * Turns records of elements and marches into nodes on the map's layers. addSingleBuild_msgData()
 * only reserves tiles and notes the element's middle and reach in m_Elements; lookAround()
 * compares these with the sight and calls show() or hide(). Territories are kept in
 * m_CurrentRanges, so that their marks can be drawn again in areas that load later. Marches skip
 * this test of the sight: their line and figure are made as soon as they are added.
 */
#include "core/display.h"
#include "data/tables.h"
#include "game/world/AreaMap.h"
#include "game/world/MapLayer.h"
#include "game/world/MarchTroops.h"
#include "game/world/mapElementDisplay.h"
#include "kit/airBox.h"

// Draws elements and marches as the server's news comes in. Everything that is drawn for a record can be found by the
// record's id, so it can be removed even if a newer record has other fields.

using stage::Node, stage::NodePtr, stage::Rect, stage::Vec2;
using Kind = data::m_MapOriginType;

namespace {

constexpr int othersTag = 1;  // tag of lines and figures that the player can hide

std::string nameOf(long long id) { return std::to_string(id); }

void put(Node& layer, NodePtr node, long long id, int z) {
    // A null node means that there is nothing to draw in this layer.
    if (!node) return;
    node->setName(nameOf(id));
    layer.add(std::move(node), z);
}

void take(Node& layer, long long id) {
    // Removes one node, so an element must be hidden before it is shown again, or a second node of
    // the same name would stay behind.
    if (Node* old = layer.child(nameOf(id))) old->remove();
}

}  // namespace

// Gives an element its tiles. Its pictures are made when it comes near the view.
void MapLayer::addSingleBuild_msgData(const BuildServerData& build) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!row)
        return g_airBox->show("can not found map_element_id : " + std::to_string(build.map_element_id), Ctp::error);
    const Tile origin{build.x, build.y};
    for (const data::TileOffset offset : row->x_y) {
        const Tile tile{origin.x + offset.dx, origin.y + offset.dy};
        // An element at the border of areas has tiles in more than one. Tiles in areas that aren't
        // loaded are left out here, and checkSingleBuild_msgData() makes up for it once they are.
        if (AreaMap* land = area(grid.bigTileIndex_2_areaId(tile)))
            land->occupy(grid.bigTileIndex_2_areaTileIndex(tile), build.id);
    }
    constexpr double plates = 200;
    // The reach is measured from the middle: with range 2 and a footprint side of 3 it is 2 * 2 +
    // 3 = 7 half tile widths, plus 200 for the plates.
    const int tiles = 2 * row->range + data::footprintSide(*row);
    m_Elements[build.id] = {grid.bigTileIndex_2_buildCenterPosition(origin, *row),
                            tiles * MapGrid::m_SingleSizeHalf.width + plates};
    // Makes the next lookAround() go through the elements even if the view hasn't moved.
    m_HasNews = true;
    if (row->origin_id == Kind::guild_fort && area(grid.bigTileIndex_2_areaId(origin))) addRange(build, *row);
}

void MapLayer::removeSingleBuild_msgData(const BuildServerData& build) {
    const auto known = m_Elements.find(build.id);
    if (known == m_Elements.end()) return;
    // The areas remove only the pieces on their tiles. The title and the effects are in layers of
    // their own and need hide().
    if (known->second.drawn) hide(build.id);
    // Goes through all loaded areas by id and not by the record's tiles, which may differ from
    // those that were occupied.
    for (const auto& [id, land] : areas_) land->removeTileWithCustomName(build.id);
    m_Elements.erase(known);
    removeRange(build.id);
}

// Draws elements that have come near the view, and removes the pictures of those that have left it.
void MapLayer::lookAround() {
    if (!shown()) return;
    const Rect screen{g_display->left, g_display->bottom, g_display->visibleSize.width, g_display->visibleSize.height};
    const Vec2 corners[] = {
        {screen.x, screen.y}, {screen.right(), screen.y}, {screen.x, screen.top()}, {screen.right(), screen.top()}};
    // The smallest upright rectangle in map positions that holds all four corners of the screen,
    // so the tests of the sight need no regard for zoom or scale.
    Vec2 least = worldPosition_2_position(corners[0]), most = least;
    for (const Vec2 corner : corners) {
        const Vec2 at = worldPosition_2_position(corner);
        least = {std::min(least.x, at.x), std::min(least.y, at.y)};
        most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    const Rect sight{least.x, least.y, most.x - least.x, most.y - least.y};
    // Nothing moved and nothing was added, so the result would be the same.
    if (sight == m_Sight && !m_HasNews) return;
    m_Sight = sight;
    m_HasNews = false;

    constexpr double slack = 300;  // keeps elements at the rim from being made and removed in turn
    const auto& builds = sync_->getCurrentAreaDatas().Map;
    for (auto& [id, element] : m_Elements) {
        // An element with reach 500 is drawn when its middle is less than 500 outside the sight,
        // and removed only at 800 or more.
        if (isInSight(element.middle, element.reach + (element.drawn ? slack : 0)) == element.drawn) continue;
        element.drawn = !element.drawn;
        if (!element.drawn)
            hide(id);
        else if (const auto build = builds.find(id); build != builds.end())
            show(build->second);
    }
}

// A positive reach widens the sight on every side, a negative one narrows it.
bool MapLayer::isInSight(Vec2 position, double reach) const {
    return position.x > m_Sight.x - reach && position.x < m_Sight.right() + reach && position.y > m_Sight.y - reach &&
           position.y < m_Sight.top() + reach;
}

void MapLayer::show(const BuildServerData& build) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!row) return;
    const Tile origin{build.x, build.y};
    int piece = 0;
    for (const data::TileOffset offset : row->x_y) {
        // Counts skipped tiles too, so a piece keeps its number whichever areas are loaded. If the
        // second of three tiles is in an area that isn't loaded, pieces 0 and 2 are made.
        const int number = piece++;
        const Tile tile{origin.x + offset.dx, origin.y + offset.dy};
        if (AreaMap* land = area(grid.bigTileIndex_2_areaId(tile)))
            land->addCustomTile(createBody(number, build, *row), grid.bigTileIndex_2_areaTileIndex(tile));
    }
    // The title and the effects belong to the origin tile and appear only if its area is loaded,
    // even when other tiles have been drawn.
    if (!area(grid.bigTileIndex_2_areaId(origin))) return;
    const int z = grid.bigTileIndex_2_tileZOrder(origin);
    ElementDress dress = createDress(build, *row);
    // Must come before put() takes dress.top away. An element whose range is being shown gets it
    // back when it is drawn again.
    if (build.id == m_ShownRange) worldMapLayer_buildEffect::showRange(dress.top.get(), true);
    put(*m_Layers[m_BuildTitleNode], std::move(dress.title), build.id, z);
    put(*m_Layers[m_BuildEffectNode], std::move(dress.low), build.id, z);
    put(*m_Layers[m_BuildEffectMidNode], std::move(dress.mid), build.id, z);
    put(*m_Layers[m_BuildEffectTopNode], std::move(dress.top), build.id, z);
}

NodePtr MapLayer::createBody(int piece, const BuildServerData& build, const data::Map_Element& row) {
    return std::make_shared<ElementBody>(piece, row, build);
}

// Gives no title and no effects; put() skips the null nodes.
ElementDress MapLayer::createDress(const BuildServerData&, const data::Map_Element&) { return {}; }

void MapLayer::hide(long long element) {
    // The element keeps its tiles, so show() can put the pieces back without a new occupy().
    for (const auto& [id, land] : areas_) land->hideTileWithCustomName(element);
    for (const Layer layer : {m_BuildTitleNode, m_BuildEffectNode, m_BuildEffectMidNode, m_BuildEffectTopNode})
        take(*m_Layers[layer], element);
}

// An element loses its pieces when its area is unloaded for a while, or when another element takes one of its tiles.
// Such an element is drawn again.
void MapLayer::checkSingleBuild_msgData(const BuildServerData& build) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!row) return;
    for (const data::TileOffset offset : row->x_y) {
        const Tile tile{build.x + offset.dx, build.y + offset.dy};
        const AreaMap* land = area(grid.bigTileIndex_2_areaId(tile));
        // One tile with another name is enough to remove the element and add it anew with all its
        // tiles. Tiles in areas that aren't loaded prove nothing and are passed over.
        if (!land || land->getCustomName(grid.bigTileIndex_2_areaTileIndex(tile)) == build.id) continue;
        removeSingleBuild_msgData(build);
        return addSingleBuild_msgData(build);
    }
    // Reached only if the element still has its loaded tiles. Its territory may extend into an
    // area that has just been loaded, and drawRange() fills in only what is missing.
    if (const auto range = m_CurrentRanges.find(build.id); range != m_CurrentRanges.end())
        drawRange(build.id, range->second.data, range->second.own);
}

// ---- territories

void MapLayer::addRange(const BuildServerData& build, const data::Map_Element& row) {
    const bool own = side().shares(build);
    // The range is stored whole, including the parts in areas that aren't loaded yet.
    const Range& range = m_CurrentRanges[build.id] = {grid.createRangeData(row, {build.x, build.y}), own};
    drawRange(build.id, range.data, own);
}

void MapLayer::drawRange(long long element, const RangeData& range, bool own) {
    for (const auto& [areaId, pieces] : range.areas) {
        AreaMap* land = area(areaId);
        // addMark() appends without looking for duplicates, so an area that already has this
        // element's marks must be skipped.
        if (!land || land->hasMarks(element)) continue;
        for (const RangeData::Piece& piece : pieces)
            land->addMark(own ? getImageNmaeWithSideTypeSelf(piece.tp) : getImageNmaeWithSideTypeOther(piece.tp),
                          piece.ati, element);
    }
}

void MapLayer::removeRange(long long element) {
    // Most elements may have no territory; then there are no marks to look for.
    if (!m_CurrentRanges.erase(element)) return;
    for (const auto& [id, land] : areas_) land->removeMarks(element);
}

// ---- marches

// One end of a march: the middle of the element there, or of the tile if that is open land.
Vec2 MapLayer::endOf(long long element, Tile tile) const {
    const auto& ends = sync_->getCurrentQueueDatas().MapElement;
    const auto& builds = sync_->getCurrentAreaDatas().Map;
    // The queue's own elements are asked first, then those of the loaded areas. If neither knows
    // the id, row stays 0.
    int row = 0;
    if (const auto end = ends.find(element); end != ends.end())
        row = end->second.map_element_id;
    else if (const auto build = builds.find(element); build != builds.end())
        row = build->second.map_element_id;
    const data::Map_Element* kind = g_data->map_element.find(row);
    // Scenery counts as open land, as does an element without a row in the table.
    if (!kind || kind->origin_id == Kind::scenery) return grid.bigTileIndex_2_positionCenter(tile);
    return grid.bigTileIndex_2_buildCenterPosition(tile, *kind);
}

void MapLayer::addSingleQueueDisplay(const QueueServerData& march) {
    // Both ends must be on the grid, or there is no way to draw.
    if (!params.marches.isNeedLine(march) || !grid.has({march.from_x, march.from_y}) ||
        !grid.has({march.to_x, march.to_y}))
        return;
    const MarchWay way{endOf(march.from_map_id, {march.from_x, march.from_y}),
                       endOf(march.to_map_id, {march.to_x, march.to_y})};
    Node& layer = *m_Layers[m_QueueMoveNode];
    const bool about = isAboutSelfQueue(*this, march);
    // Hides the put() above within this method. Only the marches of others get the tag, and they
    // start visible or hidden according to the player's last choice.
    const auto put = [&](NodePtr node, const char* name, int z) {
        if (!node) return;
        if (!about) node->setTag(othersTag);
        node->setVisible(about || othersShown_);
        node->setName(name + nameOf(march.id));
        layer.add(std::move(node), z);
    };
    put(createLine(march, way), "line", 1);
    // The figure has the higher z and so stands over the line.
    put(MarchFigure::create(*this, march, way, createTroops(march, way)), "team", 2);
}

NodePtr MapLayer::createLine(const QueueServerData& march, const MarchWay& way) {
    return worldMapLayer_line::create(*this, march, way);
}

MarchTroops MapLayer::createTroops(const QueueServerData& march, const MarchWay& way) {
    return worldMapLayer_teamDisplay::create(*this, march, way);
}

void MapLayer::removeSingleQueueDisplay(const QueueServerData& march) {
    // Looks for both names by id alone, without asking isNeedLine() again, so a march is removed
    // even if it would no longer be drawn.
    for (const char* name : {"line", "team"})
        if (Node* old = m_Layers[m_QueueMoveNode]->child(name + nameOf(march.id))) old->remove();
}

void MapLayer::setOthersArmyShow(bool visible) {
    // Stored even while the map isn't shown, because marches added later read it.
    othersShown_ = visible;
    if (!shown()) return;
    for (const NodePtr& node : m_Layers[m_QueueMoveNode]->children())
        if (node->tag() == othersTag) node->setVisible(visible);
}

MarchFigure* MapLayer::getTeamInterface(long long march) const {
    // Null if the march has no figure or if the node of that name is of another class.
    return shown() ? dynamic_cast<MarchFigure*>(m_Layers[m_QueueMoveNode]->child("team" + nameOf(march))) : nullptr;
}

stage::Node* MapLayer::figureOf(long long march) const { return getTeamInterface(march); }

// Null while the element isn't drawn or has nothing in this layer, so the result mustn't be kept:
// hide() removes the node.
Node* MapLayer::getBuildTopEffectNode(long long element) const {
    return shown() ? m_Layers[m_BuildEffectTopNode]->child(nameOf(element)) : nullptr;
}
Node* MapLayer::getBuildTitleNode(long long element) const {
    return shown() ? m_Layers[m_BuildTitleNode]->child(nameOf(element)) : nullptr;
}

void MapLayer::addAutoEffect(NodePtr node, int z) {
    // While the map isn't shown, the effect isn't added anywhere.
    if (shown()) m_Layers[m_AutoEffectNode]->add(std::move(node), z);
}
