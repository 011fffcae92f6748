#pragma once
#include "standin/server.h"

namespace standin {

// Completes the profile of a lord of whom the map knows the name and the castle.
Json profileOf(Json lord, int hall);

// The lords of an alliance on the map, with the additional fields {guild_name, fuya_build_level}.
std::vector<Json> lordsOf(long long alliance, std::size_t most);

}  // namespace standin
