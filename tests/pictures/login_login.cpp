/*
 * Brings the login into its different states: signed out, returning, signed in, choosing a server,
 * or after trouble. Saved accounts, settings and network faults are arranged before the login or
 * loading scene starts, while changes to the open login follow openLogin.
 */
#include "tests/game/login.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "game/login/AreaSelectLayer.h"
#include "game/login/HealthGameAdviceLayer.h"
#include "game/login/LoginLayer.h"
#include "game/login/MaintainAlertLayer.h"
#include "tests/pictures/gallery.h"
#include "tests/play/package.h"

namespace login_login_pictures {

SCREEN(login_signed_out) {
    openLogin(play);
    play.wait(1);
}

SCREEN(login_going_on) {
    g_Account->saveUserInfo({"88002", "the.lord.of.the.northern.gate@example.org", "secret1"});
    // Has to be the id of the account saved above, so that the login finds the one last played.
    g_Account->getUserConfig().lastPlayed = "88002";
    openLogin(play);
    play.wait(1);
}

SCREEN(login_signed_in) {
    openLogin(play);
    // Uses the login layer that openLogin has just put up, so it cannot come earlier.
    LoginLayer::current()->changeBtnStatus(true);
    play.wait(1);
}

SCREEN(login_maintenance) {
    openLogin(play);
    g_sceneManager->addNodeForUI(MaintainAlertLayer::create(g_tr("serverMaintainDefaultTip")));
    play.wait(0.5);
}

SCREEN(login_servers) {
    signIn(play);
    play.tap("bg_select_server");
    play.wait(0.5);
}

SCREEN(login_servers_group) {
    // Calls the function that SCREEN(login_servers) defines, so that screen must stay above this
    // one and keep its name.
    show_login_servers(play);
    tapRow(play, "ListView_left", 2);
}

SCREEN(login_servers_roles) {
    openLogin(play);
    // The history holds two roles, and the last server, 9, is one of them. It is set before the
    // window is opened.
    g_Account->setHistoryServerList(Value::parse(R"({"last": {"last_server_id": 9}, "list": [
        {"server_id": 9, "nick": "北地枪王", "level": 31, "avatar_id": 3},
        {"server_id": 1, "nick": "云中子", "level": 4, "avatar_id": 1}]})")
                                        .value());
    openWindow<AreaSelectLayer>();
    play.wait(0.5);
}

SCREEN(login_after_failed_loading) {
    // Cuts the request twice; this is arranged before the loading scene begins, or the first
    // request could get through.
    play.server.misbehave({.path = "ntpdate", .times = 2, .kind = standin::World::Mischief::cut});
    g_sceneManager->setScene(sceneMode::loading);
    play.wait(1);
}

SCREEN(login_by_user_code) {
    // Kept as a local for the whole function, so that its settings are still in place while the
    // login is opened and tapped.
    Package package;
    package.settings.userCodePassword = "tester01";
    openLogin(play);
    play.tap("btn_2").wait(0.2).tap("bg_input_3_0");
}

SCREEN(login_health_advice) {
    g_sceneManager->addNodeForSceneEffect(HealthGameAdviceLayer::create());
    play.wait(0.1);
}

}  // namespace login_login_pictures
