#pragma once
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"
#include "state/Account.h"

// Signs in with an account's name and password. When the build's settings hold a password for it, also by user code.
class LoginInputLayer : public BaseLayer {
public:
    explicit LoginInputLayer(std::function<void()> successCallBack = {});

private:
    void login();
    void onLogin();
    void loginByUserCode();
    void installUserCode();
    void setTarget(const ServerListEntry& server);

    std::function<void()> successCallBack_;
    std::optional<ServerListEntry> target_;  // the server that the login screen shows afterwards
};
