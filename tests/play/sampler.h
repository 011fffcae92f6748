#pragma once
#include "stage/node.h"

// A screen that shows every control, alive.
stage::NodePtr sampler();
