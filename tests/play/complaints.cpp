#include "tests/play/complaints.h"

#include <algorithm>

#include "host/log.h"

namespace {

constexpr std::string_view wants[] = {"Can not found word", "no animation", "the animation", "no sound",
                                      "the stand-in has no method"};

}  // namespace

Complaints::Complaints() {
    host::listenToLog([this](host::Level level, std::string_view text) {
        const auto begins = [&](std::string_view want) { return text.starts_with(want); };
        const bool wanting = level == host::Level::warning && std::ranges::any_of(wants, begins);
        if (wanting || level == host::Level::error) all_.emplace_back(text);
    });
}

Complaints::~Complaints() { host::listenToLog({}); }

std::string Complaints::take() {
    std::string lines;
    for (const std::string& complaint : std::exchange(all_, {})) lines += complaint + '\n';
    return lines;
}
