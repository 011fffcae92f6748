/*
 * Moves the view over the map and keeps the areas around its middle loaded. The methods that go to
 * a tile, an area or a march turn it into a position and end in changePosition_Manual(), which has
 * no effect while the map isn't shown. When the view moves, onScroll() finds the tile in the
 * middle, and checkAndChangeArea() swaps areas only if that tile lies in another area than before.
 * It then draws the known elements again where needed and tells sync_ which areas are in view.
 */
#include "core/localization.h"
#include "data/land.h"
#include "game/world/AreaMap.h"
#include "game/world/MapLayer.h"
#include "game/world/MarchFigure.h"
#include "host/clock.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/openWindows.h"
#include "kit/playOn.h"

// The view of the map, and the nine areas that are loaded around it.

using stage::Vec2;

namespace {
constexpr double glide = 0.618, cloudTime = 0.5, farAway = 0.7;
}

// The offset that brings a map position to the middle of the view. For a view of 1000 by 600, zoom
// 0.5 and position (2000, 400) it is (500 - 1000, 300 - 200) = (-500, 100).
Vec2 MapLayer::offsetFor(Vec2 position) const {
    return Vec2{m_MapScroll->width() / 2, m_MapScroll->height() / 2} - position * m_MapScroll->zoom();
}

void MapLayer::changePosition_Manual(Vec2 position, bool isAnimation) {
    if (!shown()) return;
    const Vec2 offset = offsetFor(position);
    isAnimation ? m_MapScroll->moveTo(offset, glide, stage::exponentialOut) : m_MapScroll->setOffset(offset);
}

void MapLayer::changeBigTileIndex_Manual(Tile bigTileIndex, bool isAnimation) {
    const Tile tile = grid.checkMove_bigTileIndex(bigTileIndex);
    // If the grid has no such tile even after checkMove, the view stays where it is.
    if (grid.has(tile)) changePosition_Manual(grid.bigTileIndex_2_positionCenter(tile), isAnimation);
}

void MapLayer::changeAreaIndex_Manual(Tile areaIndex, bool isAnimation) {
    const Tile area = grid.checkMove_areaIndex(areaIndex);
    if (grid.areaIndex_2_areaId(area) != -1) changePosition_Manual(grid.areaIndex_2_positionCenter(area), isAnimation);
}

void MapLayer::offsetAddPosition_Manual(Vec2 delta) {
    changePosition_Manual(getPosition_CurrentLookAt() + delta, false);
}

void MapLayer::offsetAddBigTileIndex_Manual(Tile delta) {
    const Tile tile = getBigTileIndex_CurrentLookAt();
    changeBigTileIndex_Manual({tile.x + delta.x, tile.y + delta.y}, false);
}

void MapLayer::changePositionToQueue_Manual(const QueueServerData& march) {
    // A march that isn't drawn has no figure, and the view stays.
    if (const MarchFigure* figure = getTeamInterface(march.id)) changePosition_Manual(figure->position(), false);
}

void MapLayer::changeBigTileIndexAndOpenInterface_Manual(Tile bigTileIndex, bool isAnimation) {
    if (!shown()) return;
    changeBigTileIndex_Manual(bigTileIndex, isAnimation);
    // Kept as pending because the tile's area may not be ready yet: checkAndChangeArea() calls
    // processAutoOpenInterface() as well.
    m_WillOpenSmallMenuData = Pending{bigTileIndex, 2};
    processAutoOpenInterface();
}

void MapLayer::showWhatHappensAt(Vec2 position) {
    constexpr double wellInside = -250;
    const bool busy =
        windowHoldsPlayer() || getSmallMenu() || !m_Layers[m_InputNode]->children().empty() || m_MapScroll->dragging();
    // The negative reach shrinks the sight by 250 on each side, so a position near the rim counts
    // as out of sight and is brought to the middle. The view isn't taken from a player who is
    // dragging or has something open.
    if (!busy && !isInSight(position, wellInside)) changePosition_Manual(position, true);
}

void MapLayer::setMapScrollViewTouchEnabled(bool on) {
    if (shown()) m_MapScroll->setScrollable(on);
}

void MapLayer::playGoHome() {
    if (!shown()) return;
    // Set first, so that the movement starts from full size even if an earlier one hasn't ended.
    m_ChangeScaleNode->setScale(1);
    m_ChangeScaleNode->run(stage::scaleTo(cloudTime, farAway));
}

void MapLayer::playFromHomeComeBack() {
    if (!shown()) return;
    m_ChangeScaleNode->setScale(farAway);
    m_ChangeScaleNode->run(stage::scaleTo(cloudTime, 1));
}

// The castle may not be known yet: then the next two answers try again.
void MapLayer::playRebuild() { m_RebuildTries = showRebuilt() ? 0 : 2; }

bool MapLayer::showRebuilt() {
    // False means that nothing was played, either because the map isn't shown or because the
    // castle is unknown. playRebuild() then keeps its tries.
    const BuildServerData* castle = shown() ? sync_->getMyHomeBuildServerData() : nullptr;
    if (!castle) return false;
    const auto light = gameTools::LoadVelaAni("Effect_WorldMapBuildReborn");
    light->setPosition(endOf(castle->id, {castle->x, castle->y}));
    addAutoEffect(light);
    playAndGo(*light, "Animation1");
    return true;
}

