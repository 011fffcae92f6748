/*
 * Shows the windows that open over the world map: marches, fields, search, overview, other
 * players, buffs and the placing of buildings. Each screen travels to the map first, then prepares
 * marches or server data, and opens its window last, so that the window finds them. Some windows
 * are opened directly and others by tapping through the map's own buttons.
 */
#include "doors/army.h"
#include "doors/mapwindows.h"
#include "game/mapwindows/cityBufferLayer.h"
#include "game/world/mapPlacement.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "tests/pictures/gallery.h"
#include "tests/play/map_steps.h"

namespace map_windows_pictures {

// Finds a castle whose guild_id is above 9000; castles with 9000 or less are passed over. The two
// screens that give an order to a stranger share it.
BuildServerData stranger() {
    return mapSteps::element([](const BuildServerData& build) {
        return build.map_element_origin_id == data::m_MapOriginType::player_home && build.guild_id > 9000;
    });
}

SCREEN(mapwin_finish) {
    mapSteps::travel(play);
    battleManager::speedDialog(mapSteps::sendOut(play, QueueTypes::TYPE_NPCBATTLE_GOTO, {660, 640}, 0, 100));
    play.wait(0.2);
}

SCREEN(mapwin_speed_up) {
    mapSteps::travel(play);
    // The march equals the one in mapwin_finish except for its queue type, so the two pictures
    // show what the dialog makes of that type.
    battleManager::speedDialog(mapSteps::sendOut(play, QueueTypes::TYPE_CITYASSIST_GOTO, {660, 640}, 0, 100));
    play.wait(0.2);
}

SCREEN(mapwin_field) {
    mapSteps::travel(play);
    resInfoLayer::createLayer(1101);
}

SCREEN(mapwin_gathering) {
    mapSteps::travel(play);
    mapResGetInfoLayer::createLayer(mapSteps::gather(play, 600).id);
    play.wait(0.3);
}

SCREEN(mapwin_march) {
    mapSteps::travel(play);
    fightingInfoLayer::createLayer(mapSteps::sendOut(play, QueueTypes::TYPE_NPCBATTLE_GOTO, {660, 640}).id);
    play.wait(0.3);
}

SCREEN(mapwin_search) {
    mapSteps::travel(play);
    play.tap("Image_search").wait(0.3);
}

SCREEN(mapwin_search_found) {
    mapSteps::travel(play);
    play.tap("Image_search").wait(0.3).tap("btn_go").wait(1.5);
}

SCREEN(mapwin_search_no_boss) {
    mapSteps::travel(play);
    play.tap("Image_search").tap("tab_boss");
}

SCREEN(mapwin_search_boss) {
    mapSteps::travel(play);
    play.tap("Image_search").tap("tab_boss");
    // Eight taps come before the search here, while mapwin_search_no_boss stops at the freshly
    // opened tab.
    for (int i = 0; i < 8; ++i) play.tap("btn_minus");
    play.tap("btn_search_boss");
}

SCREEN(mapwin_overview) {
    mapSteps::travel(play);
    // Moves the view away from home first, so the overview opens with the map looking at (400,
    // 700).
    g_worldMap->changeBigTileIndex_Manual({400, 700}, false);
    mapSteps::openOverview(play);
}

SCREEN(mapwin_overview_levels) {
    mapSteps::travel(play);
    mapSteps::openOverview(play);
    play.tap("btn_levels").tap("btn_alliance");
}

SCREEN(mapwin_stranger) {
    mapSteps::travel(play);
    mapSteps::order(play, stranger(), 112);
}

SCREEN(mapwin_self) {
    mapSteps::travel(play);
    mapPlayerInfoView::open(g_PlayerMode->GetData()->id);
    play.wait(0.3);
}

SCREEN(mapwin_scouts) {
    mapSteps::travel(play);
    mapSteps::order(play, stranger(), 113);
}

SCREEN(mapwin_buffs) {
    mapSteps::travel(play);
    // The answer has to be in place before the layer opens. The buff began 30000 seconds ago and
    // ends in 56400, which makes 86400, one full day, with about 65% of it left.
    play.server.answers["player/getitembuff"] = [](standin::Call& call) {
        call.data["PlayerItemBuff"]["14"] = {
            {"begin_time", call.now - 30000}, {"expire_time", call.now + 56400}, {"num", 2500}};
    };
    cityBufferLayer::createLayer();
    play.wait(0.5);
}

SCREEN(mapwin_shields) {
    mapSteps::travel(play);
    cityBufferLayer::createLayer();
    play.tap("kind_1");
}

SCREEN(mapwin_buff_goods) {
    mapSteps::travel(play);
    // Empties the bag on the server and then refreshes the game's copy, so the layer opens for a
    // player who owns no items.
    play.server.players.begin()->second["PlayerItem"] = standin::Json::object();
    g_BagMode->Refresh();
    cityBufferLayer::createLayer();
    play.tap("kind_2");
}

SCREEN(mapwin_placing) {
    mapSteps::travel(play);
    const auto lord = g_PlayerMode->GetData();
    // Starts one tile beside the lord's own position, at (+1, -1).
    mapPlacement::openInputMenu_moveCity({{lord->x + 1, lord->y - 1}, {}});
    play.wait(0.3);
}

SCREEN(mapwin_placing_a_fort) {
    mapSteps::travel(play);
    const auto lord = g_PlayerMode->GetData();
    // Unlike the move of the city, this starts on the lord's own tile.
    mapPlacement::openInputMenu_build(data::kFortElement, {{lord->x, lord->y}, {}});
    play.wait(1.5);
}

}  // namespace map_windows_pictures
