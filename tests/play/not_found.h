#pragma once
#include <stdexcept>

// Thrown by a step that needs a control or an element which isn't there.
struct NotFound : std::runtime_error {
    using std::runtime_error::runtime_error;
};
