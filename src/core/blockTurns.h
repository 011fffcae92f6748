#pragma once
#include "core/json.h"

// While the game waits for an answer others come, which are handled after it though they were asked for before. They
// are taken, and the blocks of the player's state that they have set back are soon asked for again, together.
namespace blockTurns {

long long next();  // of a request that is sent now
// An answer has brought what it has; `turn` is its request's.
void note(std::string_view method, const Value& answer, long long turn);

}  // namespace blockTurns
