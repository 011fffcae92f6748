#pragma once
#include <functional>
#include <vector>

#include "state/ArmyMode.h"

// An army is filled with the kinds of soldiers that it has. When it still has room after that while other kinds are
// idle, this names them and offers to choose among them.
void offerOtherSoldiers(const std::vector<PlayerArmyUnit>& units, std::function<void()> choose);

// Whether the general of that unit could lead more soldiers.
bool hasRoom(const PlayerArmyUnit& unit);
