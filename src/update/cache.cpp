#include "update/cache.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "host/digest.h"
#include "host/package.h"
#include "host/zip.h"

namespace update {
namespace {

namespace fs = std::filesystem;

// Exists while files are moved into the cache, and lists them, so that a later start can finish the move.
constexpr const char* journal = "move.list";

bool erase(const fs::path& path) {
    std::error_code fault;
    fs::remove_all(path, fault);
    return !fault || fault == std::errc::not_a_directory;
}

bool present(const fs::path& path) {
    std::error_code ignored;
    return fs::exists(path, ignored);
}

std::ptrdiff_t countEntries(const fs::path& folder) {
    std::error_code ignored;
    return std::distance(fs::directory_iterator(folder, ignored), {});
}

bool hasDigest(const fs::path& file, const std::string& md5) {
    return host::md5(host::files::readFile(file).value_or("")) == md5;
}

bool isAsListed(const fs::path& file, const Asset& asset) {
    std::error_code ignored;
    return fs::file_size(file, ignored) == asset.fileSize && hasDigest(file, asset.md5);
}

// Whether check(file, name in the archive, digest) holds for all of an archive's files. They are named from the folder
// that holds the archive.
template <class Check>
bool allUnpacked(const fs::path& archive, const Asset& asset, Check check) {
    return std::ranges::all_of(*asset.childList, [&](const auto& child) {
        return check(archive.parent_path() / child.first, child.first, child.second);
    });
}

// Compares names and sizes only, since a start has no time to read everything.
bool isThere(const fs::path& root, const std::string& path, const Asset& asset) {
    std::error_code ignored;
    if (!isArchive(path)) return fs::file_size(root / path, ignored) == asset.fileSize;
    if (!asset.childList) return present(root / unpacked(path));
    return allUnpacked(root / path, asset, [&](const fs::path& file, const std::string& name, auto&) {
        const auto size = asset.childSizes.find(name);
        return size == asset.childSizes.end() ? present(file) : fs::file_size(file, ignored) == size->second;
    });
}

// Waits until everything that was written is on the disk. Flushing thousands of files one by one would take minutes.
void flush(const fs::path& folder) {
    const int file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const bool flushed = file >= 0 && ::syncfs(file) == 0;
    if (file >= 0) ::close(file);
    if (!flushed) throw host::files::Unwritable(folder);
}

bool replace(const fs::path& from, const fs::path& to) {
    std::error_code fault;
    fs::rename(from, to, fault);
    if (!fault) return true;
    if (!present(from)) return false;
    erase(to);
    fs::create_directories(to.parent_path(), fault);
    fs::rename(from, to, fault);
    return !fault;
}

bool writeJournal(const fs::path& file, const Difference& left) {
    return host::files::writeWhole(file, nlohmann::json{{"gone", left.gone}, {"changed", left.changed}}.dump());
}

std::optional<Difference> readJournal(const std::string& text) try {
    const auto file = nlohmann::json::parse(text);
    const Difference left{file.at("changed"), file.at("gone")};
    for (const auto* paths : {&left.changed, &left.gone})
        for (const std::string& path : *paths)
            if (!path.starts_with("res/") || !host::files::isSafeName(unpacked(path))) return std::nullopt;
    return left;
} catch (const nlohmann::json::exception&) {
    return std::nullopt;
}

}  // namespace

std::string Cache::read(std::string_view name) const { return host::files::readFile(folder_ / name).value_or(""); }

bool Cache::has(std::string_view name) const { return present(folder_ / name); }

void Cache::note(std::string_view name, std::string_view text) const {
    std::error_code ignored;
    fs::create_directories(folder_, ignored);
    if (read(name) != text) host::files::writeWhole(folder_ / name, text);
}

bool Cache::holds(const std::string& path, const Asset& asset) const { return isAsListed(staged(path), asset); }

// The archive stays until the move, so that an update that is resumed needn't fetch it again.
bool Cache::unpack(const std::string& path, const Asset& asset, std::uint64_t& allowed) const {
    const Path archive = staged(path), result = staged(unpacked(path));
    const auto digests = host::zip::unpack(archive, archive.parent_path(), result.filename(), allowed);
    if (digests && (!asset.childList || digests == asset.childList)) return true;
    erase(result);
    erase(archive);
    return false;
}

std::optional<Manifest> Cache::unpackList() const {
    std::uint64_t allowed = mostListBytes;
    const bool whole = host::zip::unpack(folder_ / zippedList, staged(""), listFile, allowed).has_value();
    erase(folder_ / zippedList);
    auto list = whole ? Manifest::parse(host::files::readFile(staged(listFile)).value_or("")) : std::nullopt;
    return list && replace(staged(listFile), folder_ / keptList) ? list : std::nullopt;
}

bool Cache::covers(const Manifest& packaged, const Manifest& cached) const {
    return std::ranges::all_of(genDiff(packaged, cached).changed,
                               [&](const std::string& path) { return isThere(folder_, path, cached.assets.at(path)); });
}

std::vector<std::string> Cache::lost(const Difference& difference, const Manifest& fetched) const {
    std::vector<std::string> paths;
    if (isMoving()) return paths;
    std::ranges::copy_if(difference.changed, std::back_inserter(paths),
                         [&](const std::string& path) { return !isThere(staged(""), path, fetched.assets.at(path)); });
    return paths;
}

bool Cache::moveIn(const Difference& difference) const {
    if (!isMoving()) {
        flush(folder_);
        if (!writeJournal(folder_ / journal, difference)) throw host::files::Unwritable(journal);
    }
    return finishMove();
}

bool Cache::isMoving() const { return has(journal); }

bool Cache::finishMove() const {
    auto left = readJournal(read(journal));
    if (!left) return false;
    if (!left->gone.empty()) {
        for (const std::string& path : std::exchange(left->gone, {}))
            if (!erase(folder_ / unpacked(path))) return false;
        // A new file can have the name of a deleted one. A second attempt must not delete it.
        if (!writeJournal(folder_ / journal, *left)) return false;
    }
    std::map<std::string, std::vector<std::string>> byFolder;
    for (const std::string& path : left->changed) byFolder[path.substr(0, path.rfind('/'))].push_back(path);
    std::vector<std::string> missing;
    for (const auto& [folder, paths] : byFolder) {
        // A folder that is new to the cache is moved in one step, unless it holds other files as well.
        if (!has(folder) && countEntries(staged(folder)) == std::ssize(paths)) {
            if (!replace(staged(folder), folder_ / folder)) return false;
            continue;
        }
        for (const std::string& path : paths)
            if (!replace(staged(unpacked(path)), folder_ / unpacked(path))) missing.push_back(path);
    }
    if (!missing.empty() && !wereMoved(missing)) return false;
    noteSizes();
    if (has(keptList) && !replace(folder_ / keptList, folder_ / listFile)) return false;
    if (!erase(folder_ / journal)) return false;
    dropUnfinished();
    return true;
}

// Whether files that are gone from the staging folder were moved by an earlier attempt. Otherwise they are lost, and
// old files may still be in their places.
bool Cache::wereMoved(const std::vector<std::string>& paths) const {
    const auto list = Manifest::parse(read(has(keptList) ? keptList : listFile));
    const auto wasMoved = [&](const std::string& path) {
        const auto found = list->assets.find(path);
        if (found == list->assets.end()) return false;
        const Asset& asset = found->second;
        if (!isArchive(path)) return isAsListed(folder_ / path, asset);
        return asset.childList &&
               allUnpacked(folder_ / path, asset, [](const fs::path& file, auto&, const std::string& digest) {
                   return hasDigest(file, digest);
               });
    };
    return list && std::ranges::all_of(paths, wasMoved);
}

// A published list doesn't say how large an archive's files are. The device's copy does, so that a later start notices
// a file that was cut.
void Cache::noteSizes() const {
    const std::string text = read(keptList);
    const auto list = Manifest::parse(text);
    if (!list) return;
    auto copy = nlohmann::json::parse(text);
    for (const auto& [path, asset] : list->assets) {
        if (!asset.childList) continue;
        for (const auto& [name, digest] : *asset.childList) {
            std::error_code fault;
            const std::uint64_t size = fs::file_size((folder_ / path).parent_path() / name, fault);
            if (!fault) copy["assets"][path]["childList"][name]["fileSize"] = size;
        }
    }
    note(keptList, copy.dump());
}

void Cache::dropUnfinished() const {
    for (const char* name : {resumeFile, keptList, zippedList, "staging"}) erase(folder_ / name);
}

void Cache::clearStorage() const {
    // The lists go first: without them, files that can't be deleted are never read.
    for (const char* name : {listFile, keptList, journal}) erase(folder_ / name);
    erase(folder_);
    std::error_code ignored;
    fs::create_directories(folder_, ignored);
}

}  // namespace update
