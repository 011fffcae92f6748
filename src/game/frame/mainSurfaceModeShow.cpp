/*
 * Refreshes the parts of the main screen after a change of view by calling the viewChangeShow() of
 * each in the order of the list. Each call goes through host::guarded under the name "frame".
 */
#include "doors/battle.h"
#include "game/frame/overlay.h"
#include "host/log.h"

void mainSurfaceModeShow::mainScrfaceChangeView() {
    for (const auto viewChangeShow :
         {mainSurfacePlayer::viewChangeShow, mainSurfaceChat::viewChangeShow, mainSurfaceMenu::viewChangeShow,
          mainSurfaceQueue::viewChangeShow, mainSurfaceQueueWorld::viewChangeShow, mainSurfacePosition::viewChangeShow,
          mainKingWarLayer::viewChangeShow, mainSurfaceEventBar::viewChangeShow,
          mainSurfaceAllianceInvite::viewChangeShow, battlePanel::viewChangeShow,
          mainSurfaceMerryGoRound::viewChangeShow})
        host::guarded("frame", viewChangeShow);
}
