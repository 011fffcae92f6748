/*
 * Keeps voice messages in one folder of limited size. A message passes the checks of length and
 * name, is decoded and written whole, and only then are old files deleted, so a message that fails
 * to be saved costs no other one its place.
 */
#include "state/voiceFiles.h"

#include <algorithm>
#include <vector>

#include "host/digest.h"
#include "host/files.h"

namespace voiceFiles {
namespace {

namespace fs = std::filesystem;

// `blockBytes` is the space that even an empty file takes.
constexpr std::uintmax_t keptBytes = 20 << 20, blockBytes = 4096;

// Deletes the oldest messages until the latest one fits beside the rest.
void makeRoomFor(const fs::path& latest) {
    struct File {
        fs::file_time_type written;
        std::uintmax_t bytes;
        fs::path path;
    };
    std::error_code ignored;
    std::vector<File> others;
    for (const auto& entry : fs::directory_iterator(latest.parent_path(), ignored))
        if (entry.path() != latest)
            others.push_back({entry.last_write_time(ignored), entry.file_size(ignored), entry.path()});
    std::ranges::sort(others, std::ranges::greater(), &File::written);
    // Starts with the largest size a message may have, not the real size of the latest. Beside it,
    // 5,056 files of up to 4,096 bytes fit into the 20 MiB. The sum only grows, so after the first
    // file that doesn't fit, all older ones go too.
    std::uintmax_t bytes = maxBytes;
    for (const File& file : others)
        if ((bytes += std::max(file.bytes, blockBytes)) > keptBytes) fs::remove(file.path, ignored);
}

}  // namespace

bool isName(std::string_view filename) {
    constexpr std::string_view beginning = "AR_", ending = ".amr";
    // The limit includes the beginning and the ending, which leaves at most 57 digits.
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
    // Checked before decoding, to spare the work for an overlong text. 262,144 bytes make 87,382
    // groups of four characters, which is exactly this limit of 349,528.
    if (base64.size() > maxBytes / 3 * 4 + 4) return false;
    const auto path = getRecordFilepath(filename);
    const auto content = path ? host::fromBase64(base64) : std::nullopt;
    if (!content || content->empty() || !host::files::writeWhole(*path, *content)) return false;
    makeRoomFor(*path);
    return true;
}

}  // namespace voiceFiles
