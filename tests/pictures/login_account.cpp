/*
 * Shows the account windows around the login: signing in, registering, the list of saved accounts,
 * notices and settings. show puts a window up in place of the web view and waits, after which a
 * screen may tap further. Saved accounts and platform settings have to be in place before the
 * window that reads them is made.
 */
#include "core/sceneManager.h"
#include "doors/login.h"
#include "game/login/AccountManagerLayer.h"
#include "game/login/LoginInputLayer.h"
#include "game/login/NoticeLayer.h"
#include "game/login/RegistInfoInputLayer.h"
#include "game/login/RegisterAgreementLayer.h"
#include "game/login/questionnaire.h"
#include "game/login/settingNoticeLayer.h"
#include "host/channel.h"
#include "tests/game/login.h"
#include "tests/pictures/gallery.h"

namespace login_account_pictures {

void show(Play& play, NodePtr window) {
    // Empties the web view's root first, so that nothing left there shows together with the
    // window.
    g_sceneManager->clearRoot(SceneManager::webView);
    g_sceneManager->addNodeForUI(std::move(window));
    play.wait(0.5);
}

// Saves names of different kinds and lengths, a long address among them, to show how the list
// copes. Must run before the manager layer is constructed.
void saveAccounts() {
    g_Account->saveUserInfo({"88001", "guest10001@guest.standin", "secret1"});
    g_Account->saveUserInfo({"88002", "the.lord.of.the.northern.gate@example.org", "secret1"});
    g_Account->saveUserInfo({"88003", "13800000001", "secret1"});
}

SCREEN(account_login) { show(play, std::make_shared<LoginInputLayer>()); }

SCREEN(account_register_phone) {
    show(play, std::make_shared<RegistInfoInputLayer>());
    play.tap("btn_send");
}

SCREEN(account_register_mail) {
    show(play, std::make_shared<RegistInfoInputLayer>());
    play.tap("btn_tab_2").tap("btn_register");
}

SCREEN(account_phone_codes) {
    show(play, std::make_shared<RegistInfoInputLayer>());
    play.tap("Panel_dianji");
}

SCREEN(account_agreement) { show(play, std::make_shared<RegisterAgreementLayer>()); }

SCREEN(account_manager) {
    saveAccounts();
    show(play, std::make_shared<AccountManagerLayer>());
}

SCREEN(account_manager_list) {
    saveAccounts();
    show(play, std::make_shared<AccountManagerLayer>());
    play.tap("bg_input_1");
}

SCREEN(account_unsaved) {
    openLogin(play);
    // The account advice is raised on top of the opened login, with an empty callback because
    // nobody answers it.
    g_Account->advise("accountsUnsaved", [] {});
    play.wait(0.5);
}
SCREEN(account_unread) {
    openLogin(play);
    g_Account->advise("accountsUnread", [] {});
    play.wait(0.5);
}

SCREEN(account_notice) { show(play, std::make_shared<NoticeLayer>()); }
SCREEN(account_questions) {
    // Done by hand here because checkShow puts up its own window, so there is none to pass to
    // show.
    g_sceneManager->clearRoot(SceneManager::webView);
    // The platform is switched for the check alone. The assignment after it resets the whole
    // services object, not just this field, so later code finds the defaults again.
    host::channel::services().platform = host::channel::Platform::android;
    questionnaire::checkShow();
    host::channel::services() = {};
    play.wait(0.5);
}
SCREEN(account_settings) { show(play, settingLayer::create()); }
SCREEN(account_settings_off) {
    show(play, settingLayer::create());
    play.tap("Image_6").tap("Image_8");
}
SCREEN(account_push_notices) { show(play, settingNoticeLayer::create()); }

}  // namespace login_account_pictures
