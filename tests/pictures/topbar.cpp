/*
 * Opens the main screen and catches the power and experience notices half a second after both
 * start.
 */
#include "core/sceneManager.h"
#include "game/frame/overlay.h"
#include "tests/pictures/gallery.h"

namespace topbar_pictures {

SCREEN(top_bar) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1);
    mainSurfacePlayer::showPowerUpView(1280);
    mainSurfacePlayer::showExpUpView(350);
    play.wait(0.5);
}

}  // namespace topbar_pictures
