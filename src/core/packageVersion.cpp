#include "core/packageVersion.h"

#include <charconv>
#include <utility>

bool isAtLeast(std::string_view version, int major, int minor) {
    std::pair own{0, 0};
    const char* end = version.data() + version.size();
    const char* dot = std::from_chars(version.data(), end, own.first).ptr;
    if (dot != end && *dot == '.') std::from_chars(dot + 1, end, own.second);
    return own >= std::pair{major, minor};
}
