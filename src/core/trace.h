#pragma once
#include <string>
#include <string_view>

// Logs a message to or from the server without its secrets, if the setting `debug` is on.
void trace(std::string_view what, std::string_view json);

// The JSON text with "***" in place of every secret that identifies a person. The text may be cut off.
std::string masked(std::string_view json);
