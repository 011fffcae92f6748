#pragma once
#include <string>

// Settings of a build: servers, region, keys. They are read from res/settings.json; an environment variable overrides
// each (CONFIG_HOST for configHost). Keys are never logged. The numbers of the game's rules are in data/Setting.h, the
// player's own settings in core/saveCache.h.
struct VersionConfig {
    std::string userPlatformHost;  // account platform
    std::string configHost;        // login server
    std::string noticeURL;
    int gameVersionServer = 1;  // protocol version, sent with every request
    bool logicDebug = false;    // shows diagnostic messages about login, accounts, channels and arena
    std::string userPlatformSource = "VORNHOLDDUO";
    std::string userPlatformPasswordKey;
    std::string userPlatformSignKey;
    std::string quickAccountDomain;   // domain in the account names that the account platform makes up
    std::string userCodePassword;     // password that opens the login by user code; empty: there is no such login
    int facebookAcountEnableMax = 0;  // the highest server a facebook account may enter
    // Keys of the packages that bundle the logins of several stores.
    std::string aggregatorKey, aggregatorSecret, aggregatorPrivateKey;
    std::string updateHost;  // server of the updates before the game
    std::string packageVersion = "2.1";
    std::string region = "zhcn";
    bool debug = false;
    int depthSwitchTouches = 10;    // number of taps on each half of the settings screen that shows the option to load
                                    // pictures in half the memory
    bool homeBtnForceOpen = false;  // the top bar's buttons open at any level
};

const VersionConfig& versionConfig();
