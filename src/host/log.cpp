/*
 * Writes messages to standard error and passes them on to one listener. Level and listener are
 * function-local statics, so they are ready for callers that log during static initialization.
 */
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
std::function<void(Level, std::string_view)>& listener() {
    static std::function<void(Level, std::string_view)> one;
    return one;
}
}  // namespace

void listenToLog(std::function<void(Level, std::string_view)> next) { listener() = std::move(next); }

void setLogLevel(Level level) { lowest() = level; }

void writeLog(Level level, std::string_view text) {
    if (level < lowest()) return;
    // The order must match Level, whose value is the index: warning is 2 and picks the third name.
    static constexpr const char* names[] = {"debug", "info", "warning", "error"};
    // A string_view need not end with a zero byte, so the length is passed along.
    std::fprintf(stderr, "%s: %.*s\n", names[static_cast<int>(level)], static_cast<int>(text.size()), text.data());
    if (listener()) listener()(level, text);
}

void warnOnce(const std::string& text) {
    static std::set<std::string> written;
    if (written.insert(text).second) return warn(text);
    if (listener()) listener()(Level::warning, text);  // a test must hear it whichever ran before
}

}  // namespace host
