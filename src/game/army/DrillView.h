#pragma once
#include <functional>

#include "data/wars.h"

// The screen where the player's armies are formed.
namespace DrillView {

// On that army's tab; `closed` runs when it goes.
void open(int army = 1, std::function<void()> closed = {});
// The same for the two armies that he has in a war.
void open(data::War war, int army = 1, std::function<void()> closed = {});

}  // namespace DrillView
