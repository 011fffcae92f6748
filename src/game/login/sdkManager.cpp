/*
 * Connects the game with the channel's login, role reports, exit dialog and tracking. Calls go out
 * through optional entries of services(), through named channel calls or through the bundled
 * plugin, and an absent entry is skipped or replaced by a default. The channel's reports come back
 * through the onBrenlo functions, which pass the identity to g_Account and change the scene where
 * needed. Both directions share SdkState, above all its switching flag.
 */
#include "game/login/sdkManager.h"

#include "core/Consts.h"
#include "core/gameManager.h"
#include "core/json.h"
#include "core/langConfig.h"
#include "core/localization.h"
#include "core/packageVersion.h"
#include "core/sceneManager.h"
#include "core/versionConfig.h"
#include "game/login/PluginChannel.h"
#include "host/channel.h"
#include "host/clock.h"
#include "host/fresh.h"
#include "kit/airBox.h"
#include "state/Account.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/money.h"

using host::channel::call;
using host::channel::Platform;
using host::channel::services;

namespace {

// The times start at -60 so that a back press right after the start counts neither as a quick
// repeat nor as the second press. The conversion data stays the text "null" until the handler
// delivers some.
struct SdkState {
    std::string pushId, conversionData = "null";
    bool switching = false;
    double backPressed = -60, exitOffered = -60;
};
constinit host::Fresh<SdkState> sdkState;

bool isIos() { return services().platform == Platform::iphone || services().platform == Platform::ipad; }

// Whether the package can say which advertisement the player came from. Packages before version 2.1 can't.
bool knowsOrigin() { return isIos() && isAtLeast(versionConfig().packageVersion, 2, 1); }

void track(std::string_view event) {
    if (isIos() && versionConfig().packageVersion != "0.0.0.1") call(event);
}

}  // namespace

void sdkManager::init() {
    if (knowsOrigin() && services().registerAfScriptHandler)
        services().registerAfScriptHandler([](const std::string& data) { sdkState->conversionData = data; });
}

// Google Plus needs Android and a country other than zhcn. Any other name except qirv is refused.
bool sdkManager::isChannelVaild(const std::string& loginChannel) {
    if (loginChannel == "googleplus")
        return services().platform == Platform::android && langConfig::getCountryCode() != "zhcn";
    return loginChannel == "qirv";
}

// Opens the channel's login window, from which the next identity arrives in onBrenloSdkLogin.
// During a switch it returns false, because onBrenloSdkSwitchAccount has already delivered the new
// identity.
bool sdkManager::logout() {
    const bool asks = services().platform == Platform::android || services().platform == Platform::iphone;
    if (!asks || !services().login || sdkState->switching) return false;
    services().login();
    return true;
}

// Does nothing until the player's data is loaded. A server that is missing from the list is
// reported as "unknown", and the level is at least 1.
void sdkManager::updateRoleInfo(int report) {
    if (!services().updateRoleInfo) return;
    const auto player = g_PlayerMode->GetData();
    if (!player) return;
    const auto& servers = g_Account->gameServerList;
    const auto server = std::ranges::find(servers, player->server_id, &ServerListEntry::id);
    const Json role = {{"optType", report},
                       {"balance", player->rmb_gem},
                       {"roleId", player->id},
                       {"roleLevel", std::max(player->level, 1)},
                       {"roleName", player->nick},
                       {"roleVip", player->vip_level},
                       {"cTime", player->create_time},
                       {"serverName", server == servers.end() ? "unknown" : server->areaName},
                       {"serverId", player->server_id}};
    services().updateRoleInfo(role.dump());
}

