#pragma once
#include "standin/server.h"

// Honours from wars and contests that every map shows at a lord's castle.
namespace standin {

// Titles by player: 2 for the best of the city battle's season, 1 for those who follow.
std::map<long long, int> titlesOf(const Player& player);

// Adds {rank_title, job, hsb} to the lords of a map's answer, which are listed by id.
void addHonours(Call& call, Json& lords);

}  // namespace standin
