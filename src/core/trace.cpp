/*
 * Copies a JSON text piece by piece and leaves out the values of the listed keys. It scans for
 * quoted texts instead of parsing, so a text that is cut off still works: lengths are capped at
 * what is left.
 */
#include "core/trace.h"

#include "core/versionConfig.h"
#include "host/log.h"

namespace {

constexpr std::string_view secrets[] = {"uuid",         "hashCode",  "login_hashcode", "userCode",
                                        "userCodeHash", "hash_code", "user_code",      "password",
                                        "token",        "sign",      "valid_code"};

// The length of the quoted text at the start, including the quotes.
std::size_t quoted(std::string_view text) {
    // Starts behind the opening quote. A backslash skips the next character as well, so an escaped
    // quote doesn't end the text.
    std::size_t at = 1;
    while (at < text.size() && text[at] != '"') at += text[at] == '\\' ? 2 : 1;
    return std::min(at + 1, text.size());
}

std::size_t valueLength(std::string_view text) {
    return text.starts_with('"') ? quoted(text) : std::min(text.find_first_of(",}]"), text.size());
}

}  // namespace

std::string masked(std::string_view json) {
    std::string out;
    const auto take = [&](std::size_t length) {
        const std::string_view taken = json.substr(0, length);
        out += taken;
        json.remove_prefix(taken.size());
        return taken;
    };
    while (!json.empty()) {
        take(json.find('"'));
        const std::string_view text = take(quoted(json));
        take(std::min(json.find_first_not_of(" \t\r\n"), json.size()));
        // {"token":"ab","id":7} becomes {"token":***,"id":7}. The colon is tested first: that also
        // fails when nothing is left, so substr(1) never meets an empty text.
        if (!json.starts_with(':') || std::ranges::find(secrets, text.substr(1, text.size() - 2)) == std::end(secrets))
            continue;
        take(json.find_first_not_of(": \t\r\n"));
        json.remove_prefix(valueLength(json));
        out += "***";
    }
    return out;
}

void trace(std::string_view what, std::string_view json) {
    if (versionConfig().debug) host::debug(what, " ", masked(json));
}
