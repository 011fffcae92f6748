#pragma once
#include <string>

#include "host/channel.h"

// The connection to a package that bundles the logins of many stores.
class PluginChannel {
public:
    static PluginChannel* getInstance();  // null when the package bundles no stores

    void login();  // the result arrives as the event TavrinSdkUserActionResult
    bool isLogined() const { return plugin_.isLogined && plugin_.isLogined(); }
    void logout() const;
    void exit() const;
    void submitLoginGameRole(const std::string& role) const;
    const std::string& getCurrentChannelName() const { return name_; }  // empty except on Android
    const std::string& getCurrentChannelId() const { return plugin_.channelId; }

    explicit PluginChannel(host::channel::Aggregator plugin);
    PluginChannel(const PluginChannel&) = delete;
    ~PluginChannel();

private:
    void listen();
    void onResult(int result, const std::string& message);

    host::channel::Aggregator plugin_;
    std::string name_;
};
