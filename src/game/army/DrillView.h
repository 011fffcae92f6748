#pragma once
#include <functional>

// The screen where the player's armies are formed.
namespace DrillView {

// On that army's tab; `closed` runs when it goes.
void open(int army = 1, std::function<void()> closed = {});

}  // namespace DrillView
