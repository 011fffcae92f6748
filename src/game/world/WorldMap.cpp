/*
 * Adds to the common map layer what only the world map has. When the map is created, it sets up
 * the arrow that points home and the timers that keep the player's data fresh. Each move of the
 * view then turns the arrow and updates the shown position. The remaining methods supply effects,
 * titles and menus for elements and marches.
 */
#include "core/display.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "game/world/mapElementDisplay.h"
#include "game/world/mapMenus.h"
#include "game/world/mapWidgets.h"
#include "kit/kingTime.h"
#include "state/ArmyMode.h"
#include "state/PlayerMode.h"
#include "state/Science.h"
#include "state/kingInfoData.h"

// The world map's own part: the arrow home, titles, effects and rings.

WorldMap::WorldMap() : MapLayer(m_MapEnum::world) {}

void WorldMap::onCreate(Node& root) {
    const stage::Size screen = g_display->visibleSize;
    m_HomeArrow =
        root.add(std::make_shared<HomeArrow>(*this, g_display->center, screen.height * 0.28, screen.width * 0.35), 3);
    g_PlayerMode->changed.on(root.life(), [this](const Player& now, const Player& before) {
        if (now.x != before.x || now.y != before.y)  // the castle has moved: turn the arrow that points home
            onLookAt(getBigTileIndex_CurrentLookAt(), getPosition_CurrentLookAt());
    });
    // Both limits are exclusive. The check runs twice a second, so show() is called several times
    // while the start of the battle comes closer.
    root.every(0.5, [] {
        if (const auto soon = g_kingInfo->kingBattleSoonTime(); soon > 2 && soon < 6) kingTime::show(soon);
    });
    root.every(25, [] {
        // Quiet, because nobody asked for this request.
        g_PlayerMode->request({}, Busy::quiet);
        mainSurfaceMenu::onGuildTipUpdate();
        Science::instance().checkSciIsFinishAsync();
    });
}

void WorldMap::onLookAt(Tile bigTileIndex, Vec2 position) {
    // Without player data the arrow stays as it is, but the position is still updated.
    if (const auto player = g_PlayerMode->held())
        m_HomeArrow->arrowUpdate(bigTileIndex, {player->x, player->y}, position);
    mainSurfacePosition::updateShow_bigTileIndex(bigTileIndex.x, bigTileIndex.y);
}

ElementDress WorldMap::createDress(const BuildServerData& build, const data::Map_Element& row) {
    ElementDress dress = worldMapLayer_buildEffect::create(*this, build, row);
    // The effects come without a title, so it is filled in here.
    dress.title = worldMapLayer_buildTitle::create(*this, build, row);
    return dress;
}

void WorldMap::refreshArmies() {
    g_ArmyMode->RequestData_Async();
    g_ArmyUnitMode->RequestData_Async();
}

NodePtr WorldMap::createMenu(const BuildServerData& build) { return mapMenus::createForBuild(*this, build); }
NodePtr WorldMap::createMenu(const QueueServerData& march) { return mapMenus::createForTeam(*this, march); }
NodePtr WorldMap::createMenu(Tile bigTileIndex) { return mapMenus::createForTile(*this, bigTileIndex); }
