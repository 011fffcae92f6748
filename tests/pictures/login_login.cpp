#include "core/localization.h"
#include "core/sceneManager.h"
#include "game/login/AreaSelectLayer.h"
#include "game/login/HealthGameAdviceLayer.h"
#include "game/login/LoginLayer.h"
#include "game/login/MaintainAlertLayer.h"
#include "tests/pictures/gallery.h"

namespace {

void openLogin(Play& play) {
    g_sceneManager->setScene(sceneMode::login);
    play.wait(2);
    g_sceneManager->clearRoot(SceneManager::webView);
}

}  // namespace

SCREEN(login_signed_out) { openLogin(play); }

SCREEN(login_signed_in) {
    openLogin(play);
    LoginLayer::current()->changeBtnStatus(true);
    play.wait(0.5);
}

SCREEN(login_maintenance) {
    openLogin(play);
    g_sceneManager->addNodeForUI(MaintainAlertLayer::create(g_tr("serverMaintainDefaultTip")));
    play.wait(0.5);
}

SCREEN(login_servers) {
    openLogin(play);
    g_sceneManager->addNodeForUI(std::make_shared<AreaSelectLayer>());
    play.wait(0.5);
}

SCREEN(login_health_advice) {
    g_sceneManager->addNodeForSceneEffect(HealthGameAdviceLayer::create());
    play.wait(0.1);
}
