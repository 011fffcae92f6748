#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

// What a phone's package brings along: the login of its store or distributor, reports to it, a push service. A desktop
// has none of it, and whatever is missing is left out.
namespace host::channel {

enum class Platform { desktop, android, iphone, ipad };

struct Services {
    Platform platform = Platform::desktop;
    std::function<void()> login;  // opens its login; the answer comes in a later frame
    std::function<void()> exitGame;
    std::function<void(const std::string& role)> updateRoleInfo;
    std::function<std::string()> pushClientId;
    // Any other function of the package by its name; nothing when it has no such.
    std::function<std::optional<std::string>(std::string_view function, const std::string& argument)> call;
};

Services& services();

}  // namespace host::channel
