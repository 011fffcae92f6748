#pragma once
#include "standin/battles.h"

// Made-up allies who call to a rally.
namespace standin {

// One of the nearest allies, so that the player's army is soon there; null without any.
Json callerFor(Call& call);
// The way to one of the strongest foes near the player's castle whom the host would beat: {to_x, to_y, to_map_id}, or
// null.
Json preyFor(Call& call, const Party& host);

}  // namespace standin
