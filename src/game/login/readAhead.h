#pragma once
#include "stage/node.h"

// Reads files in advance while the loading screen shows, because the city, the frame around it and the maps are each
// built within one frame. This is only for speed: a file that wasn't read in advance is read when it is needed.
namespace readAhead {

void sounds();
stage::NodePtr create();  // this node reads a little in each frame

}  // namespace readAhead
