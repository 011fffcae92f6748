#pragma once
#include "standin/server.h"

namespace standin {

// What is told of a lord, of whom the map knows name and castle.
Json profileOf(Json lord, int hall);

// The lords of an alliance on the map, with {guild_name, fuya_build_level} besides.
std::vector<Json> lordsOf(long long alliance, std::size_t most);

}  // namespace standin
