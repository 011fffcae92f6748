#include "core/sceneManager.h"
#include "game/frame/overlay.h"
#include "tests/pictures/gallery.h"

SCREEN(game_queues) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1.5);
    mainSurfaceQueue::showChargeQueueTips();
    play.wait(1);
}
