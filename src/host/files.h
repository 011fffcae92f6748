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

// Full path of a packaged file, or nothing. Absolute names are returned as they are.
std::optional<Path> find(std::string_view name);
bool exists(std::string_view name);

// Content of a file, found through the search paths. Nothing when it is missing or can't be read.
std::optional<std::string> read(std::string_view name);
std::optional<std::string> readFile(const Path& path);

// Names (without folder) of the files with this ending in a packaged folder, over all search paths, sorted.
std::vector<std::string> list(std::string_view folder, std::string_view ending);

// The folder for this player's files. It is made when it is missing.
Path writable();
void setWritable(const Path& folder);

// Writes a temporary file, flushes and renames it, so that after a crash there is either the old file or the new one.
// Returns false when it fails.
bool writeWhole(const Path& path, std::string_view content);

// Renames an unreadable file to a free name, so that it can be repaired. Returns that name.
Path setAside(const Path& path);

// Thrown when the disk is full or can't be written to.
struct Unwritable : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace host::files
