/*
 * Connects the client to the aggregator package through one shared object, made on first use. The
 * package reports logins, logouts and exits to onResult, which updates g_Account or restarts or
 * ends the game, then passes the result on as an event after a short delay. Functions that the
 * package doesn't provide are empty, so they are tested before each call.
 */
#include "game/login/PluginChannel.h"

#include <memory>

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/gameCommon.h"
#include "core/gameManager.h"
#include "core/sceneManager.h"
#include "core/versionConfig.h"
#include "data/tables.h"
#include "game/login/sdkManager.h"
#include "host/fresh.h"
#include "host/log.h"
#include "kit/airBox.h"
#include "state/Account.h"

using namespace host::channel;

namespace {

struct PluginState {
    std::unique_ptr<PluginChannel> instance;
};
constinit host::Fresh<PluginState> pluginState;

std::string checkAddress() { return versionConfig().configHost + "/login_server/aggregatorLogin"; }

// The name of the store. An Android store that the table doesn't list is a mistake in the build.
std::string nameOf(const std::string& channelId) {
    // Elsewhere the name stays empty, and onResult then leaves the account's channel as it is.
    if (services().platform != Platform::android) return {};
    if (const auto name = data::channelName(channelId)) return *name;
    throw std::runtime_error("pls check data,android_channel:" + channelId);
}

void showWhileDebugging(int result, const std::string& message) {
    if (versionConfig().logicDebug) g_airBox->show("code:" + std::to_string(result) + ",msg:" + message);
}

void onShared(int result, const std::string& message) {
    host::info("shared: ", result, " ", message);
    showWhileDebugging(result, message);
}

}  // namespace

PluginChannel* PluginChannel::getInstance() {
    // Returns the existing object, or null if the platform offers no aggregator. When making one
    // fails, nothing is stored, so the next call tries again.
    if (pluginState->instance || !services().aggregator) return pluginState->instance.get();
    const VersionConfig& config = versionConfig();
    auto plugin = services().aggregator({config.aggregatorKey, config.aggregatorSecret, config.aggregatorPrivateKey},
                                        checkAddress());
    if (plugin) pluginState->instance = std::make_unique<PluginChannel>(std::move(*plugin));
    return pluginState->instance.get();
}

// name_ is read from plugin_ and not from the parameter, which has been moved from by then. This
// relies on plugin_ being declared before name_.
PluginChannel::PluginChannel(Aggregator plugin) : plugin_(std::move(plugin)), name_(nameOf(plugin_.channelId)) {
    if (services().platform != Platform::android && plugin_.loadAllPlugins) plugin_.loadAllPlugins();
    listen();
    if (plugin_.listenToShares) plugin_.listenToShares(onShared);
    if (plugin_.startAnalytics) plugin_.startAnalytics();
}

// The package is still running after a restart of the client and may call the old callbacks.
PluginChannel::~PluginChannel() {
    // The callback from listen holds this object's address, so it is replaced by one that does
    // nothing before the object goes.
    for (const auto& listen : {plugin_.listen, plugin_.listenToShares})
        if (listen) listen([](int, const std::string&) {});
}

void PluginChannel::listen() {
    if (plugin_.listen) plugin_.listen([this](int result, const std::string& message) { onResult(result, message); });
}

void PluginChannel::login() {
    // Sets the callback again so that the result of this login reaches onResult.
    listen();
    if (plugin_.login) plugin_.login("1", checkAddress());
}

void PluginChannel::logout() const {
    if (plugin_.logout) plugin_.logout();
}

// A package without its own exit gets the game's question instead.
void PluginChannel::exit() const { plugin_.exit ? plugin_.exit() : sdkManager::alertExitGame(); }

void PluginChannel::submitLoginGameRole(const std::string& role) const {
    if (plugin_.submitLoginGameRole) plugin_.submitLoginGameRole(role);
}

void PluginChannel::onResult(int result, const std::string& message) {
    switch (result) {
        case loginSuccess:
            // Uid, channel and server history must be in place before the event is sent, because
            // LoginLayer picks its server from them.
            g_Account->setUserPlatformUid(plugin_.userId ? plugin_.userId() : std::string());
            if (!name_.empty()) g_Account->setChannel(name_);
            // A message that can't be parsed gives an empty value instead of an error.
            g_Account->setHistoryServerList(Value::parse(message).value_or(Value())["ext"]);
            break;
        case logoutSuccess:
        case accountSwitchSuccess:
            // Everything loaded so far belongs to the former account, so the client starts over.
            g_gameManager->reStartGame();
            break;
        case exitPage:
            // With these two messages the game goes on running.
            if (message == "onGameExit" || message == "onNo3rdExiterProvide") break;
            if (g_sceneManager->inGame()) sdkManager::addPlayerInfo(sdkManager::leaveGame);
            g_gameManager->exitGame();
            break;
        default:
            break;
    }
    // Other callbacks of the package may still be changing the account, so listeners are told a little later.
    constexpr double later = 0.1;
    // Results that the switch ignores are passed on too. The callback copies the result and the
    // message, as it runs after this call has returned.
    g_autoCallback->addVelaList(
        [result, message] {
            showWhileDebugging(result, message);
            g_gameCommon->dispatchEvent(Consts::CustomEvent::TavrinSdkUserActionResult, toValue({{"type", result}}));
        },
        later);
}
