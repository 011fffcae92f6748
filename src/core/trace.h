#pragma once
#include <string>
#include <string_view>

// With the setting `debug`, writes a message to or from the server to the log, without its secrets.
void trace(std::string_view what, std::string_view json);

// The JSON text with "***" in place of all values that prove who somebody is. The text may be cut off.
std::string masked(std::string_view json);
