#pragma once
#include "standin/server.h"

namespace standin {

// What stands below "/update/": the folder that UPDATES names, as a static web server would serve it. Without one the
// package is the newest there is, so that no cache comes between a developer and his edits.
Answer updateServer(const World& world, const Request& request);

}  // namespace standin
