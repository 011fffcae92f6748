/*
 * Finds and reads packaged files through an ordered list of folders, and writes the player's own
 * files so that others can't read them. The list and the writable folder live in one State for the
 * whole process. Most failures come back as an empty result or false.
 */
#include "host/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>
#include <set>

namespace host::files {
namespace {
struct State {
    std::vector<Path> paths;
    Path writable;
};
// Made at the first call, so it also works while other static objects are being built.
State& state() {
    static State s;
    return s;
}
}  // namespace

void appendSearchPath(const Path& folder) {
    // Keeps each folder in the list once; adding it again moves it. Paths are compared as written,
    // so "data" and "data/" count as two.
    removeSearchPath(folder);
    state().paths.push_back(folder);
}

void prependSearchPath(const Path& folder) {
    removeSearchPath(folder);
    state().paths.insert(state().paths.begin(), folder);
}

void removeSearchPath(const Path& folder) { std::erase(state().paths, folder); }

std::vector<Path> searchPaths() { return state().paths; }

std::optional<Path> find(std::string_view name) {
    std::error_code ignored;
    // An absolute name skips the search paths but must exist.
    if (Path(name).is_absolute()) return std::filesystem::exists(name, ignored) ? std::optional(Path(name)) : std::nullopt;
    // The first folder that has the name wins, so a prepended folder hides the same file in later
    // ones.
    for (const Path& folder : state().paths)
        if (std::filesystem::exists(folder / name, ignored)) return folder / name;
    return std::nullopt;
}

bool exists(std::string_view name) { return find(name).has_value(); }

// An error halfway drops what was read, so a caller doesn't take a part for the whole.
std::optional<std::string> readFile(const Path& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    std::string text;
    char piece[1 << 15];
    ssize_t got = 0;
    while ((got = ::read(file, piece, sizeof piece)) > 0) text.append(piece, static_cast<std::size_t>(got));
    ::close(file);
    return got == 0 ? std::optional(std::move(text)) : std::nullopt;  // a folder can't be read
}

std::optional<std::string> read(std::string_view name) {
    auto path = find(name);
    return path ? readFile(*path) : std::nullopt;
}

std::vector<std::string> list(std::string_view folder, std::string_view ending) {
    // The set sorts the names and merges those found in several folders.
    std::set<std::string> names;
    for (const Path& root : state().paths) {
        std::error_code error;
        // With `error`, a search path that lacks this folder gives an empty round instead of an
        // exception.
        for (const auto& entry : std::filesystem::directory_iterator(root / folder, error)) {
            std::string name = entry.path().filename();
            if (name.ends_with(ending)) names.insert(std::move(name));
        }
    }
    return {names.begin(), names.end()};
}

Path writable() {
    State& s = state();
    // The default is chosen at the first use, unless setWritable() came earlier. A variable that
    // is set but empty counts as missing.
    if (s.writable.empty()) {
        const char* home = std::getenv("HOME");
        const char* share = std::getenv("XDG_DATA_HOME");
        setWritable(share && *share ? Path(share) / "warring-states"
                                    : Path(home && *home ? home : "/tmp") / ".local/share/warring-states");
    }
    return s.writable;
}

void setWritable(const Path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // Narrows the rights of a folder that existed already, too.
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored);
    state().writable = folder;
}

bool writeWhole(const Path& path, std::string_view content) {
    // It lies beside the target because a rename replaces a file in one step only within one file
    // system.
    const Path fresh = path.string() + ".new" + std::to_string(::getpid());  // another client may write the same file
    const int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool ok = true;
    while (ok && !content.empty()) {
        const ssize_t written = ::write(file, content.data(), content.size());
        // A write may take only a part, so the loop goes on with the rest.
        ok = written > 0;
        if (ok) content.remove_prefix(static_cast<std::size_t>(written));
    }
    // Flushing comes before renaming, or a crash could leave the final name on missing content.
    // `ok` stands last so that the file is flushed and closed even after a failed write.
    ok = ::fsync(file) == 0 && ok;
    ok = ::close(file) == 0 && ok;
    ok = ok && ::rename(fresh.c_str(), path.c_str()) == 0;
    if (!ok) ::unlink(fresh.c_str());
    return ok;
}

Path setAside(const Path& path) {
    std::error_code ignored;
    Path kept = path.string() + ".broken";
    // Earlier copies stay: "save" becomes "save.broken", the next one "save.broken2".
    for (int number = 2; std::filesystem::exists(kept, ignored); ++number)
        kept = path.string() + ".broken" + std::to_string(number);
    std::filesystem::rename(path, kept, ignored);
    return kept;
}

}  // namespace host::files
