/*
 * Runs the login screen from the health advice to the change of scene. onEnter leads to
 * requestServerList, whose reply fills the list in g_Account, shows the notice and settles who is
 * signed in. updateView picks the server and copies it to area_, which the entry then uses. A tap
 * on the enter button goes through doEnterGameHandler, enterGame, checkPlayer and onPlayerChecked,
 * with the server's answers deciding whether it gets further. What must outlast one screen is in
 * loginState; accounts and servers are held by g_Account.
 */
#include "game/login/LoginLayer.h"

#include "core/Consts.h"
#include "core/display.h"
#include "core/langConfig.h"
#include "core/localization.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "core/versionConfig.h"
#include "game/login/AccountManagerLayer.h"
#include "game/login/AreaSelectLayer.h"
#include "game/login/HealthGameAdviceLayer.h"
#include "game/login/LoginInputLayer.h"
#include "game/login/MaintainAlertLayer.h"
#include "game/login/NoticeLayer.h"
#include "game/login/PluginChannel.h"
#include "game/login/RegistInfoInputLayer.h"
#include "game/login/refusals.h"
#include "game/login/sdkManager.h"
#include "host/clock.h"
#include "host/fresh.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "stage/director.h"

namespace {

// This state is kept when the player returns to the login, so the advice is shown only once and a double tap enters
// once.
struct LoginState {
    LoginLayer* shown = nullptr;
    // In seconds of the steady clock. Starting at -60 lets the first tap through even if the clock
    // reads 0, since 0 - (-60) is well over the pause of 5.
    double enterTapped = -60;
    bool advised = false;
};
constinit host::Fresh<LoginState> loginState;

// Builds for these stores log in with the store's own account.
constexpr std::string_view storeChannels[] = {"huawei", "aligames", "qiangwan", "haowan"};

bool isZhcn() { return langConfig::getCountryCode() == "zhcn"; }

void showNotice() { g_sceneManager->addNodeForWebView(std::make_shared<NoticeLayer>()); }

// Returns the first match, or null. The pointer leads into the list in g_Account and dies when
// that list is replaced, so copy the server to keep it.
const ServerListEntry* serverWith(auto matches) {
    const auto& servers = g_Account->gameServerList;
    const auto found = std::ranges::find_if(servers, matches);
    return found == servers.end() ? nullptr : &*found;
}
const ServerListEntry* serverById(std::int64_t id) {
    return serverWith([id](auto& server) { return server.id == id; });
}
const ServerListEntry* recommended() {
    return serverWith([](auto& server) { return server.default_enter == 1; });
}

}  // namespace

NodePtr LoginLayer::create() { return std::make_shared<LoginLayer>(); }
LoginLayer* LoginLayer::current() { return loginState->shown; }

// A saved id of 0 or less becomes 1. The id needn't be on the list, as updateView has fallbacks
// for that.
LoginLayer::LoginLayer() : areaId_(std::max(g_Account->getUserConfig().lastServerId, 1)) {
    loadUI("login_index");
    const auto scene = [this](int z) {
        auto picture = gameTools::LoadVelaAni("Effect_RenWuLoading");
        picture->setPosition(width() / 2, height() / 2);
        return ui("mask").add(picture, z);
    };
    scene(1)->play("Animation1");
    title_ = scene(2);
    // The title stays hidden until the server list has arrived.
    title_->setVisible(false);

    ui("zhonggao").setVisible(isZhcn());
    ui("no_login").setVisible(false);
    ui("Button_manage").setVisible(false);
    ui("who").setVisible(false);
    ui("Button_manage").setPosition(g_display->right_top - stage::Vec2{5, 5});
    ui("Button_notice").setPosition(g_display->left_top + stage::Vec2{5, -5});
    for (const char* name : {"Button_manage", "Button_notice"}) ui(name).setScale(g_display->scale);

    actOn("bg_select_server", [this] { chooseServer(); });
    actOn("btn_login", [this] { doEnterGameHandler(); });
    actOn("Button_manage", [this] { openAccounts(); });
    actOn("btn_1", [this] { goOn(); });
    actOn("btn_2", [this] { openWindow<LoginInputLayer>(bound([this] { updateView(); })); });
    actOn("Button_notice", showNotice);
    g_Account->verified.on(life(), [this] {
        changeBtnStatus(true);
        updateView();  // the account may have chosen a server for this login
    });
    // PluginChannel::onResult sends this event for other results too, so the type must be checked.
    listen(Consts::CustomEvent::TavrinSdkUserActionResult, [this](const Value& event) {
        if (event["type"].integer() == host::channel::loginSuccess) onChannelLogin();
    });
    onBackKey([] {
        sdkManager::exitGame();
        return true;
    });
}