// ---- where things are

Vec2 MapLayer::getPosition_CurrentLookAt() const { return shown() ? m_MapScroll->middle() : Vec2{}; }
Tile MapLayer::getBigTileIndex_CurrentLookAt() const {
    return shown() ? grid.position_2_bigTileIndex(getPosition_CurrentLookAt()) : Tile{};
}
Vec2 MapLayer::worldPosition_2_position(Vec2 worldPosition) const {
    return shown() ? m_MapScroll->content().toNode(worldPosition) : Vec2{};
}
Vec2 MapLayer::position_2_worldPosition(Vec2 position) const {
    return shown() ? m_MapScroll->content().toWorld(position) : Vec2{};
}
Vec2 MapLayer::getWorldPointInMapScrollView(Vec2 worldPosition) const {
    return shown() ? m_MapScroll->toNode(worldPosition) : Vec2{};
}
stage::Size MapLayer::getMapScrollViewSize() const { return shown() ? m_MapScroll->size() : stage::Size{}; }

// ---- when the view moves

void MapLayer::onScroll() {
    if (!shown()) return;
    m_DefaultScale = m_MapScroll->zoom();
    // Movement that comes from following a team doesn't count as scrolling by the player. Once set
    // here, the flag stays set.
    scrolled_ |= !followsTeam_;
    const Vec2 at = getPosition_CurrentLookAt();
    const Tile tile = grid.position_2_bigTileIndex(at);
    checkAndChangeArea(tile);
    onLookAt(tile, at);
}

// The player drags against the edge of the world. A notice says which edge, at most every two seconds.
void MapLayer::meetBoundary(Vec2 beyond) {
    const double now = host::clock::seconds();
    if (now - boundaryToldAt_ <= 2) return;
    boundaryToldAt_ = now;
    // 1 to 4: north-west, north-east, south-west, south-east. The view moves against the finger.
    const int side = (beyond.y < 0 ? 1 : 3) + (beyond.x < 0 ? 1 : 0);
    // A beyond of (5, -3) gives side 1, (-5, -3) gives 2, (5, 3) gives 3 and (-5, 3) gives 4.
    toast("worldmap_Boundary_" + std::to_string(side), Ctp::warning);
}

void MapLayer::checkAndChangeArea(Tile bigTileIndex) {
    // Near the edge of the world, zooming out would show the emptiness beyond it.
    const auto isInner = [this](int area) { return area >= 2 && area <= grid.m_AreaCount - 3; };
    // By isInner, the two outermost areas on each side of the world don't allow zooming: with 10
    // areas in a row, 2 to 7 do.
    const Tile middle = grid.bigTileIndex_2_areaIndex(bigTileIndex);
    const int id = grid.areaIndex_2_areaId(middle);
    // Outside the world the former nine areas stay. The same middle area ends here too, so that
    // ordinary scrolling inside an area costs no reload and no request.
    if (id == -1 || id == m_CurrentAreaIDs[centre]) return;
    m_MapScroll->setZoomable(isInner(middle.x) && isInner(middle.y));
    // Goes row by row: i = 0 is the neighbour at (-1, -1), i = 4 the middle itself, i = 8 the one
    // at (+1, +1). Neighbours outside the world get -1.
    for (int i = 0; i < 9; ++i)
        m_CurrentAreaIDs[i] = grid.areaIndex_2_areaId({middle.x - 1 + i % 3, middle.y - 1 + i / 3});
    // The entry must go together with its node, because areas_ holds plain pointers that area()
    // hands out.
    std::erase_if(areas_, [this](const auto& entry) {
        if (std::ranges::count(m_CurrentAreaIDs, entry.first)) return false;
        entry.second->remove();
        return true;
    });
    for (const int area : m_CurrentAreaIDs) {
        if (area == -1 || areas_.contains(area)) continue;
        const Tile index = grid.areaId_2_areaIndex(area);
        // The new variable hides the method land(), hence this->.
        auto land = std::make_shared<AreaMap>(grid, index, data::areaTemplateOf(this->land(), index.x, index.y));
        areas_[area] = m_Layers[m_BuildNode]->add(std::move(land), grid.areaIndex_2_areaZOrder(index));
    }
    // Elements of the new areas that are already known show at once.
    for (const auto& [element, build] : sync_->getCurrentAreaDatas().Map) checkSingleBuild_msgData(build);
    if (params.toldWhole) processAutoOpenInterface();  // on a battle map the next answer may be seconds away
    // The list may contain -1 for places outside the world.
    sync_->look({m_CurrentAreaIDs.begin(), m_CurrentAreaIDs.end()}, id);
    sync_->pacing.RequestSecondsAfter(0.3, MapPacing::m_Event_want::moveView);
}

// Null for an area that isn't loaded. Callers use this to skip tiles that can't be drawn now.
AreaMap* MapLayer::area(int areaId) const {
    const auto found = areas_.find(areaId);
    return found == areas_.end() ? nullptr : found->second;
}
