#pragma once
#include <string>
#include <string_view>

// In a debug build (the setting `debug`) writes what goes over the line to the log, without its secrets.
void trace(std::string_view what, std::string_view json);

// JSON text, whole or not, with the values of everything that proves who somebody is put out of sight.
std::string masked(std::string_view json);