void LoginLayer::onEnter() {
    loginState->shown = this;
    // The order of the two tests matters. In other regions the flag isn't touched; in zhcn,
    // exchange returns false the first time and sets the flag, so the advice runs once and later
    // visits go straight to the servers.
    if (!isZhcn() || std::exchange(loginState->advised, true)) return requestServerList();

    constexpr double stays = 3.8, fades = 0.35;
    const NodePtr advice = HealthGameAdviceLayer::create();
    g_sceneManager->addNodeForSceneEffect(advice);
    advice->run(stage::sequence({stage::delay(stays), stage::fadeOut(fades)}));
    // The servers are requested after 3.8 + 0.35 = 4.15 seconds, when the fade is over. The
    // callback belongs to the advice, so it holds a plain pointer: a shared one would make the
    // node own itself. Removing the node comes last for the same reason.
    advice->later(stays + fades, bound([this, advice = advice.get()] {
                      requestServerList();
                      advice->remove();
                  }));
}

void LoginLayer::onExit() {
    // If another login screen has already entered, shown points to that one and must not be
    // cleared by the screen that leaves.
    if (loginState->shown == this) loginState->shown = nullptr;
}

// ---- the server

void LoginLayer::requestServerList() {
    g_Account->requestServerList(bound([this](Account::Servers servers) {
        // Without servers nothing further can be chosen, so the rest is put off and the message's
        // button asks again, as often as needed.
        if (servers.empty()) {
            g_msgBox->show(g_tr("getServerListFail"), {.callback = bound([this](int) { requestServerList(); }),
                                                       .okLabel = g_tr("retryGetServerList")});
            return;
        }
        // The list must be stored before updateView searches it.
        g_Account->gameServerList = std::move(servers);
        updateView();
        showNotice();
        signOut();
        title_->setVisible(true);
        title_->play("Animation2");
        stage::director().countNoTimeForNextStep();
    }));
}

// The login screen signs out when it opens, unless the channel has just switched the account. If the channel doesn't
// ask for a new login itself, the screen signs in the account that played here last.
void LoginLayer::signOut() {
    if (isSwitchingAccount()) return;
    // The logout is called before the channel is compared, so it also runs for the aggregator,
    // whose login then starts with a tap on the enter button.
    const bool channelAsks = g_Account->sdkLogout();
    if (channelAsks || g_Account->getDownloadChannel() == sdkManager::aggregator) return;
    changeBtnStatus(false);
    if (g_Account->getLastPlayed()) goOn();
}

// Picks the server in rising order of priority: the first on the list, the recommended one, the
// one with areaId_, and the one saved for the account. With areaId_ 7, a recommended server 3 and
// a saved 5, it shows 5; if 5 is no longer listed it shows 7, and if 7 is gone too, 3. With no
// server at all, area_ and the texts stay as they are.
void LoginLayer::updateView() {
    const ServerListEntry* shown = serverById(areaId_);
    if (!shown) shown = recommended();
    if (!shown && !g_Account->gameServerList.empty()) shown = &g_Account->gameServerList.front();
    const std::int64_t picked = g_saveCache->number(g_Account->getTargetAreaTag());
    // A saved 0 means that no server was picked; onPlayerChecked resets the number to 0 after a
    // login.
    if (const ServerListEntry* target = picked > 0 ? serverById(picked) : nullptr) shown = target;
    if (!shown) return;
    // A copy, so that area_ stays valid when the list is replaced.
    area_ = *shown;
    setText("Text_area_num", area_->areaName);
    setText("Text_server_name", area_->name);
    setText("Text_new", area_->isNew > 0 ? g_tr("serverNew") : "");
}

void LoginLayer::chooseServer() {
    openWindow<AreaSelectLayer>(bound([this](int id) {
        areaId_ = id;
        // This changes the settings in memory; enterGame is what calls saveToFile.
        g_Account->getUserConfig().lastServerId = id;
        updateView();
    }));
}

// ---- the account

