#include "host/log.h"

#include <cstdio>
#include <cstdlib>
#include <set>

namespace host {
namespace {
Level initial() {
    const char* wanted = std::getenv("LOG");
    return wanted && std::string_view(wanted) == "debug" ? Level::debug : Level::info;
}
Level& lowest() {
    static Level level = initial();
    return level;
}
}  // namespace

void setLogLevel(Level level) { lowest() = level; }

void writeLog(Level level, std::string_view text) {
    if (level < lowest()) return;
    static constexpr const char* names[] = {"debug", "info", "warning", "error"};
    std::fprintf(stderr, "%s: %.*s\n", names[static_cast<int>(level)], static_cast<int>(text.size()), text.data());
}

void warnOnce(const std::string& text) {
    static std::set<std::string> written;
    if (written.insert(text).second) warn(text);
}

}  // namespace host
