#include "core/musicManager.h"
#include "core/versionConfig.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/world/AreaMap.h"
#include "game/world/MapLayer.h"
#include "game/world/MarchFigure.h"
#include "game/world/mapElementDisplay.h"
#include "game/world/mapMenus.h"
#include "kit/gameTools.h"
#include "kit/msgBox.h"
#include "kit/ui.h"
#include "state/war/siegeRoles.h"

// Taps on the map, and the rings that they open.

using stage::Answer, stage::Touch, stage::Vec2;
using Kind = data::m_MapOriginType;

namespace {

constexpr int landSound = 5000037;
constexpr double maskTime = 1.5;

// A blinking light on the tiles of an element; on one tile if `row` is null.
NodePtr highlight(const MapGrid& grid, Tile origin, const data::Map_Element* row) {
    auto mask = std::make_shared<Node>();
    static const std::vector<data::TileOffset> single{{0, 0}};
    for (const data::TileOffset offset : row ? row->x_y : single) {
        auto* tile = mask->make<Image>("worldmap_image_tile.png");
        tile->setPosition(grid.bigTileIndex_2_position({origin.x + offset.dx, origin.y + offset.dy}));
    }
    mask->run(stage::forEver(stage::sequence({stage::fadeTo(0.5, 127), stage::fadeTo(0.5, 255)})));
    return mask;
}

}  // namespace

// If the map has moved since the finger came down, lifting the finger does nothing.
void MapLayer::listenToTouches() {
    const auto tapped = [this](auto act) {
        return [this, act](const Touch& touch) {
            if (!scrolled_) act(touch);
        };
    };
    const auto comesDown = [this](const Touch&) {
        scrolled_ = false;
        return Answer::watch;
    };
    const auto takesOver = [this](const Touch&) {
        m_WillOpenSmallMenuData.reset();
        return Answer::watch;
    };
    const auto tapTile = [this](const Touch& touch) {
        const Tile tile = tappedTile(touch.place);
        if (grid.has(tile)) onClickBigTileIndex(tile);
    };
    m_Layers[m_InputNode]->onTouch(
        {.begin = comesDown, .end = tapped([this](const Touch&) { closeInputMenu(); }), .watches = true});
    m_Layers[m_MenuNode]->onTouch(
        {.begin = takesOver, .end = tapped([this](const Touch&) { closeSmallMenu(); }), .watches = true});
    m_Layers[m_MenuNode]->onBackKey([this] {
        if (!getSmallMenu()) return false;
        if (!g_guideManager->getLastShowStep()) closeSmallMenu();
        return true;
    });
    // An arrow points at a target. A tap there means the target, even if an army marches over it.
    const auto isShownTarget = [this](const Touch& touch) {
        const auto tile = pointedAt_ ? getTileData_bigTileIndex(tappedTile(touch.place)) : std::nullopt;
        const auto target = tile ? getTileData_bigTileIndex(*pointedAt_) : std::nullopt;
        return target && target->element && target->element == tile->element ? Answer::claim : Answer::refuse;
    };
    m_Layers[m_TouchMaskNode]->onTouch({.begin = isShownTarget, .end = tapped(tapTile)});
    m_Layers[m_BuildNode]->onTouch({.begin = [](const Touch&) { return Answer::claim; }, .end = tapped(tapTile)});
}

// The tile that a finger means. A monster has one tile, but its back is seen above the tiles behind it, and a tap there
// means the monster unless something else has that tile.
Tile MapLayer::tappedTile(Vec2 worldPosition) const {
    const Tile under = grid.position_2_bigTileIndex(worldPosition_2_position(worldPosition));
    if (!grid.has(under) || hasMapElement_bigTileIndex(under)) return under;
    for (const Tile nearer : {Tile{under.x + 1, under.y + 1}, {under.x + 1, under.y}, {under.x, under.y + 1}}) {
        const auto tile = getTileData_bigTileIndex(nearer);
        const auto* body = tile ? dynamic_cast<ElementBody*>(tile->display) : nullptr;
        if (body && body->isMonsterAt(worldPosition)) return nearer;
    }
    return under;
}

