#pragma once
#include "core/json.h"

// An older answer may be handled after a newer one and put back old state, because other answers arrive while the game
// waits for one. Such blocks of the player's state are soon requested again, all together.
namespace blockTurns {

long long next();  // returns the number of a request that is being sent
// Reports an answer whose blocks are stored. `turn` is the number of its request.
void note(std::string_view method, const Value& answer, long long turn);

}  // namespace blockTurns
