#pragma once

// The screen where the player's armies are formed.
namespace DrillView {

void open(int army = 1);  // on that army's tab

}  // namespace DrillView
