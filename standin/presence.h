#pragma once
#include "standin/server.h"

// What the player has before his eyes, as far as a server can tell.
namespace standin {

// A duel is fought on his device: it counts as on until its result has come and he has read it.
bool isInDuel(const Player& player, std::int64_t now);
// Neither a battlefield nor a duel shows what runs across the bottom of the screen.
bool seesCries(const Player& player, std::int64_t now);
// Something has come into his bag since he last looked into it.
bool hasNewThings(Player& player);

}  // namespace standin
