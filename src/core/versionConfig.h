#pragma once
#include <string>

// Settings of a build: res/settings.json, each overridable by an environment variable of that name
// (configHost is CONFIG_HOST). Keys are never written to a log.
struct VersionConfig {
    std::string userPlatformHost;  // account platform
    std::string configHost;        // login server
    std::string noticeURL;
    int gameVersionServer = 1;  // protocol version, sent with every request
    bool logicDebug = false;    // diagnostic toasts: login, accounts, channels, arena
    std::string userPlatformSource = "VORNHOLDDUO";
    std::string userPlatformPasswordKey;
    std::string userPlatformSignKey;
    std::string quickAccountDomain;  // of the names that the account platform makes up
    std::string userCodePassword;    // opens the login by user code; without one there is no such login
    int facebookAcountEnableMax = 0;  // the highest server a facebook account may enter
    std::string aggregatorKey, aggregatorSecret, aggregatorPrivateKey;  // of packages that bundle stores' logins
    std::string updateHost;           // server of the updates before the game
    std::string packageVersion = "2.1";
    std::string region = "zhcn";
    bool debug = false;
    int depthSwitchTouches = 10;  // on each half of the settings' screen: they offer pictures in half the memory
    bool homeBtnForceOpen = false;  // the top bar's buttons open at any level
};

const VersionConfig& versionConfig();
