#pragma once
#include "host/files.h"

// What was installed, and what an update has put in front of it.
namespace host::files {

// This folder is searched before all others, in place of the one before; an empty path: none is.
void setOverlay(const Path& folder);
const Path& overlay();

// The file as it was installed, whatever the overlay holds.
std::optional<std::string> readPackaged(std::string_view name);

// Whether a name from outside stays below the folder that it is appended to, on any file system.
bool isSafeName(std::string_view name);

}  // namespace host::files
