#pragma once
#include "doors/battle.h"

namespace enterEffect {
void playBattleRondAnimation();  // once for each round of a battle, and not behind the enter effect
}
