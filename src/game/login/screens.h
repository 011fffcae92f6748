#pragma once
#include "stage/node.h"

// The screens before the game. Each is put on the ui root of its scene.
namespace CGLayer {
stage::NodePtr create();  // the opening for new players; continues with the clear scene
}
namespace loading {
stage::NodePtr create();  // fetches what the game needs, then opens it
}
