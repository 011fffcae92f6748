#pragma once
#include "doors/battle.h"

namespace enterEffect {
void playBattleRondAnimation();  // once for each round of a battle, and over no report or enter effect
}
