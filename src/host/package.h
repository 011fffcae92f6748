#pragma once
#include "host/files.h"

// Installed files, and the updated files that replace them.
namespace host::files {

// Searches this folder before all others, instead of the former one. An empty path removes it.
void setOverlay(const Path& folder);
const Path& overlay();

// Content of the installed file, whatever the update contains.
std::optional<std::string> readPackaged(std::string_view name);

// Whether a name from outside stays inside the folder that it is appended to, on any file system.
bool isSafeName(std::string_view name);

}  // namespace host::files
