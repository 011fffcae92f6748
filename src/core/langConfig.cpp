/*
 * Takes the region from versionConfig and offers fixed tables that map regions to a language or a
 * phone code.
 */
#include "core/langConfig.h"

#include "core/versionConfig.h"

namespace langConfig {

std::string_view getCountryCode() { return versionConfig().region; }

std::optional<std::string_view> getLanguage() {
    // Several regions may share a language: zhhk gives zhtw. A region that isn't listed gives no
    // value.
    const auto found = getLanguageList().find(getCountryCode());
    return found == getLanguageList().end() ? std::nullopt : std::optional(found->second);
}

const std::map<std::string_view, std::string_view>& getLanguageList() {
    static const std::map<std::string_view, std::string_view> list = {
        {"zhcn", "zhcn"}, {"zhtw", "zhtw"}, {"zhhk", "zhtw"}, {"zhmacau", "zhcn"}, {"ja", "ja"}};
    return list;
}

const std::map<std::string_view, int>& getCountryCodeList() {
    static const std::map<std::string_view, int> list = {{"zhcn", 86}, {"zhtw", 886}, {"zhhk", 852}, {"zhmacau", 853}};
    return list;
}

}  // namespace langConfig
