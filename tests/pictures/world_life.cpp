/*
 * The pictures show the world map either at a fixed tile, at the lord's own tile or at an errand
 * found by follow. That search takes the first errand that passes the test and whose moment is far
 * enough ahead, looks at its target and plays on up to that moment.
 */
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "host/clock.h"
#include "standin/lords.h"
#include "standin/marches.h"
#include "tests/pictures/gallery.h"

namespace world_life_pictures {

void lookAt(Play& play, Tile tile) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.01);
    changeMapScene::changeToWorld();
    play.wait(3);
    g_worldMap->changeBigTileIndex_Manual(tile, false);
    play.wait(2);
}

// Shows the first march of that kind near the middle of the world, at the time that `moment` gives.
template <class Test, class Moment>
void follow(Play& play, Test test, Moment moment) {
    for (int area = 5355; area < 5400; ++area)
        for (const standin::Errand& errand : standin::errandsOf(area, host::clock::seconds())) {
            // lookAt plays about 5 seconds (0.01 + 3 + 2), so a moment less than 8 seconds away
            // could be over before the view is ready.
            const double wait = static_cast<double>(moment(errand) - host::clock::seconds());
            if (!test(errand) || wait < 8) continue;
            lookAt(play, {errand.to->x, errand.to->y});
            // Measured again, because lookAt has used up part of the wait.
            play.wait(static_cast<double>(moment(errand)) - host::clock::wall());
            return;
        }
}

SCREEN(world_life_busy) {
    lookAt(play, {640, 622});
    play.wait(5);
}
SCREEN(world_life_hunt) {
    follow(
        play, [](const auto& errand) { return errand.goes == 201; },
        [](const auto& errand) { return errand.there + 3; });
}
SCREEN(world_life_fire) {
    follow(
        play, [](const auto& errand) { return errand.goes == 301 && errand.won; },
        [](const auto& errand) { return errand.back + 10; });
}
SCREEN(world_life_own) {
    const standin::Json lord = play.server.players.begin()->second["Player"];
    lookAt(play, {lord["x"], lord["y"]});
    play.wait(5);
}

}  // namespace world_life_pictures
