#pragma once
#include "standin/server.h"

// What wars and contests bring a lord for every map to show at his castle.
namespace standin {

// By player: 2 for the best of the city battle's season, 1 for those who follow.
std::map<long long, int> titlesOf(const Player& player);

// Adds them to lords by their ids, as a map's answer holds them: {rank_title, job, hsb}.
void addHonours(const Player& player, Json& lords, std::int64_t now);

}  // namespace standin
