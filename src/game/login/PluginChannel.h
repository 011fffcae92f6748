#pragma once
#include <string>

#include "host/channel.h"

// The game's side of a package that bundles the logins of many stores.
class PluginChannel {
public:
    static PluginChannel* getInstance();  // nothing where the package has none

    void login();  // its result comes as the event TavrinSdkUserActionResult
    bool isLogined() const { return plugin_.isLogined && plugin_.isLogined(); }
    void logout() const;
    void exit() const;
    void submitLoginGameRole(const std::string& role) const;
    const std::string& getCurrentChannelName() const { return name_; }  // empty but on Android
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
