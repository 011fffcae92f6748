#pragma once
#include "game/army/ArmySource.h"
#include "kit/BaseLayer.h"

// The two buttons that buy soldiers in a war, "btn_gems" and "btn_honour".
namespace buySoldier {

// Shows the prices and calls `tapped`. The buttons are hidden in a war that sells no soldiers.
void install(Bound& view, const ArmySource& source, std::function<void(ArmySource::Payment)> tapped);

// Writes on both buttons how many soldiers come. Call it whenever the number of soldiers may have changed.
void showCount(Bound& view, const ArmySource& source);

}  // namespace buySoldier
