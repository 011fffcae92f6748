#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

// Functions of a phone's package: the login of its store or distributor, reports to it, a push service. On a desktop
// all of them are missing, and the game goes on without them.
namespace host::channel {

enum class Platform { desktop, android, iphone, ipad };

// The player's actions in the windows of an aggregator. Its other reports are ignored.
enum UserResult { loginSuccess = 1, logoutSuccess, exitPage, accountSwitchSuccess };

// A service that offers the logins of many stores through one interface. Functions that a store doesn't offer are
// empty.
struct Aggregator {
    std::string channelId;
    using Listener = std::function<void(int result, const std::string& message)>;
    std::function<void(const Listener& listener)> listen;  // replaces the former listener
    std::function<void(const std::string& serverId, const std::string& checkAddress)> login;
    std::function<bool()> isLogined;
    std::function<std::string()> userId;
    std::function<void()> logout, exit;
    std::function<void(const std::string& role)> submitLoginGameRole;
    std::function<void(const Listener& listener)> listenToShares;
    std::function<void()> loadAllPlugins, startAnalytics;
};

struct Services {
    Platform platform = Platform::desktop;
    std::function<void()> login;  // opens the login; the answer comes in a later frame
    std::function<void()> exitGame;
    std::function<void(const std::string& role)> updateRoleInfo;
    std::function<std::string()> pushClientId;
    // Made with the keys of the build: application key, its secret, private key, and the address that checks logins.
    std::function<std::optional<Aggregator>(const std::string (&keys)[3], const std::string& checkAddress)> aggregator;
    // Any other function of the package by its name. Returns nothing when there is no such function.
    std::function<std::optional<std::string>(std::string_view function, const std::string& argument)> call;
    // Calls back, at any time, with the advertisement that brought the player to the game. Replaces the former handler.
    std::function<void(std::function<void(const std::string& conversionData)> handler)> registerAfScriptHandler;
};

Services& services();
std::optional<std::string> call(std::string_view function, const std::string& argument = {});  // Services::call

}  // namespace host::channel
