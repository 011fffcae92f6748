#pragma once
#include "stage/node.h"

// The screens before the game. Each goes on the ui root of its scene.
namespace CGLayer {
stage::NodePtr create();  // the opening for new players; leads on to the clear scene
}
namespace loading {
stage::NodePtr create();  // fetches what the game needs, then opens it
}
