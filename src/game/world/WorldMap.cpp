#include "core/Consts.h"
#include "core/display.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "game/world/MapLayer.h"
#include "game/world/mapElementDisplay.h"
#include "game/world/mapMenus.h"
#include "game/world/mapWidgets.h"
#include "kit/airBox.h"
#include "kit/kingTime.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/kingInfoData.h"

// What only the world's map has.

using Kind = data::m_MapOriginType;

namespace {

constexpr int monsterSound = 5000038;

// Those that open a window in place of a menu.
struct Special {
    int element;
    void (*open)(const data::Map_Element&, const BuildServerData&);
    bool roars;
};
constexpr Special specials[] = {{Kind::monster_small, mapMenus::onClick_SmallMonster, true},
                                {Kind::monster_boss, mapMenus::onClick_BossMonster, true},
                                {Kind::heshibi, mapMenus::onClick_Heshibi, false}};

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

WorldMap::WorldMap() : MapLayer(m_MapEnum::world) {}

void WorldMap::onCreate(Node& root) {
    const stage::Size screen = g_display->visibleSize;
    m_HomeArrow =
        root.add(std::make_shared<HomeArrow>(*this, g_display->center, screen.height * 0.28, screen.width * 0.35), 3);
    root.every(0.5, [] {
        if (const auto soon = g_kingInfo->kingBattleSoonTime(); soon > 2 && soon < 6) kingTime::show();
    });
    root.every(25, [] {
        g_PlayerMode->RequestData_Async();
        mainSurfaceMenu::onGuildTipUpdate();
    });
}

void WorldMap::onLookAt(Tile bigTileIndex, Vec2 position) {
    if (const auto player = g_PlayerMode->held())
        m_HomeArrow->arrowUpdate(bigTileIndex, {player->x, player->y}, position);
    mainSurfacePosition::updateShow_bigTileIndex(bigTileIndex.x, bigTileIndex.y);
}

ElementDress WorldMap::createDress(const BuildServerData& build, const data::Map_Element& row) {
    ElementDress dress = worldMapLayer_buildEffect::create(*this, build, row);
    dress.title = worldMapLayer_buildTitle::create(*this, build, row);
    return dress;
}

void WorldMap::onClickBuild_buildServerData(const BuildServerData& build) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!shown() || !row) return;
    for (const Special& special : specials) {
        if (special.element != build.map_element_origin_id) continue;
        if (special.roars) g_musicManager->playEffect(soundPath(monsterSound));
        flash({build.x, build.y}, row);
        return special.open(*row, build);
    }
    for (const Field& field : fields)
        if (field.element == build.map_element_origin_id && !g_PlayerBuildMode->FindBuild_OriginID(field.building))
            return g_airBox->show(g_tr(field.missing), Ctp::warning);
    openInputMenu_building(build);
}

NodePtr WorldMap::createMenu(const BuildServerData& build) { return mapMenus::createForBuild(*this, build); }
NodePtr WorldMap::createMenu(const QueueServerData& march) { return mapMenus::createForTeam(*this, march); }
NodePtr WorldMap::createMenu(Tile bigTileIndex) { return mapMenus::createForTile(*this, bigTileIndex); }
