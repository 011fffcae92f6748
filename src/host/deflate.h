#pragma once
#include <optional>
#include <string>
#include <string_view>

// Texts in the zlib format, as they travel between client and game server.
namespace host {

std::string deflated(std::string_view text);
// Nothing when the bytes are no such text, or one of more than `most` bytes.
std::optional<std::string> inflated(std::string_view bytes, std::size_t most);

}  // namespace host
