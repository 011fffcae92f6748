#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace host {

std::string md5(std::string_view data);   // lower-case hex
std::string sha1(std::string_view data);  // lower-case hex
std::string base64(std::string_view data);
std::optional<std::string> fromBase64(std::string_view text);  // empty when the text isn't Base64
std::string percentEncode(std::string_view text);

}  // namespace host
