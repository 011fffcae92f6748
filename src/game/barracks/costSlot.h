#pragma once
#include "kit/ui.h"

// Shows a cost in a slot of a layout, in red if the player has less. Returns whether the player can pay it.
bool showCost(Node& slot, int currency, long long amount, const std::string& written);
