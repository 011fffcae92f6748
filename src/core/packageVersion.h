#pragma once
#include <string_view>

// Whether a version such as "2.10.0.7" is at least `major`.`minor`. Parts are compared as numbers; a part that isn't a
// number counts as 0.
bool isAtLeast(std::string_view version, int major, int minor);
