/*
 * The four pictures differ only in their tile: lookAt enters the game scene, switches to the world
 * and moves the view, letting time pass after each of these steps.
 */
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "tests/pictures/gallery.h"

namespace world_pictures {

void lookAt(Play& play, int x, int y) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.01);
    changeMapScene::changeToWorld();
    play.wait(3);
    g_worldMap->changeBigTileIndex_Manual({x, y}, false);
    play.wait(3);
}

SCREEN(world_river) { lookAt(play, 630, 585); }
SCREEN(world_country) { lookAt(play, 641, 612); }
SCREEN(world_king) { lookAt(play, 617, 617); }
SCREEN(world_edge) { lookAt(play, 300, 12); }

}  // namespace world_pictures
