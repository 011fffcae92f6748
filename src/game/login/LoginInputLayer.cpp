/*
 * Signs the player in by name and password or by user code, with both typed into the same two
 * fields. Both ways check the fields before they close the window. The password way waits for the
 * platform's answer, then stores the chosen server under the account and runs the callback. The
 * code way gives the server straight to the login screen and starts the entry there.
 */
#include "game/login/LoginInputLayer.h"

#include "core/localization.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "core/versionConfig.h"
#include "game/login/AreaSelectLayer.h"
#include "game/login/LoginLayer.h"
#include "game/login/refusals.h"
#include "kit/airBox.h"

namespace {

void warn(const char* key) { toast(key, Ctp::error); }

// Signing in by user code is possible only when the build's settings hold a password for it.
bool hasUserCodes() { return !versionConfig().userCodePassword.empty(); }

}  // namespace

LoginInputLayer::LoginInputLayer(std::function<void()> successCallBack) : successCallBack_(std::move(successCallBack)) {
    // The login screen takes a user code that isn't empty as proof of identity, so one left from
    // an earlier try must go before another account signs in.
    g_Account->setLoginUserCode("");
    loadUI("login_login");
    ui<EditBox>("TextField_1")
        .setPlaceholder(g_tr("accountLoginInputUserNamePlaceHolder") + (hasUserCodes() ? "或联盟号" : ""));
    closeOn("btn_close");
    actOn("btn_register", [this] { login(); });

    ui("Panel_6").setVisible(localization::countryKey() != "zhcn");
    actOn("Panel_6", [this] { ui("Panel_7").setVisible(true); });
    regBtnCallback("Panel_7", [this] {
        g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
        ui("Panel_7").setVisible(false);
    });
    actOn("Button_1_0", [this] {
        close();
        if (LoginLayer* screen = LoginLayer::current()) screen->doVerfityUid("facebook");
    });
    installUserCode();
}

void LoginInputLayer::installUserCode() {
    const LoginLayer* screen = LoginLayer::current();
    // Starts with the server that the login screen shows; without a screen or a server, target_
    // stays empty until a row is tapped.
    if (const ServerListEntry* server = screen ? screen->getCurrentSelectedAreaInfo() : nullptr) setTarget(*server);

    ui("Panel_11").setVisible(hasUserCodes());
    actOn("btn_usercode", [this] { loginByUserCode(); });
    actOn("bg_input_3_0", [this] { ui("servers").setVisible(!ui("servers").visible()); });
    auto& list = ui<ListView>("ListView_2");
    for (const ServerListEntry& server : g_Account->gameServerList) {
        // The row keeps its own copy of the server, because the list in g_Account can be replaced
        // by a later request.
        list.append(AreaSelectLayer::serverRow(server, [this, server] {
            setTarget(server);
            ui("servers").setVisible(false);
        }));
    }
}

void LoginInputLayer::setTarget(const ServerListEntry& server) {
    target_ = server;
    setText("Text_25", server.areaName + " " + server.name);
}

void LoginInputLayer::login() {
    const std::string name = ui<EditBox>("TextField_1").text(), password = ui<EditBox>("TextField_3").text();
    if (name.empty()) return warn("accountInputUserTip");
    if (password.empty()) return warn("accountInputPasswordTip");
    if (!Account::isRightPassword(password)) return warn("accountPasswordWrong");
    g_Account->userPlatformLogin(name, password, bound(unlessRefused([this](const Value&) { onLogin(); })));
}

void LoginInputLayer::onLogin() {
    // The chosen server is saved under the account's name, which is known only now.
    const std::string key = g_Account->getTargetAreaTag();
    // LoginLayer::updateView reads this number and puts it before its own choice. It must be saved
    // before the callback below, which refreshes that view.
    if (target_ && g_saveCache->number(key) != target_->id) g_saveCache->set(key, target_->id);
    close();
    if (successCallBack_) successCallBack_();
}

void LoginInputLayer::loginByUserCode() {
    const std::string code = ui<EditBox>("TextField_1").text();
    if (code.empty()) return warn("accountInputUserCodeTip");
    // Here the second field must hold the build's password for user codes, not the password of an
    // account.
    if (!hasUserCodes() || ui<EditBox>("TextField_3").text() != versionConfig().userCodePassword)
        return warn("accountInputPasswordTip");
    LoginLayer* screen = LoginLayer::current();
    if (!screen) return;
    // A user code has no saved choice of its own, so the server is set on the screen directly.
    if (target_) screen->setCurrentSelectedAreaInfo(*target_);
    close();
    // doEnterGameHandler reads the code to decide whether anybody is known, so it must be set
    // first.
    g_Account->setLoginUserCode(code);
    screen->doEnterGameHandler();
}
