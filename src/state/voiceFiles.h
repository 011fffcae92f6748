#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Voice messages on this device. The file names come from other players. So only names in this client's own form are
// accepted: "AR_", digits, ".amr".
namespace voiceFiles {

inline constexpr std::size_t maxBytes = 256 * 1024;  // five times the size of a message of half a minute

bool isName(std::string_view filename);
// The path of a voice file, which needn't exist yet; its folder is created. Empty for a name in another form.
std::optional<std::filesystem::path> getRecordFilepath(std::string_view filename);
// Saves a message that came as Base64, and deletes the oldest ones if there is too little room. False if the message is
// damaged or too long, or its name has another form.
bool save(std::string_view filename, std::string_view base64);

}  // namespace voiceFiles
