#include "update/cache.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "host/digest.h"
#include "host/package.h"
#include "host/zip.h"

namespace update {
namespace {

namespace fs = std::filesystem;

// While this file exists the content is between two versions, and it says how to get to the new one.
constexpr const char* journal = "move.list";

constexpr std::uint64_t mostListBytes = 64 << 20, mostArchiveBytes = 512 << 20;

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

// True also when it was moved before.
bool replace(const fs::path& from, const fs::path& to) {
    std::error_code fault;
    fs::rename(from, to, fault);
    if (!fault) return true;
    if (!present(from)) return present(to);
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

bool Cache::holds(const std::string& path, const Asset& asset) const {
    std::error_code ignored;
    return fs::file_size(staged(path), ignored) == asset.fileSize &&
           host::md5(host::files::readFile(staged(path)).value_or("")) == asset.md5;
}

// An archive that unpacked stays until the move, so that an update that is resumed needn't fetch it again.
bool Cache::unpack(const std::string& path, const Asset& asset) const {
    const Path archive = staged(path), result = staged(unpacked(path));
    const auto digests = host::zip::unpack(archive, archive.parent_path(), result.filename(), mostArchiveBytes);
    if (digests && (!asset.childList || digests == asset.childList)) return true;
    erase(result);
    erase(archive);
    return false;
}

std::optional<Manifest> Cache::unpackList() const {
    const bool whole = host::zip::unpack(folder_ / zippedList, staged(""), listFile, mostListBytes).has_value();
    erase(folder_ / zippedList);
    auto list = whole ? Manifest::parse(host::files::readFile(staged(listFile)).value_or("")) : std::nullopt;
    return list && replace(staged(listFile), folder_ / keptList) ? list : std::nullopt;
}

bool Cache::covers(const Manifest& packaged, const Manifest& cached) const {
    return std::ranges::all_of(genDiff(packaged, cached).changed, [&](const std::string& path) {
        std::error_code ignored;
        return isArchive(path) ? has(unpacked(path))
                               : fs::file_size(folder_ / path, ignored) == cached.assets.at(path).fileSize;
    });
}

bool Cache::moveIn(const Difference& difference) const {
    return (isMoving() || writeJournal(folder_ / journal, difference)) && finishMove();
}

bool Cache::isMoving() const { return has(journal); }

bool Cache::finishMove() const {
    auto left = readJournal(read(journal));
    if (!left) return false;
    if (!left->gone.empty()) {
        for (const std::string& path : std::exchange(left->gone, {}))
            if (!erase(folder_ / unpacked(path))) return false;
        // What comes may take the place of what went, and a second attempt must not delete it again.
        if (!writeJournal(folder_ / journal, *left)) return false;
    }
    std::map<std::string, std::vector<std::string>> byFolder;
    for (const std::string& path : left->changed)
        byFolder[path.substr(0, path.rfind('/'))].emplace_back(unpacked(path));
    for (const auto& [folder, names] : byFolder) {
        // A folder that is new to the cache comes over in one step, unless something else lies in it.
        if (!has(folder) && countEntries(staged(folder)) == std::ssize(names)) {
            if (!replace(staged(folder), folder_ / folder)) return false;
            continue;
        }
        for (const std::string& name : names)
            if (!replace(staged(name), folder_ / name)) return false;
    }
    if (!replace(folder_ / keptList, folder_ / listFile) || !erase(folder_ / journal)) return false;
    dropUnfinished();
    return true;
}

void Cache::dropUnfinished() const {
    for (const char* name : {resumeFile, keptList, zippedList, "staging"}) erase(folder_ / name);
}

void Cache::clearStorage() const {
    // The lists go first: without them, whatever stays behind is never read.
    for (const char* name : {listFile, keptList, journal}) erase(folder_ / name);
    erase(folder_);
    std::error_code ignored;
    fs::create_directories(folder_, ignored);
}

}  // namespace update
