/*
 * Builds the node tree of a map, keeps the table through which other code reaches the maps, and
 * passes queries about records on to sync_. create() clears the old state, makes sync_, builds the
 * tree, then places the view and asks for data; from there the root's timers and frame callback
 * keep the map current. When the root is cleaned, forget() empties the state again. A null m_Root
 * or sync_ tells the other methods that no map is shown.
 */
#include "game/world/MapLayer.h"

#include "core/display.h"
#include "core/sceneManager.h"
#include "doors/entry.h"
#include "doors/frame.h"
#include "game/world/mapWidgets.h"
#include "host/clock.h"
#include "kit/gameTools.h"
#include "stage/director.h"
#include "stage/textures.h"

using stage::Node, stage::Size, stage::Vec2;

namespace {
// A map enters its slot when constructed and leaves it when destroyed. Constant initialization
// makes the array ready before the constructor of any global object could write to it.
constinit std::array<MapLayer*, m_MapEnum::citybattle + 1> maps{};  // by m_MapEnum
}

// The map must have been constructed: at() throws for a number outside the array, but an empty
// slot isn't checked.
ArmyMap& armyMap(int map) { return *maps.at(map); }

// Any status below m_MapEnum::world is taken as the world map.
ArmyMap& currentMap() { return armyMap(std::max<int>(changeMapScene::getCurrentMapStatus(), m_MapEnum::world)); }

MapLayer::MapLayer(int map) : ArmyMap(map) {
    maps.at(map) = this;
    forget();
}
MapLayer::~MapLayer() { maps.at(params.map) = nullptr; }

const BuildServerData* MapLayer::getBuildServerData_originBigTileIndex(Tile origin) const {
    return sync_ ? sync_->getBuildServerData_originBigTileIndex(origin) : nullptr;
}

const QueueServerData* MapLayer::getSelfQueueDoing_bigTileIndex_queueType(long long toMapId, int queueType) const {
    return sync_ ? sync_->getSelfQueueDoing_bigTileIndex_queueType(toMapId, queueType) : nullptr;
}

const QueueServerData* MapLayer::getQueueServerData_armyId(long long armyId) const {
    return sync_ ? sync_->getQueueServerData_armyId(armyId) : nullptr;
}

// ---- building

namespace {

constexpr double leastZoom = 0.55, mostZoom = 1.4;
constexpr double keepTextures = 30;  // seconds between two releases of textures that are no longer drawn

// Adds a layer as large as the map, so that its children can use the map's positions.
Node* cover(Node& parent, Size size, int z) {
    auto layer = std::make_shared<Node>();
    layer->setSize(size);
    return parent.add(std::move(layer), z);
}

std::shared_ptr<Node> screenSized() {
    auto node = std::make_shared<Node>();
    node->setSize(g_display->size);
    node->setAnchor(0.5, 0.5);
    node->setPosition(g_display->center);
    return node;
}

}  // namespace

stage::NodePtr MapLayer::create(Tile bigTileIndex) {
    forget();
    gameTools::loadMapSheets();
    sync_ = std::make_unique<MapSync>(params, static_cast<MapDrawer&>(*this));

    const auto root = std::make_shared<Node>();
    m_Root = root.get();
    // buildTree() adds to m_Root and fills m_Layers, which listenToTouches() dereferences, so
    // these steps can't be swapped.
    buildTree();
    listenToTouches();
    root->eachFrame([this](double) { lookAround(); });
    root->entered.on([] { g_gameStateManager->tryNoticeFirstInGame(); });
    root->every(0.5, [this] {
        if (sync_) sync_->update();
    });
    root->every(keepTextures, [] { stage::releaseIdleTextures("worldmap/"); });
    // If create() runs again before the old root is cleaned, m_Root already points to the new one.
    // Comparing it with the captured pointer keeps the old root's end from wiping the new map's
    // state.
    root->cleaned.on([this, root = m_Root] {
        if (m_Root == root) forget();
    });
    boundaryToldAt_ = host::clock::seconds();
    onCreate(*root);

    changeBigTileIndex_Manual(
        grid.has(bigTileIndex) ? bigTileIndex : Tile{grid.m_TileTotalCount / 2, grid.m_TileTotalCount / 2}, false);
    onScroll();
    requestMapAllData_Manual();
    stage::director().countNoTimeForNextStep();
    onCreated();
    return root;
}

