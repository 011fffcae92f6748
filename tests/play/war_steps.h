#pragma once
#include "core/clock.h"
#include "core/localization.h"
#include "doors/king.h"
#include "standin/land.h"
#include "standin/records.h"
#include "standin/throne.h"
#include "state/AllianceMode.h"
#include "state/kingInfoData.h"
#include "tests/play/in_game.h"
#include "tests/play/map_steps.h"

// Steps that the tests and screens of the war hall and of the king share.
namespace warSteps {

inline constexpr int idleArmy = 501;

inline void listenToPushes(Play& play) {
    g_gameCommon->vhNetInit();
    play.wait(1);
}

// The first cell with that name, since later ones may lie below the edge of the list.
inline void tapFirst(Play& play, std::string_view name) {
    Node& cell = dynamic_cast<ListView&>(*play.find("ListView_1")).row(0)->get(name);
    play.tapAt(cell.toWorld({cell.width() / 2, cell.height() / 2})).wait(0.3);
}

inline void agree(Play& play) { play.tap(play.shows("btn_ok2") ? "btn_ok2" : "btn_ok").wait(0.3); }

// The first army at home, in the window with the armies.
inline void march(Play& play) { play.tap("btn_march").wait(0.5); }

// Moves the view to a place, and returns the map's data about it.
inline BuildServerData lookAt(Play& play, const standin::Landmark& mark) {
    g_worldMap->changeBigTileIndex_Manual({mark.x, mark.y}, false);
    g_worldMap->requestMapAllData_Manual();
    play.wait(0.2);
    return mapSteps::element([&](const BuildServerData& build) { return build.id == mark.id; });
}

// Rallies against the first castle without a shield in the player's part of the world. The rally sets off after five
// minutes.
inline Reply startRally() {
    for (const standin::Landmark& mark : standin::landmarksOf(50 * standin::areas + 52))
        if (mark.kind == 15 && !standin::isShielded(mark))
            return g_vhHttp->ask("map/startGather", {{"x", mark.x}, {"y", mark.y}, {"armyId", idleArmy}, {"time", 1}});
    return {};
}

inline void awaitWar(Play& play) {
    g_clock->ntpServerTime();  // also fetches the server's time zone
    standin::hastenKingWars(play.server);
    play.player().hidden.erase("kingWar");
    g_kingInfo->RequestData();
}

inline const standin::Landmark& town() { return standin::thrones()[3]; }

inline void sendToTown(const standin::Landmark& town, int army) {
    g_vhHttp->ask("map/gotoTown", {{"x", town.x}, {"y", town.y}, {"armyId", army}});
}

// Goes some five minutes into the war, with another player, because a single one wins no crown.
inline void takeTown(Play& play) {
    awaitWar(play);
    play.skip(125);
    sendToTown(town(), idleArmy);
    sendToTown(standin::thrones()[2], idleArmy + 2);
    play.skip(300);
}

inline void showTown(Play& play) {
    battleManager::showTown({.map_element_id = town().element,
                             .x = town().x,
                             .y = town().y,
                             .guild_id = g_AllianceMode->getGuildId(),
                             .KingTown = {}});
    play.wait(0.4);
}

inline void showTakenTown(Play& play) {
    takeTown(play);
    showTown(play);
}

inline void winCrown(Play& play) {
    takeTown(play);
    play.skip(340).wait(0.3);
}

}  // namespace warSteps
