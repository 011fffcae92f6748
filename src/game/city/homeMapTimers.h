#pragma once
#include "stage/node.h"

// The regular checks of the home city while it is shown.
namespace homeMapTimers {
void start(stage::Node& root);  // all at once, then each at its own interval, until the root leaves
}
