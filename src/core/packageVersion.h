#pragma once
#include <string_view>

// Whether a version such as "2.10.0.7" is that one or a later one. Parts count as numbers, what is none as 0.
bool isAtLeast(std::string_view version, int major, int minor);