void LoginLayer::changeBtnStatus(bool isLogin) {
    for (const char* name : {"btn_login", "area_select"}) ui(name).setVisible(isLogin);
    ui("no_login").setVisible(!isLogin);
    ui("Button_manage").setVisible(true);
    const SavedAccount* last = g_Account->getLastPlayed();
    const bool known = !g_Account->getUserConfig().accountList.empty();
    // The caption must match what goOn does: it signs in the last account if there is one, else
    // opens the account list, or the registration when no account is saved.
    ui<Button>("btn_1").setCaption(g_tr(last ? "accountGoOn" : known ? "accountChoose" : "accountRegistLabel"));
    // While signed out this names the account that goOn would use. An empty name hides the row.
    const std::string who = isLogin ? g_Account->getUserPlatformAccount() : last ? last->user_account : "";
    ui("who").setVisible(!who.empty());
    setText("Text_who", AccountManagerLayer::convertUserName(who));
}

void LoginLayer::goOn() {
    const SavedAccount* last = g_Account->getLastPlayed();
    if (!last) return openAccounts();
    // Nothing is left to do here on success, because the constructor's listener to verified
    // switches the buttons and the server.
    g_Account->userPlatformLogin(last->user_account, last->password, bound(unlessRefused([](const Value&) {})));
}

void LoginLayer::openAccounts() {
    if (g_Account->getUserConfig().accountList.empty())
        openWindow<RegistInfoInputLayer>();
    else
        openWindow<AccountManagerLayer>();
}

// The server must be chosen before its status is read, or the maintenance notice could be about
// the server shown before the login.
void LoginLayer::onChannelLogin() {
    changeBtnStatus(true);
    useDefaultAreaId();
    if (area_ && area_->status > 0) MaintainAlertLayer::show(*area_);
    toast("loginSuccess");
}

// Chooses the server that the account played on last, or else the recommended one.
void LoginLayer::useDefaultAreaId() {
    // PluginChannel::onResult stores this history before it sends the login event. A
    // last_server_id of 0 counts as none, and if no server is recommended either, areaId_ keeps
    // its value.
    const auto& history = g_Account->getHistoryServerList();
    if (history && history->last.last_server_id)
        areaId_ = history->last.last_server_id;
    else if (const ServerListEntry* server = recommended())
        areaId_ = server->id;
    updateView();
}

void LoginLayer::onClickAccountManagerHandler() {
    // With a remembered login the button to enter stays available behind the account window.
    // Otherwise this signs out and offers the button to sign in.
    if (!g_Account->getUserConfig().lastLoginAccount.user_account.empty()) {
        openWindow<AccountManagerLayer>();
        return changeBtnStatus(true);
    }
    g_Account->sdkLogout();
    changeBtnStatus(false);
}

// With nothing to run afterwards this only signs in, so the player must tap again to enter.
void LoginLayer::doVerfityUid(const std::string& channel) { verify(channel, {}); }

void LoginLayer::verify(const std::string& channel, std::function<void()> then) {
    g_Account->doVerfityUid(channel, bound(unlessChannelRefuses([then = std::move(then)] {
                                // The account is marked as verified before the next step, because
                                // enterGame looks at the account's uid.
                                g_Account->channelVerified();
                                if (then) then();
                            })));
}

// ---- entering the game

void LoginLayer::doEnterGameHandler() {
    constexpr double pause = 5;
    const double now = host::clock::steady();
    // An ignored tap doesn't move the time. After a tap at 100, one at 103 is dropped and one at
    // 105 counts, since 105 - 100 is not below 5. Taps that lead only to a login also start the
    // pause.
    if (now - loginState->enterTapped < pause) return;
    loginState->enterTapped = now;

    const std::string& channel = g_Account->getDownloadChannel();
    const bool known = !g_Account->getUserPlatformUid().empty(), byCode = !g_Account->getLoginUserCode().empty();
    if (channel == sdkManager::aggregator) {
        PluginChannel* plugin = PluginChannel::getInstance();
        // getInstance returns null when there is no package to connect to, and then this channel
        // has no way to log in.
        if (!plugin) return g_airBox->show("pluginChannel invaild", Ctp::error);
        // Signing out here doesn't sign out of the store, and only a login through the store names the account.
        return known && plugin->isLogined() ? enterGame() : plugin->login();
    }
    // After this login the uid is known, so the next tap passes by this line.
    if (!known && std::ranges::count(storeChannels, channel)) return doVerfityUid(channel);
    // A token alone is enough to try, even without a uid, because the check below can still prove
    // the account.
    const bool provable = channel == "qirv_cn" && !g_Account->getToken().empty();
    // Nothing identifies the player: no uid, no user code and no token to prove. The screen goes
    // back to the button to sign in.
    if (!known && !byCode && !provable) return changeBtnStatus(false);
    // The login server must accept the token before the client may enter a game server.
    if (channel == "qirv_cn" && !byCode) return verify("qirv", [this] { enterGame(); });
    enterGame();
}

