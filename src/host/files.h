#pragma once
#include <filesystem>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Files that ship with the client are named without their folder and looked up through the search paths, in order.
// Files that the client writes live in one folder of this player.
namespace host::files {

using Path = std::filesystem::path;

void appendSearchPath(const Path& folder);
void prependSearchPath(const Path& folder);
void removeSearchPath(const Path& folder);
std::vector<Path> searchPaths();

// Where a packaged file stands, or nothing. Absolute names are taken as they are.
std::optional<Path> find(std::string_view name);
bool exists(std::string_view name);

// The whole file, found through the search paths; nothing when it is missing or can't be read.
std::optional<std::string> read(std::string_view name);
std::optional<std::string> readFile(const Path& path);

// Names (without folder) of the files with this ending in a packaged folder, over all search paths, sorted.
std::vector<std::string> list(std::string_view folder, std::string_view ending);

// The folder this player's files are written to; it exists.
Path writable();
void setWritable(const Path& folder);

// Writes beside the file, flushes and renames: a crash leaves the old file or the new one. False when it can't.
bool writeWhole(const Path& path, std::string_view content);

// Gives a file that can't be understood another name, for whoever may mend it. Returns that name: always a free one.
Path setAside(const Path& path);

// Thrown where the disk is full or won't be written to.
struct Unwritable : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace host::files
