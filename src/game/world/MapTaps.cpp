#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "game/world/AreaMap.h"
#include "game/world/MapLayer.h"
#include "game/world/MarchFigure.h"
#include "game/world/mapElementDisplay.h"
#include "game/world/mapMenus.h"
#include "kit/airBox.h"
#include "kit/ui.h"
#include "state/PlayerBuildMode.h"

// What a finger finds on the map.

using stage::Answer, stage::Touch, stage::Vec2;
using Kind = data::m_MapOriginType;

namespace {

constexpr int landSound = 5000037, monsterSound = 5000038;
constexpr double maskTime = 1.5;

// Lights up the tiles of an element, or one tile.
NodePtr highlight(const MapGrid& grid, Tile origin, const data::Map_Element* row) {
    auto mask = std::make_shared<Node>();
    static const std::vector<data::TileOffset> single{{0, 0}};
    for (const data::TileOffset offset : row ? row->x_y : single) {
        auto* tile = mask->make<Image>("worldmap_image_tile.png");
        tile->setPosition(grid.bigTileIndex_2_position({origin.x + offset.dx, origin.y + offset.dy}));
    }
    mask->run(stage::forEver(stage::sequence({stage::fadeTo(0.5, 130), stage::fadeTo(0.5, 255)})));
    return mask;
}

NodePtr passing(NodePtr mask) {
    mask->later(maskTime, [mask = mask.get()] { mask->remove(); });
    return mask;
}

// Fields of the world need the same field at home.
struct Field {
    int element, building;
    const char* missing;
};
constexpr Field fields[] = {
    {Kind::world_gold, m_BuildOriginType::gold, "worldmap_not_gold"},
    {Kind::world_food, m_BuildOriginType::food, "worldmap_not_food"},
    {Kind::world_wood, m_BuildOriginType::wood, "worldmap_not_wood"},
    {Kind::world_stone, m_BuildOriginType::stone, "worldmap_not_stone"},
    {Kind::world_iron, m_BuildOriginType::iron, "worldmap_not_iron"},
};

}  // namespace

void MapLayer::listenToTouches() {
    const auto follow = [](const Touch&) { return Answer::watch; };
    m_Layers[m_InputNode]->onTouch(
        {.begin = follow, .end = [this](const Touch&) { closeInputMenu(); }, .watches = true});
    m_Layers[m_MenuNode]->onTouch({.begin =
                                       [this](const Touch&) {
                                           m_WillOpenSmallMenuData.reset();
                                           return Answer::watch;
                                       },
                                   .end = [this](const Touch&) { closeSmallMenu(); },
                                   .watches = true});
    m_Layers[m_BuildNode]->onTouch({.begin = [](const Touch&) { return Answer::claim; },
                                    .end =
                                        [this](const Touch& touch) {
                                            const Vec2 point = worldPosition_2_position(touch.place);
                                            if (grid.m_MpaParallelogram.contains(point))
                                                onClickBigTileIndex(grid.position_2_bigTileIndex(point));
                                        }});
}

std::optional<MapLayer::TileData> MapLayer::getTileData_bigTileIndex(Tile bigTileIndex) const {
    const AreaMap* land = area(grid.bigTileIndex_2_areaId(bigTileIndex));
    if (!land) return {};
    const Tile tile = grid.bigTileIndex_2_areaTileIndex(bigTileIndex);
    if (const long long element = land->getCustomName(tile)) return TileData{element, land->piece(tile)};
    return land->isScenery(tile) ? std::optional(TileData{}) : std::nullopt;
}

bool MapLayer::hasMapElement_bigTileIndex(Tile bigTileIndex) const {
    const auto tile = getTileData_bigTileIndex(bigTileIndex);
    return tile && tile->element;
}

void MapLayer::onClickBigTileIndex(Tile bigTileIndex) {
    if (!shown()) return;
    const auto tile = getTileData_bigTileIndex(bigTileIndex);
    if (tile && tile->element) {
        const auto& builds = sync_->getCurrentAreaDatas().Map;
        if (const auto build = builds.find(tile->element); build != builds.end())
            onClickBuild_buildServerData(BuildServerData(build->second));
        return;
    }
    g_musicManager->playEffect(soundPath(landSound));
    if (tile)
        m_Layers[m_TouchMaskNode]->add(passing(highlight(grid, bigTileIndex, nullptr)));
    else
        openMenu(mapMenus::createForTile(*this, bigTileIndex), highlight(grid, bigTileIndex, nullptr));
}

void MapLayer::onClickBuild_buildServerData(const BuildServerData& build) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!shown() || !row) return;
    const Tile origin{build.x, build.y};
    const auto open = [&](auto window, bool sounds) {
        if (sounds) g_musicManager->playEffect(soundPath(monsterSound));
        m_Layers[m_TouchMaskNode]->add(passing(highlight(grid, origin, row)));
        window(*row, build);
    };
    switch (build.map_element_origin_id) {
        case Kind::monster_small:
            return open(mapMenus::onClick_SmallMonster, true);
        case Kind::monster_boss:
            return open(mapMenus::onClick_BossMonster, true);
        case Kind::heshibi:
            return open(mapMenus::onClick_Heshibi, false);
        default:
            break;
    }
    for (const Field& field : fields)
        if (field.element == build.map_element_origin_id && !g_PlayerBuildMode->FindBuild_OriginID(field.building))
            return g_airBox->show(g_tr(field.missing), Ctp::warning);
    openMenu(mapMenus::createForBuild(*this, build), highlight(grid, origin, row));
    if (row->origin_id != Kind::guild_tower) return;
    m_ShownRange = build.id;
    worldMapLayer_buildEffect::showRange(getBuildTopEffectNode(build.id), true);
}

void MapLayer::onClickTeam_queueServerData(const QueueServerData& march) {
    const MarchFigure* figure = getTeamInterface(march.id);
    if (figure && figure->touchEnable()) openMenu(mapMenus::createForTeam(*this, march), nullptr);
}

// ---- one menu at a time

void MapLayer::openMenu(NodePtr menu, NodePtr mask) {
    closeSmallMenu();
    closeInputMenu();
    if (menu) m_Layers[m_MenuNode]->add(std::move(menu), 1);
    if (!mask) return;
    mask->setName("menu");
    m_Layers[m_TouchMaskNode]->add(std::move(mask), 1);
}

void MapLayer::closeSmallMenu() {
    if (!shown()) return;
    m_Layers[m_MenuNode]->removeChildren();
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

// The menu that the player was sent here for opens as soon as it is known what stands there.
void MapLayer::processAutoOpenInterface() {
    if (!shown() || !m_WillOpenSmallMenuData) return;
    const auto tile = getTileData_bigTileIndex(m_WillOpenSmallMenuData->bigTileIndex);
    const auto& builds = sync_->getCurrentAreaDatas().Map;
    const auto build = tile ? builds.find(tile->element) : builds.end();
    if (build == builds.end()) {
        if (--m_WillOpenSmallMenuData->wantTryCount <= 0) m_WillOpenSmallMenuData.reset();
        return;
    }
    m_WillOpenSmallMenuData.reset();
    const int kind = build->second.map_element_origin_id;
    if (kind == Kind::monster_small || kind == Kind::monster_boss || kind == Kind::heshibi) return;
    const data::Map_Element* row = g_data->map_element.find(build->second.map_element_id);
    openMenu(mapMenus::createForBuild(*this, build->second), highlight(grid, {build->second.x, build->second.y}, row));
}
