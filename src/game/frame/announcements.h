#pragma once
#include <optional>
#include <string>

#include "core/json.h"

// What the server announces to everybody, as a text with markup; nothing for a kind that says nothing.
std::optional<std::string> foramtStr(const Value& announcement);
