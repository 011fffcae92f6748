#pragma once
#include "standin/server.h"

namespace standin {

// Puts a monster of that row near the castle, once and for this player alone.
void lureMonster(Call& call, int element);

}  // namespace standin
