#pragma once
#include "doors/battle.h"

namespace enterEffect {
// Announces the round. Plays once for each round, and not while a report or the curtain of the map is shown.
void playBattleRondAnimation();
}  // namespace enterEffect
