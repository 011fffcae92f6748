#pragma once
#include "stage/node.h"

// When a tap removes its row, another row moves under the finger. So the nodes in `around` ignore touches for the time
// of a double tap.
void swallowSecondTap(stage::Node& around);
