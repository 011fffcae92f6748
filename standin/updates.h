#pragma once
#include "standin/server.h"

namespace standin {

// Answers requests below "/update/" from the folder that UPDATES names, as a static web server would. Without a folder
// the package is the newest version, so that no cached file hides a developer's edits.
Answer updateServer(const World& world, const Request& request);

}  // namespace standin