// Serves two kinds of Android package with one set of fields. The plugin gets the numbers as text.
// The other channel gets the same object, but with the level and the creation time put back as
// numbers.
void sdkManager::addPlayerInfo(int report) {
    const bool bundled = g_Account->getDownloadChannel() == aggregator;
    if (services().platform != Platform::android || (!bundled && g_Account->getDownloadChannel() != "aligames")) return;
    const auto player = g_PlayerMode->GetData();
    if (!player) return;
    const auto alliance = g_AllianceMode->getSelfHaveAlliance() ? g_AllianceMode->GetData() : nullptr;
    const ServerListEntry& area = g_Account->getCurrentAreaInfo();
    const auto text = [](auto number) { return std::to_string(number); };
    Json role = {{"dataType", text(report)},
                 {"roleId", text(player->id)},
                 {"roleName", player->nick},
                 {"roleLevel", text(player->level)},
                 {"zoneId", text(area.id)},
                 {"zoneName", area.name},
                 {"balance", text(gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Gem))},
                 {"partyName", alliance ? alliance->name : "暂无公会"},
                 {"vipLevel", text(player->vip_level)},
                 {"roleCTime", text(player->create_time)},
                 {"roleLevelMTime", text(player->levelup_time)}};
    if (bundled) {
        if (const PluginChannel* plugin = PluginChannel::getInstance()) plugin->submitLoginGameRole(role.dump());
        return;
    }
    role["roleLevel"] = player->level;
    role["roleCTime"] = player->create_time;
    call("submitRoleData", role.dump());
}

void sdkManager::alertExitGame() {
    if (services().platform == Platform::android && g_Account->getDownloadChannel() == aggregator) call("exitGame");
}

// Tries the bundled plugin first, then the channel's own exit, then the game's double press. An
// aggregator package without a plugin instance falls through to the later ways.
void sdkManager::exitGame() {
    if (PluginChannel* plugin = g_Account->getDownloadChannel() == aggregator ? PluginChannel::getInstance() : nullptr)
        return plugin->exit();
    if (services().exitGame) return services().exitGame();
    constexpr double tooQuick = 0.5, patience = 3;
    const double now = host::clock::steady();
    // Quick presses are meant for windows, and leave no time to read the notice.
    if (now - std::exchange(sdkState->backPressed, now) < tooQuick) return;
    if (now - sdkState->exitOffered < patience) return g_gameManager->exitGame();
    sdkState->exitOffered = now;
    toast("exitGameAgain");
}

void sdkManager::trackLoginEvent() { track("trackLoginEvent"); }
void sdkManager::trackTutorialCompletionEvent() { track("trackTutorialCompletionEvent"); }

std::string sdkManager::getPellorUID() {
    return knowsOrigin() ? call("getPellorUID").value_or("null") : std::string("null");
}
std::string sdkManager::getPellorConversionData() {
    if (knowsOrigin()) call("getPellorData");  // the answer goes to the handler, so it is returned by a later call
    return sdkState->conversionData;
}

void sdkManager::updateQuenTaClientId() {
    sdkState->pushId = services().pushClientId ? services().pushClientId() : std::string();
}
std::string sdkManager::getQuenTaClientId() { return sdkState->pushId; }

// ---- reports of the channel

namespace {

// The three fields are stored before verified() is called, so that it finds the new identity
// complete.
void takeIdentity(const std::string& id, const std::string& name, const std::string& token) {
    g_Account->setUserPlatformUid(id);
    g_Account->setUserPlatformAccount(name);
    g_Account->setToken(token);
    g_Account->verified();
}

bool isIn(sceneMode mode) { return g_sceneManager->getCurrentSceneMode() == mode; }

}  // namespace

// Any code other than 1 counts as a failed login and logs the account out.
void onBrenloSdkLogin(int retCode, const std::string& id, const std::string& name, const std::string& token) {
    constexpr int success = 1;
    sdkState->switching = false;
    if (retCode != success) return g_Account->logout();
    takeIdentity(id, name, token);
}

void onBrenloSdkLogout() {
    sdkState->switching = false;
    if (isIn(sceneMode::login)) g_Account->logout();
    if (isIn(sceneMode::game)) g_sceneManager->setScene(sceneMode::login);
}

// The order matters: the logout runs while the old identity is still stored, and only then does
// the new one take its place. The flag stays set until the channel's next login or logout report.
void onBrenloSdkSwitchAccount(const std::string& id, const std::string& name, const std::string& token) {
    sdkState->switching = true;
    g_Account->logout();
    takeIdentity(id, name, token);
    if (isIn(sceneMode::game)) g_sceneManager->setScene(sceneMode::login);
}

bool isSwitchingAccount() { return sdkState->switching; }
