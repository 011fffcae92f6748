/*
 * Log lines reach the living Complaints through one shared list. An error is kept whatever it
 * says, a warning only if it begins with one of the `wants`, and each object holds the same text
 * once until take() empties it.
 */
#include "tests/play/complaints.h"

#include <algorithm>

#include "host/log.h"

namespace {

constexpr std::string_view wants[] = {"Can not found word", "no animation", "the animation", "no sound",
                                      "the stand-in has no"};

std::vector<Complaints*>& living() {
    static std::vector<Complaints*> all;
    return all;
}

}  // namespace

Complaints::Complaints() {
    living().push_back(this);
    // The listener captures no `this` but walks living(), so it stays valid when the object that
    // registered it is destroyed before others.
    host::listenToLog([](host::Level level, std::string_view text) {
        const auto begins = [&](std::string_view want) { return text.starts_with(want); };
        const bool wanting = level == host::Level::warning && std::ranges::any_of(wants, begins);
        if (!wanting && level != host::Level::error) return;
        for (Complaints* one : living())
            if (std::ranges::find(one->all_, text) == one->all_.end()) one->all_.emplace_back(text);
    });
}

Complaints::~Complaints() {
    std::erase(living(), this);
    if (living().empty()) host::listenToLog({});
}

std::string Complaints::take() {
    std::string lines;
    // Emptying all_ also lets a text that was taken be recorded again.
    for (const std::string& complaint : std::exchange(all_, {})) lines += complaint + '\n';
    return lines;
}
