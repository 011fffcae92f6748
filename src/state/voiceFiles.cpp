#include "state/voiceFiles.h"

#include <algorithm>

#include "host/digest.h"
#include "host/files.h"

namespace voiceFiles {

bool isName(std::string_view filename) {
    constexpr std::string_view beginning = "AR_", ending = ".amr";
    if (filename.size() > 64 || !filename.starts_with(beginning) || !filename.ends_with(ending)) return false;
    filename.remove_prefix(beginning.size());
    filename.remove_suffix(ending.size());
    return !filename.empty() && std::ranges::all_of(filename, [](char c) { return c >= '0' && c <= '9'; });
}

std::optional<std::filesystem::path> getRecordFilepath(std::string_view filename) {
    if (!isName(filename)) return {};
    const auto folder = host::files::writable() / "VoiceRecord";
    std::error_code failed;
    std::filesystem::create_directories(folder, failed);
    return folder / filename;
}

bool save(std::string_view filename, std::string_view base64) {
    if (base64.size() > maxBytes / 3 * 4 + 4) return false;
    const auto path = getRecordFilepath(filename);
    const auto content = path ? host::fromBase64(base64) : std::nullopt;
    return content && !content->empty() && host::files::writeWhole(*path, *content);
}

}  // namespace voiceFiles
