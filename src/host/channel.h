#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

// What a phone's package brings along: the login of its store or distributor, reports to it, a push service. A desktop
// has none of it, and whatever is missing is left out.
namespace host::channel {

enum class Platform { desktop, android, iphone, ipad };

// What the player did in the windows of an aggregator; the others that it reports change nothing here.
enum UserResult { loginSuccess = 1, logoutSuccess, exitPage, accountSwitchSuccess };

// A bundle of many stores' logins behind one interface. What a store doesn't offer is empty.
struct Aggregator {
    std::string channelId;
    using Listener = std::function<void(int result, const std::string& message)>;
    std::function<void(const Listener& listener)> listen;  // takes the place of the one before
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
    std::function<void()> login;  // opens its login; the answer comes in a later frame
    std::function<void()> exitGame;
    std::function<void(const std::string& role)> updateRoleInfo;
    std::function<std::string()> pushClientId;
    // Made with the keys of the build: application key, its secret, private key, and where logins are checked.
    std::function<std::optional<Aggregator>(const std::string (&keys)[3], const std::string& checkAddress)> aggregator;
    // Any other function of the package by its name; nothing when it has no such.
    std::function<std::optional<std::string>(std::string_view function, const std::string& argument)> call;
    // Calls back, at any time, with the advertisement that brought the player; takes the place of the handler before.
    std::function<void(std::function<void(const std::string& conversionData)> handler)> registerAfScriptHandler;
};

Services& services();
std::optional<std::string> call(std::string_view function, const std::string& argument = {});  // Services::call

}  // namespace host::channel
