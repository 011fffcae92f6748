#pragma once
#include "core/json.h"

// Keeps the player's state fresh when answers arrive out of order. While the game waits for one answer, others arrive
// that were asked for earlier. They are handled after it, so they can put older blocks into the models. Such blocks are
// soon asked for again, in one request.
namespace blockTurns {

long long next();  // number for a request that is sent now
// Notes which blocks an answer has stored. `turn` is the number of its request.
void note(std::string_view method, const Value& answer, long long turn);

}  // namespace blockTurns
