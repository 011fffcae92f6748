#pragma once
#include "stage/node.h"

namespace stage {

// A screen that shows every control, alive.
NodePtr sampler();

}  // namespace stage
