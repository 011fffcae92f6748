#pragma once
#include <stdexcept>

// Thrown by a step whose way leads over something that isn't there.
struct NotFound : std::runtime_error {
    using std::runtime_error::runtime_error;
};
