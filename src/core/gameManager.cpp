/*
 * Spreads each frame over the modules and passes background and foreground changes on to the
 * network, the director and the music.
 */
#include "core/gameManager.h"

#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "core/timeManager.h"
#include "core/vhNet.h"
#include "host/clock.h"
#include "stage/director.h"

GameManager::GameManager() : backgroundStart_(host::clock::seconds()) {}

void GameManager::onMainLoop(double delta) {
    g_clock->updateForMainLoop();
    g_autoCallback->updateForMainLoop(delta);
    g_timeManager->updateForMainLoop();
    online::updateForMainLoop();
    g_vhNet->updateForMainLoop(delta);
}

void GameManager::onDidEnterBackground() {
    g_vhNet->reqToPauseServerHearBeat(true);
    stage::director().pause();
    g_musicManager->onDidEnterBackground();
    if (g_sceneManager->inGame()) backgroundStart_ = host::clock::seconds();
}

void GameManager::onWillEnterForeground() {
    g_vhNet->reqToPauseServerHearBeat(false);
    stage::director().resume();
    g_musicManager->onWillEnterForeground();
    if (!g_sceneManager->inGame()) return;
    // If the clock reads less than at the start, the time away is 0: from 1000 to 990 gives 0, not
    // -10.
    const std::int64_t now = host::clock::seconds(), away = std::max<std::int64_t>(0, now - backgroundStart_);
    // Moving the start on keeps a repeated foreground call from counting the same seconds twice.
    backgroundStart_ = now;
    onForegroundInGame(away);
}

void GameManager::reStartGame() { wish_ = Wish::restart; }