// Drops the node pointers without deleting anything, as the tree owns the nodes. The chosen zoom
// and othersShown_ are left alone, so they carry over to the next create().
void MapLayer::forget() {
    sync_.reset();
    m_Root = m_ChangeScaleNode = nullptr;
    m_LoadingImage = nullptr;
    m_PerspectiveNode = nullptr;
    m_MapScroll = nullptr;
    m_Layers = {};
    m_CurrentAreaIDs.fill(-1);
    areas_.clear();
    m_Elements.clear();
    m_Sight = {};
    m_HasNews = false;
    m_CurrentRanges.clear();
    m_WillOpenSmallMenuData.reset();
    m_RebuildTries = 0;
    m_ShownRange = 0;
    followsTeam_ = false;
    pointedAt_.reset();
}

void MapLayer::buildTree() {
    const auto middle = screenSized();
    m_ChangeScaleNode = m_Root->add(middle, 1);

    m_PerspectiveNode = m_ChangeScaleNode->make<stage::TiltedPlane>(grid.m_Angle);
    m_PerspectiveNode->setSize(g_display->size);

    // The ground is tilted, so the view has to be larger than the screen to fill the screen's upper corners.
    const Size spare = MapGrid::m_ViewOffset;
    m_MapScroll = m_PerspectiveNode->make<stage::MapView>(
        Size{g_display->visibleSize.width + spare.width, g_display->visibleSize.height + spare.height});
    // Half of the extra width goes to the left, but only 0.382 of the extra height goes below.
    // With a spare of 200 by 100, the view starts 100 further left and 38.2 lower, which leaves
    // 61.8 above.
    m_MapScroll->setPosition(g_display->left - spare.width * 0.5, g_display->bottom - spare.height * 0.382);
    m_MapScroll->setContentSize(grid.m_MapContentSize);
    m_MapScroll->setLimit([this](Vec2 point) { return grid.checkMove_position(point); });
    m_MapScroll->setFullScreenTouch(true);
    m_MapScroll->setZoomRange(leastZoom, mostZoom);
    m_MapScroll->setZoom(m_DefaultScale, {0, 0});

    // The order of the Layer enum is the drawing order: m_BuildNode gets z 1 and m_InputNode, the
    // last, gets z 11.
    for (int i = 0; i < layers; ++i) m_Layers[i] = cover(m_MapScroll->content(), grid.m_MapContentSize, i + 1);

    m_LoadingImage = m_Root->add(std::make_shared<MapLoading>(), 2);
    // Connected after the layers exist, so nothing in the setup above can trigger onScroll() too
    // early.
    m_MapScroll->changed.on([this] { onScroll(); });
    m_MapScroll->atLimit.on([this](Vec2 beyond) { meetBoundary(beyond); });
}

void MapLayer::showLoading(bool loading) {
    if (m_LoadingImage) m_LoadingImage->show(loading);
}

void MapLayer::onMapUpdate(const Value&) {
    // Opening is tried before the answer is counted, so the last permitted answer still gets its
    // try. With wantTryCount at 2, the first answer lowers it to 1, and the second tries once more
    // before the wait is dropped.
    processAutoOpenInterface();
    countAnswer();
}

void MapLayer::requestMapAllData_Manual(bool isAsync) {
    if (sync_) sync_->requestMapAllData(isAsync);
    lookAround();
}
void MapLayer::forceRequestMapAllDataAndUpdateShow_Manual() {
    if (sync_) sync_->forceRequestMapAllDataAndUpdateShow();
    lookAround();
}
const AreaDatas& MapLayer::getCurrentAreaDatas() const {
    // Static because a reference to it is returned and has to outlive the call.
    static const AreaDatas none;
    return sync_ ? sync_->getCurrentAreaDatas() : none;
}
const QueueDatas& MapLayer::getCurrentQueueDatas() const {
    static const QueueDatas none;
    return sync_ ? sync_->getCurrentQueueDatas() : none;
}