void LoginLayer::enterGame() {
    // Tested again here because a token can bring the player this far without a uid. Entering
    // needs a server and either a uid or a user code.
    if (!area_ || (g_Account->getUserPlatformUid().empty() && g_Account->getLoginUserCode().empty())) return;
    if (versionConfig().logicDebug) {
        const std::string& code = g_Account->getLoginUserCode();
        g_airBox->show(code.empty() ? "gameUuid:" + g_vhHttp->getUUID().text : "userCode:" + code);
    }
    // The limit itself is still allowed: with a maximum of 100, server 100 opens and 101 is
    // refused. This comes before anything is stored, so a refused server doesn't become the
    // current one.
    if (g_Account->getChannel() == "facebook" && area_->id > versionConfig().facebookAcountEnableMax)
        return g_msgBox->show(g_tr("accountFbDisableTip", {{"area_name", area_->name}}));

    g_Account->setCurrentAreaInfo(*area_);
    SavedAccounts& saved = g_Account->getUserConfig();
    // A server_id of 0 leaves the id saved earlier in place.
    if (area_->server_id) saved.lastServerId = area_->server_id;
    saved.lastPlayed = g_Account->getUserPlatformUid();
    g_Account->saveToFile();
    sdkManager::updateQuenTaClientId();

    // Three questions in a row: does the server answer, which valid code does it give, and does it
    // know the player. The current server is set above, before the first request is posted.
    g_Account->probe(*area_, bound([this](bool answers) {
        if (!answers) return checkNeedShowMaintainNotice();
        post(
            "common/getValidCode", Json::object(),
            [this](const Reply& reply) {
                // A failed request is treated like a server that doesn't answer, so both end in
                // the maintenance notice or an error.
                if (!reply) return checkNeedShowMaintainNotice();
                checkPlayer(reply.data["valid_code"].text());
            },
            Busy::yes);
    }));
}

// Sends the code from getValidCode together with details of the device and the channel. The store
// from which the game was downloaded also serves as the pay channel.
void LoginLayer::checkPlayer(const std::string& validCode) {
    gameTools::reqDeviceNameAndSystemVersion([&](auto& device, auto& system, auto& platform) {
        const std::string& from = g_Account->getDownloadChannel();
        post(
            "common/checkPlayer",
            {{"valid_code", validCode},
             {"login_channel", g_Account->getChannel()},
             {"download_channel", from},
             {"pay_channel", from},
             {"platform", platform},
             {"device_mode", device},
             {"system_version", system},
             {"lang", langConfig::getLanguage().value_or("")},
             {"af_uid", sdkManager::getPellorUID()},
             {"af_media_sourc", sdkManager::getPellorConversionData()}},
            [this](const Reply& reply) {
                if (reply) onPlayerChecked(reply.data);
            },
            Busy::yes);
    });
}

void LoginLayer::onPlayerChecked(const Value& data) {
    g_session->loginHashCode = data["login_hashcode"].text();
    // The choice of a server held only for this login. It may have been made before anybody had signed in.
    for (const std::string& tag : {g_Account->getTargetAreaTag(), "target_area__" + g_Account->getChannel()})
        if (g_saveCache->number(tag) != 0) g_saveCache->set(tag, 0);
    g_Account->requestPlayerServerList();

    enum { newPlayer, oldPlayer };
    // The reply holds 0 for a new player and 1 for one who has played before. A missing value
    // becomes -1, which matches neither, so the scene doesn't change.
    const auto known = data["checkPlayer"].integer(-1);
    if (known == oldPlayer || known == newPlayer) {
        // A new player goes to the cg scene and is reported as a created role; a returning one
        // goes to loading and is reported as entered.
        sdkManager::updateRoleInfo(known == oldPlayer ? sdkManager::roleEntered : sdkManager::roleCreated);
        g_sceneManager->setScene(known == oldPlayer ? sceneMode::loading : sceneMode::cg);
    }
    sdkManager::trackLoginEvent();
}

// The last stop of a failed entry. A status above 0 on the chosen server explains the failure, so
// its notice is shown; otherwise a general error appears.
void LoginLayer::checkNeedShowMaintainNotice() {
    if (area_ && area_->status > 0) return MaintainAlertLayer::show(*area_);
    toast("accountGetMessageTypeFail", Ctp::error);
}
