#pragma once
#include "stage/node.h"

// After a tap that takes its row away another one lies under the finger. For as long as a double tap lasts, nothing in
// `around` hears of it.
void swallowSecondTap(stage::Node& around);
