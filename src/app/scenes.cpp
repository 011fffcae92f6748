#include "app/scenes.h"

#include "core/audioRecorderHelper.h"
#include "core/autoCallback.h"
#include "core/display.h"
#include "core/gameCommon.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "doors/king.h"
#include "game/battle/panels.h"
#include "game/frame/overlay.h"
#include "game/login/LoginLayer.h"
#include "game/login/screens.h"
#include "game/login/sdkManager.h"
#include "host/http.h"
#include "kit/screenFire.h"
#include "kit/ui.h"
#include "stage/director.h"
#include "stage/picture.h"
#include "stage/textures.h"
#include "state/guideData.h"
#include "state/perPlayer.h"
#include "state/requestManager.h"

namespace {

template <int sound>
void playMusic(sceneMode) {
    g_musicManager->playMusic(soundPath(sound), true);
}

template <NodePtr (*create)()>
void show(sceneMode) {
    g_sceneManager->addNodeForUI(create());
}

// Adds a node below all dialogs. It notices every touch that no dialog took, and lets it pass on.
void watchTouches(sceneMode) {
    auto node = std::make_shared<Node>();
    node->setName("msgLevelTouchEvent");
    const auto begin = [](const stage::Touch&) {
        mainSurfaceChat::onUpdateTaskGuideHand();
        return stage::Answer::refuse;
    };
    node->onTouch({.begin = begin, .watches = true});
    g_sceneManager->addNodeForMsgBox(node);
}

// A picture between the opening scene and the loading screen. Meanwhile the pictures of the opening scene are dropped.
void clearLayer(sceneMode last) {
    auto layer = std::make_shared<Node>();
    auto* picture = layer->make<Image>(resManager::getResPath(1999999));
    picture->setAnchor(0.5, 0.5);
    picture->setPosition(g_display->center);
    if (last == sceneMode::cg)
        layer->later(0.01, [] {
            stage::dropUnusedPictures();
            g_sceneManager->setScene(sceneMode::loading);
        });
    g_sceneManager->addNodeForUI(layer);
}

// Prepares behind the loading screen what takes longer than a frame: the memory for small pictures, and the city's
// ground.
void makeTextures(sceneMode) {
    if (!stage::director().watched()) return;
    stage::Node& root = *g_sceneManager->root(SceneManager::sceneEffect);
    root.later(0, stage::reserveTextures);
    double when = 0.2;  // seconds; the login screen's pictures are dropped before
    for (const int ground : {1999997, 1999998})
        root.later(when += 0.1, [ground] { stage::makeReady(stage::picture(resManager::getResPath(ground))); });
}

void showFrame(sceneMode) {
    // The order matters: each part covers those before it.
    for (const auto create :
         {mainSurfaceMerryGoRound::create, mainSurfaceMenu::create, mainSurfaceChat::create, mainSurfacePlayer::create,
          mainSurfaceQueue::create, mainSurfacePosition::create, mainSurfaceQueueWorld::create,
          mainSurfaceEventBar::create, mainSurfaceAllianceInvite::create, battlePanel::createGuildWar,
          battlePanel::createCityBattle, kingWarEnd::create})
        host::guarded("frame", [&] { g_sceneManager->addNodeForSurface(create()); });
    // The node that holds all roots gets the back key last, when no window has used it.
    g_sceneManager->root(SceneManager::surface)->parent()->onBackKey([] {
        sdkManager::exitGame();
        return true;
    });
}

constexpr SceneManager::Fill fills[] = {
    {sceneMode::login, SceneManager::map, playMusic<5000001>},
    {sceneMode::login, SceneManager::ui, show<LoginLayer::create>},
    {sceneMode::login, SceneManager::msgBox, watchTouches},

    {sceneMode::cg, SceneManager::map, playMusic<5000003>},
    {sceneMode::cg, SceneManager::ui, show<CGLayer::create>},
    {sceneMode::cg, SceneManager::msgBox, watchTouches},

    {sceneMode::clear, SceneManager::ui, clearLayer},
    {sceneMode::clear, SceneManager::msgBox, watchTouches},

    {sceneMode::loading, SceneManager::ui, show<loading::create>},
    {sceneMode::loading, SceneManager::sceneEffect, makeTextures},
    {sceneMode::loading, SceneManager::msgBox, watchTouches},

    {sceneMode::game, SceneManager::map, [](sceneMode) { changeMapScene::changeToHome(true); }},
    {sceneMode::game, SceneManager::surface, showFrame},
    {sceneMode::game, SceneManager::msgBox, watchTouches},
    {sceneMode::game, SceneManager::sceneEffect,
     [](sceneMode) { g_sceneManager->addNodeForSceneEffect(screenFire::create()); }},
};

// Forgets everything about the player, before another one may log in.
void leavePlayer() {
    g_guideData->forget();
    g_gameCommon->vhNetDeinit();
    host::http::discardAll();
    audioRecorderHelper::stopAudioPlay();
    g_autoCallback->clear();
    g_requestManager->forgetPlayer();
    playerVisit::end();
}

}  // namespace

void wireScenes() {
    g_sceneManager->fills = fills;
    g_sceneManager->leavingForLogin = leavePlayer;
}
