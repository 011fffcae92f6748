#pragma once
#include "stage/node.h"

// What the home city looks after by itself while it is shown.
namespace homeMapTimers {
void start(stage::Node& root);  // runs all of them once, then each in its own beat, until the root leaves the screen
}
