#pragma once
#include <vector>

#include "data/values.h"

// Tells for a moment what the player has just won: things in a row, resources that fly to their counters.
namespace AwardsToast {
void show(const std::vector<data::DropTriple>& dropGroups);
}
