#pragma once
#include <functional>
#include <sstream>
#include <string>
#include <string_view>

// One line a message, on standard error. Secrets never go in here: callers mask them first.
namespace host {

enum class Level { debug, info, warning, error };

void writeLog(Level level, std::string_view text);

// Messages below this level are dropped. The setting LOG=debug shows everything.
void setLogLevel(Level level);

// For tests: hears every message that is written, until another listener, or none, takes its place.
void listenToLog(std::function<void(Level, std::string_view text)> listener);

template <class... Parts>
void log(Level level, const Parts&... parts) {
    std::ostringstream out;
    (out << ... << parts);
    writeLog(level, out.str());
}
template <class... Parts> void debug(const Parts&... parts) { log(Level::debug, parts...); }
template <class... Parts> void info(const Parts&... parts) { log(Level::info, parts...); }
template <class... Parts> void warn(const Parts&... parts) { log(Level::warning, parts...); }
template <class... Parts> void error(const Parts&... parts) { log(Level::error, parts...); }

// Like warn, but a text that was already written in this run is dropped: for faults that every frame would repeat.
void warnOnce(const std::string& text);

}  // namespace host
