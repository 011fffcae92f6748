/*
 * Shows the world map with the ring menu around a castle, a field or a tile off centre, then a
 * monster, the rally times and the choice of an army. The map screens begin with travel, since
 * tapNearest measures from the tile in view and reads the area loaded around it. Waits between the
 * steps give the scene and the windows time to appear.
 */
#include "core/Consts.h"
#include "core/sceneManager.h"
#include "data/worldmap.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "doors/warhall.h"
#include "game/world/MapLayer.h"
#include "tests/pictures/gallery.h"

namespace map_ring_pictures {

void travel(Play& play) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.01);
    changeMapScene::changeToWorld(true);
    play.wait(1);
}

// Taps the nearest element of that kind.
void tapNearest(Play& play, int kind) {
    const Tile at = g_worldMap->getBigTileIndex_CurrentLookAt();
    const BuildServerData* nearest = nullptr;
    // Counts tiles along x plus tiles along y, so an element at (+3, -2) is 5 away. With equal
    // distances the first one found stays.
    const auto away = [&](const BuildServerData& build) { return std::abs(build.x - at.x) + std::abs(build.y - at.y); };
    for (const auto& [id, build] : g_worldMap->sync()->getCurrentAreaDatas().Map)
        if (build.map_element_origin_id == kind && (!nearest || away(build) < away(*nearest))) nearest = &build;
    // With no such element in the area nothing is tapped, and the picture shows the bare map.
    if (!nearest) return;
    // Copied, so that nothing depends on the pointer into the area data once the map has moved.
    const BuildServerData build = *nearest;
    g_worldMap->changeBigTileIndex_Manual({build.x, build.y}, false);
    play.wait(0.2);
    g_worldMap->onClickBuild_buildServerData(build);
    play.wait(1);
}

SCREEN(map_ring_castle) {
    travel(play);
    tapNearest(play, data::m_MapOriginType::player_home);
}

SCREEN(map_ring_field) {
    travel(play);
    tapNearest(play, data::m_MapOriginType::world_wood);
}

SCREEN(map_ring_at_the_edge) {
    travel(play);
    const Tile home = g_worldMap->getBigTileIndex_CurrentLookAt();
    // Moves the view by (-2, -1) tiles, so the ring around home opens away from the centre.
    g_worldMap->changeBigTileIndex_Manual({home.x - 2, home.y - 1}, false);
    play.wait(0.2);
    g_worldMap->onClickBigTileIndex(home);
    play.wait(1);
}

SCREEN(map_monster) {
    travel(play);
    tapNearest(play, data::m_MapOriginType::monster_small);
}

SCREEN(map_rally_time) {
    BattleCollectTimeView::open([](int) {});
    play.wait(0.2);
}

SCREEN(map_army_choice) {
    travel(play);
    battleSettingView::createLayer({.x = 625,
                                    .y = 610,
                                    .fightType = Consts::FightType::Collect,
                                    .powerType = Consts::FightCostPowerType::CostNpc,
                                    .isJiJie = false,
                                    .viewed = {}},
                                   [](long long, bool) {});
    play.wait(0.6);
}

}  // namespace map_ring_pictures
