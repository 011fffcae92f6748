#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Voice messages on this device. Their names come from other players, so only those are taken that this client would
// give: "AR_", digits, ".amr".
namespace voiceFiles {

inline constexpr std::size_t maxBytes = 256 * 1024;  // half a minute of speech needs a fifth of it

bool isName(std::string_view filename);
// Where a voice file stands or will stand, its folder made; nothing for a name that isn't one.
std::optional<std::filesystem::path> getRecordFilepath(std::string_view filename);
// Writes a message that came as Base64; the oldest on this device make room for it. False when it is broken, too long
// or badly named.
bool save(std::string_view filename, std::string_view base64);

}  // namespace voiceFiles
