#pragma once
#include "kit/ui.h"

// Shows a cost in its place of a layout, red where the player has less. Tells whether it can be paid.
bool showCost(Node& slot, int currency, long long amount, const std::string& written);
