/*
 * Keeps one overlay folder at the front of the search paths, reads installed files past it, and
 * checks names from outside. The former overlay is removed before a new one is added.
 */
#include "host/package.h"

#include <algorithm>

namespace host::files {
namespace {
Path& current() {
    static Path folder;
    return folder;
}
}  // namespace

void setOverlay(const Path& folder) {
    removeSearchPath(current());
    current() = folder;
    if (!folder.empty()) prependSearchPath(folder);
}

const Path& overlay() { return current(); }

std::optional<std::string> readPackaged(std::string_view name) {
    for (const Path& folder : searchPaths())
        if (folder != overlay())
            if (auto text = readFile(folder / name)) return text;
    return std::nullopt;
}

bool isSafeName(std::string_view name) {
    if (std::ranges::any_of(name, [](unsigned char c) { return c < ' ' || c == 0x7f || c == '\\' || c == ':'; }))
        return false;
    // Checks each part between slashes. "a/../b" fails at its second part; "/a", "a/" and "a//b"
    // fail because they have an empty one.
    for (;;) {
        const std::size_t slash = name.find('/');
        const std::string_view part = name.substr(0, slash);
        if (part.empty() || part == "." || part == "..") return false;
        if (slash == name.npos) return true;
        name.remove_prefix(slash + 1);
    }
}

}  // namespace host::files
