#pragma once
#include "game/army/ArmySource.h"
#include "kit/BaseLayer.h"

// The two buttons that buy soldiers in a war, "btn_gems" and "btn_honour".
namespace buySoldier {

// Writes their prices and wires them; a war that sells none has them hidden.
void install(Bound& view, const ArmySource& source, std::function<void(ArmySource::Payment)> tapped);

}  // namespace buySoldier
