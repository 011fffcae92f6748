/*
 * Shows the main screen with world chat and the queue tip. The chat's type and data are fetched
 * before viewChangeShow, so it has something to show.
 */
#include "core/sceneManager.h"
#include "game/frame/overlay.h"
#include "state/ChatData.h"
#include "state/TaskMode.h"
#include "tests/pictures/gallery.h"

namespace queues_pictures {

SCREEN(game_queues) {
    g_sceneManager->setScene(sceneMode::game);
    g_TaskMode->GetData();
    g_chatData->setChatType(ChatType::World);
    g_chatData->GetData(ChatType::World);
    mainSurfaceChat::viewChangeShow();
    play.wait(1.5);
    mainSurfaceQueue::showChargeQueueTips();
    play.wait(1);
}

}  // namespace queues_pictures