std::optional<MapLayer::TileData> MapLayer::getTileData_bigTileIndex(Tile bigTileIndex) const {
    const AreaMap* land = area(grid.bigTileIndex_2_areaId(bigTileIndex));
    if (!land) return {};
    const Tile tile = grid.bigTileIndex_2_areaTileIndex(bigTileIndex);
    if (const long long element = land->getCustomName(tile)) return TileData{element, land->piece(tile)};
    return land->isScenery(tile) ? std::optional(TileData{}) : std::nullopt;
}
std::optional<MapLayer::TileData> MapLayer::getTileData_areaId_areaTileIndex(int areaId, Tile areaTileIndex) const {
    return getTileData_bigTileIndex(grid.areaTileIndex_2_bigTileIndex(grid.areaId_2_areaIndex(areaId), areaTileIndex));
}
std::optional<MapLayer::TileData> MapLayer::getTileData_Position(Vec2 position) const {
    return getTileData_bigTileIndex(grid.position_2_bigTileIndex(position));
}
std::optional<MapLayer::TileData> MapLayer::getTileData_WorldPosition(Vec2 worldPosition) const {
    return getTileData_Position(worldPosition_2_position(worldPosition));
}

bool MapLayer::hasMapElement_bigTileIndex(Tile bigTileIndex) const {
    const auto tile = getTileData_bigTileIndex(bigTileIndex);
    return tile && tile->element;
}

// A picture is left over from a record that is gone. Debug builds ask the tester to report what the map knew.
static void reportOrphan(Tile tile, long long element, const auto& builds) {
    std::string known = "index(" + std::to_string(tile.x) + "," + std::to_string(tile.y) +
                        ") , id=" + std::to_string(element) + "  begin";
    for (const auto& [id, build] : builds) known += std::to_string(id) + " ";
    g_msgBox->show("你触发了一个难以重现的BUG,点击确定之后会有错误窗口弹出,请截图报告给开发人员！",
                   {.ctp = Ctp::error, .callback = [known](int) { g_msgBox->show(known + " end"); }});
}

void MapLayer::onClickBigTileIndex(Tile bigTileIndex) {
    if (!shown()) return;
    openWhatIsOn(bigTileIndex);
    makeRoomForMenu(getPosition_CurrentLookAt());
}

void MapLayer::openWhatIsOn(Tile bigTileIndex) {
    const auto tile = getTileData_bigTileIndex(bigTileIndex);
    if (tile && tile->element) {
        const auto& builds = sync_->getCurrentAreaDatas().Map;
        if (const auto build = builds.find(tile->element); build != builds.end())
            onClickBuild_buildServerData(BuildServerData(build->second));
        else if (versionConfig().debug)
            reportOrphan(bigTileIndex, tile->element, builds);
        return;
    }
    g_musicManager->playEffect(soundPath(landSound));
    tile ? flash(bigTileIndex, nullptr) : openInputMenu_null(bigTileIndex);
}

void MapLayer::onClickTeam_queueServerData(const QueueServerData& march) {
    const MarchFigure* figure = getTeamInterface(march.id);
    if (figure && figure->touchEnable()) openInputMenu_team(march);
}

void MapLayer::flash(Tile origin, const data::Map_Element* row) {
    Node* mask = m_Layers[m_TouchMaskNode]->add(highlight(grid, origin, row));
    if (!row)
        for (const NodePtr& tile : mask->children()) tile->setColor({255, 0, 0});  // red: nothing can be done there
    mask->later(maskTime, [mask] { mask->remove(); });
}

// ---- one menu at a time

void MapLayer::openInputMenu_building(const BuildServerData& build) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!shown() || !row) return;
    openMenu(createMenu(build), highlight(grid, {build.x, build.y}, row));
    if (row->origin_id != Kind::guild_tower && siegeRoleOf(row->origin_id) != SiegeRole::catapult) return;
    m_ShownRange = build.id;
    worldMapLayer_buildEffect::showRange(getBuildTopEffectNode(build.id), true);
}

void MapLayer::openInputMenu_team(const QueueServerData& march) {
    if (!shown()) return;
    openMenu(createMenu(march), nullptr);
    followsTeam_ = getSmallMenu();
}

void MapLayer::openInputMenu_null(Tile bigTileIndex) {
    if (shown()) openMenu(createMenu(bigTileIndex), highlight(grid, bigTileIndex, nullptr));
}

