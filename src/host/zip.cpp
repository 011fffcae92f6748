#include "host/zip.h"

#include <minizip/unzip.h>
#include <sys/stat.h>

#include "host/checked_file.h"
#include "host/package.h"

namespace host::zip {
namespace {

constexpr std::uint64_t entryBytes = 4096;  // what even an empty file takes of the disk

bool spend(std::uint64_t& allowed, std::uint64_t bytes) {
    if (bytes > allowed) return false;
    allowed -= bytes;
    return true;
}

// Counts what really comes out: the sizes that an archive states may lie.
std::optional<std::string> extract(unzFile zip, const files::Path& to, std::uint64_t& allowed) {
    if (unzOpenCurrentFile(zip) != UNZ_OK) return std::nullopt;
    CheckedFile file(to);
    char buffer[1 << 15];
    while (const int count = unzReadCurrentFile(zip, buffer, sizeof buffer))
        if (count < 0 || !spend(allowed, count) || !file.write({buffer, static_cast<std::size_t>(count)}))
            return std::nullopt;
    if (unzCloseCurrentFile(zip) != UNZ_OK || !file.keep()) return std::nullopt;
    return file.md5();
}

std::optional<Digests> extractAll(unzFile zip, const files::Path& folder, const std::string& root,
                                  std::uint64_t allowed) {
    Digests digests;
    int step = unzGoToFirstFile(zip);
    for (; step == UNZ_OK; step = unzGoToNextFile(zip)) {
        unz_file_info64 info;
        char letters[1024];
        if (unzGetCurrentFileInfo64(zip, &info, letters, sizeof letters, nullptr, 0, nullptr, 0) != UNZ_OK ||
            info.size_filename >= sizeof letters)
            return std::nullopt;
        std::string name(letters, info.size_filename);
        const bool isFolder = name.ends_with('/');
        if (isFolder) name.pop_back();
        const bool inside = files::isSafeName(name) && (name == root || name.starts_with(root + '/'));
        if (!inside || S_ISLNK(info.external_fa >> 16) || !spend(allowed, entryBytes)) return std::nullopt;
        if (isFolder) continue;
        const auto md5 = extract(zip, folder / name, allowed);
        if (!md5 || !digests.emplace(name, *md5).second) return std::nullopt;
    }
    if (step != UNZ_END_OF_LIST_OF_FILE || digests.empty()) return std::nullopt;
    return digests;
}

}  // namespace

std::optional<Digests> unpack(const files::Path& archive, const files::Path& folder, const std::string& root,
                              std::uint64_t mostBytes) {
    if (!files::isSafeName(root)) return std::nullopt;
    std::error_code ignored;
    std::filesystem::remove_all(folder / root, ignored);
    const std::unique_ptr<void, decltype(&unzClose)> zip(unzOpen64(archive.c_str()), unzClose);
    auto digests = zip ? extractAll(zip.get(), folder, root, mostBytes) : std::nullopt;
    if (!digests) std::filesystem::remove_all(folder / root, ignored);
    return digests;
}

}  // namespace host::zip
