#pragma once
#include "standin/server.h"

namespace standin {

// Puts robbers of that row near the castle, once and for this player alone.
void lureRobbers(Call& call, int element);

}  // namespace standin
