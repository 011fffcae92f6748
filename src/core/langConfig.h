#pragma once
#include <map>
#include <optional>
#include <string_view>

// The region this build is made for, and what depends on it.
namespace langConfig {

std::string_view getCountryCode();              // key of the region, not a phone code
std::optional<std::string_view> getLanguage();  // language of that region

const std::map<std::string_view, std::string_view>& getLanguageList();  // region to language
const std::map<std::string_view, int>&
getCountryCodeList();  // region to phone code; a region without one has no phone registration

}  // namespace langConfig
