#pragma once
#include "stage/node.h"

// The city, the frame around it and the maps are each built in one frame. What they would have to read for that is read
// while the loading screen shows. Nothing depends on it: what wasn't reached is read when it is wanted.
namespace readAhead {

void sounds();
stage::NodePtr create();  // reads a little in each frame that it is on the stage

}  // namespace readAhead
