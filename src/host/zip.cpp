/*
 * Unpacks an archive under a byte budget and returns an MD5 for each file. unpack() clears the
 * place, then extractAll() walks the entries, checks their names and kinds, and has extract()
 * write and hash the contents. All of them draw on one remaining budget, which reaches the caller
 * only on success. A bad archive gives an empty result, while a file that can't be written throws.
 */
#include "host/zip.h"

#include <minizip/unzip.h>
#include <sys/stat.h>

#include "host/checked_file.h"
#include "host/package.h"

namespace host::zip {
namespace {

constexpr std::uint64_t entryBytes = 4096;  // what even an empty file takes of the disk

using Zip = std::unique_ptr<void, decltype(&unzClose)>;

Zip open(const files::Path& archive) { return {unzOpen64(archive.c_str()), unzClose}; }

// Compares before it subtracts, because the unsigned budget would wrap below zero. With 10000
// allowed, a file of 5000 bytes costs 4096 + 5000 and leaves 904, too little for another entry.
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
    while (const int count = unzReadCurrentFile(zip, buffer, sizeof buffer)) {
        if (count < 0 || !spend(allowed, count)) return std::nullopt;
        if (!file.write({buffer, static_cast<std::size_t>(count)})) throw files::Unwritable(to);
    }
    // minizip reports a wrong checksum here, once the whole entry has been read, so this has to
    // come before keep().
    if (unzCloseCurrentFile(zip) != UNZ_OK) return std::nullopt;
    if (!file.keep()) throw files::Unwritable(to);
    return file.md5();
}

std::optional<Digests> extractAll(unzFile zip, const files::Path& folder, const std::string& root,
                                  std::uint64_t& allowed) {
    Digests digests;
    int step = unzGoToFirstFile(zip);
    for (; step == UNZ_OK; step = unzGoToNextFile(zip)) {
        unz_file_info64 info;
        char letters[1024];
        // A name that doesn't fit would be cut, and the checks below would judge only a part of
        // it.
        if (unzGetCurrentFileInfo64(zip, &info, letters, sizeof letters, nullptr, 0, nullptr, 0) != UNZ_OK ||
            info.size_filename >= sizeof letters)
            return std::nullopt;
        std::string name(letters, info.size_filename);
        const bool isFolder = name.ends_with('/');
        if (isFolder) name.pop_back();
        // The slash matters: with the root "room", "room/a" is inside and "rooms/a" is not.
        const bool inside = files::isSafeName(name) && (name == root || name.starts_with(root + '/'));
        // The upper 16 bits hold the Unix file mode, which tells a link.
        if (!inside || S_ISLNK(info.external_fa >> 16) || !spend(allowed, entryBytes)) return std::nullopt;
        if (isFolder) continue;
        const auto md5 = extract(zip, folder / name, allowed);
        // A second entry of the same name fails here.
        if (!md5 || !digests.emplace(name, *md5).second) return std::nullopt;
    }
    if (step != UNZ_END_OF_LIST_OF_FILE || digests.empty()) return std::nullopt;
    return digests;
}

}  // namespace

std::optional<Digests> unpack(const files::Path& archive, const files::Path& folder, const std::string& root,
                              std::uint64_t& allowed) {
    if (!files::isSafeName(root)) return std::nullopt;
    std::error_code ignored;
    std::filesystem::remove_all(folder / root, ignored);
    const Zip zip = open(archive);
    // Works on a copy, so that a failure costs the caller nothing.
    std::uint64_t left = allowed;
    auto digests = zip ? extractAll(zip.get(), folder, root, left) : std::nullopt;
    if (digests)
        allowed = left;
    else
        std::filesystem::remove_all(folder / root, ignored);
    return digests;
}

std::uint64_t contentBytes(const files::Path& archive) {
    const Zip zip = open(archive);
    std::uint64_t bytes = 0;
    for (int step = zip ? unzGoToFirstFile(zip.get()) : UNZ_PARAMERROR; step == UNZ_OK;
         step = unzGoToNextFile(zip.get())) {
        // Zeroed, so that an entry whose data can't be read adds 0.
        unz_file_info64 info{};
        unzGetCurrentFileInfo64(zip.get(), &info, nullptr, 0, nullptr, 0, nullptr, 0);
        bytes += info.uncompressed_size;
    }
    return bytes;
}

}  // namespace host::zip