void MapLayer::openMenu(NodePtr menu, NodePtr mask) {
    closeSmallMenu();
    closeInputMenu();
    if (menu) m_Layers[m_MenuNode]->add(std::move(menu), 1);
    if (!mask) return;
    mask->setName("menu");
    m_Layers[m_TouchMaskNode]->add(std::move(mask), 1);
}

// Near the edge of the screen, buttons of a ring would lie under the frame. This moves the view until all of them are
// free. `lookAt` is where the view rests or will come to rest; the result is where it rests afterwards.
Vec2 MapLayer::makeRoomForMenu(Vec2 lookAt) {
    const Node* menu = getSmallMenu();
    if (!menu) return lookAt;
    Node& land = m_MapScroll->content();
    const Vec2 now = land.position();
    land.setPosition(offsetFor(lookAt));  // to measure the ring as it will be seen from `lookAt`
    const auto clear = mapMenus::clearView(*this, *menu, mapMenus::placesOf(menu));
    land.setPosition(now);
    if (clear) changePosition_Manual(*clear, true);
    return clear.value_or(lookAt);
}

void MapLayer::pointAt(Tile origin, int elementId) {
    const data::Map_Element* row = g_data->map_element.find(elementId);
    if (!shown() || !row) return;
    auto sign = std::make_shared<Node>();
    sign->add(highlight(grid, origin, row));
    const auto arrow = gameTools::LoadVelaAni("Effect_ZhanCheZhiYingJianTou");
    arrow->setPosition(grid.bigTileIndex_2_buildCenterPosition(origin, *row));
    arrow->play("Animation1", stage::Armature::looped);
    sign->add(arrow);
    openMenu(nullptr, std::move(sign));
    pointedAt_ = origin;
}

void MapLayer::closeSmallMenu() {
    if (!shown()) return;
    m_Layers[m_MenuNode]->removeChildren();
    followsTeam_ = false;
    pointedAt_.reset();
    if (Node* mask = m_Layers[m_TouchMaskNode]->child("menu")) mask->remove();
    if (const long long tower = std::exchange(m_ShownRange, 0))
        worldMapLayer_buildEffect::showRange(getBuildTopEffectNode(tower), false);
}

void MapLayer::closeInputMenu() {
    if (shown()) m_Layers[m_InputNode]->removeChildren();
}

Node* MapLayer::getSmallMenu() const {
    return shown() && !m_Layers[m_MenuNode]->children().empty() ? m_Layers[m_MenuNode]->children().front().get()
                                                                : nullptr;
}

// Gives up waiting for an element to open, and for the player's moved castle, after a few answers.
void MapLayer::countAnswer() {
    if (m_WillOpenSmallMenuData && --m_WillOpenSmallMenuData->wantTryCount <= 0) m_WillOpenSmallMenuData.reset();
    if (m_RebuildTries > 0) m_RebuildTries = showRebuilt() ? 0 : m_RebuildTries - 1;
}

// The player was led to a tile to open the element there. Its ring opens as soon as the map knows the element.
void MapLayer::processAutoOpenInterface() {
    if (!shown() || !m_WillOpenSmallMenuData) return;
    const auto tile = getTileData_bigTileIndex(m_WillOpenSmallMenuData->bigTileIndex);
    const auto& builds = sync_->getCurrentAreaDatas().Map;
    const auto build = tile ? builds.find(tile->element) : builds.end();
    if (build == builds.end()) return;
    const Tile looksAt = grid.checkMove_bigTileIndex(m_WillOpenSmallMenuData->bigTileIndex);
    m_WillOpenSmallMenuData.reset();
    const int kind = build->second.map_element_origin_id;
    if (kind == Kind::monster_small || kind == Kind::monster_boss || kind == Kind::heshibi) return;
    openInputMenu_building(BuildServerData(build->second));
    Node* menu = getSmallMenu();
    if (!menu) return;
    // The window that led here is closed by the next frame, and the frame around a map that has just been entered is
    // complete a second later. The view is moved both times, but not back if the player has scrolled on meanwhile.
    menu->later(0, [this, menu, looksAt] {
        const Vec2 rests = makeRoomForMenu(grid.bigTileIndex_2_positionCenter(looksAt));
        menu->later(1, [this, rests] {
            if ((getPosition_CurrentLookAt() - rests).length() < 1) makeRoomForMenu(rests);
        });
    });
}
