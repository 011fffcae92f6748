/*
 * Builds the settings once, on the first call of versionConfig, and hands out the same object from
 * then on. For each setting, load asks the environment first, then the packaged file, and last
 * takes the fallback given in the call. Later changes to the environment have no effect.
 */
#include "core/versionConfig.h"

#include <cstdlib>

#include "core/json.h"
#include "host/log.h"
#include "host/package.h"

namespace {

// The name of a setting as an environment variable: userPlatformHost is USER_PLATFORM_HOST.
std::string variable(std::string_view name) {
    std::string result;
    for (std::size_t i = 0; i < name.size(); ++i) {
        // An underscore goes only before a capital that follows a character that isn't one, so a
        // run of capitals stays together: noticeURL becomes NOTICE_URL.
        const bool starts = i > 0 && std::isupper(name[i]) && !std::isupper(name[i - 1]);
        if (starts) result += '_';
        result += static_cast<char>(std::toupper(name[i]));
    }
    return result;
}

VersionConfig load() {
    const Value file = Value::parse(host::files::readPackaged("settings.json").value_or("{}")).value_or(Value());
    if (!file.isObject()) host::error("res/settings.json is missing or no JSON object");
    const auto setting = [&](const char* name, const std::string& otherwise) {
        const char* given = std::getenv(variable(name).c_str());
        // A variable that is set but empty still wins over the file, because getenv gives null
        // only for an unset one.
        return given ? std::string(given) : file[name].text(otherwise);
    };
    // Gives the number itself, not just 0 or 1, which facebookAcountEnableMax needs. A text that
    // doesn't start with a number, such as "true", gives 0.
    const auto flag = [&](const char* name) { return std::atoi(setting(name, "0").c_str()); };

    VersionConfig config;
    config.userPlatformHost = setting("userPlatformHost", "");
    config.configHost = setting("configHost", "");
    // The fallback is built from configHost, which must therefore be read before.
    config.noticeURL = setting("noticeURL", config.configHost + "/notice/notice");
    config.gameVersionServer = std::atoi(setting("gameVersionServer", "1").c_str());
    config.logicDebug = flag("logicDebug");
    config.userPlatformSource = setting("userPlatformSource", config.userPlatformSource);
    config.userPlatformPasswordKey = setting("userPlatformPasswordKey", "");
    config.userPlatformSignKey = setting("userPlatformSignKey", "");
    config.quickAccountDomain = setting("quickAccountDomain", "");
    config.userCodePassword = setting("userCodePassword", "");
    config.facebookAcountEnableMax = flag("facebookAcountEnableMax");
    config.aggregatorKey = setting("aggregatorKey", "");
    config.aggregatorSecret = setting("aggregatorSecret", "");
    config.aggregatorPrivateKey = setting("aggregatorPrivateKey", "");
    config.updateHost = setting("updateHost", "");
    config.packageVersion = setting("packageVersion", config.packageVersion);
    config.region = setting("region", config.region);
    config.debug = flag("debug");
    config.depthSwitchTouches = std::atoi(setting("depthSwitchTouches", "10").c_str());
    config.homeBtnForceOpen = flag("homeBtnForceOpen");
    return config;
}

}  // namespace

const VersionConfig& versionConfig() {
    static VersionConfig config = load();  // not const, because tests change it
    return config;
}
