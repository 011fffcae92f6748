#pragma once
#include "standin/server.h"

// Things on the player's screen, as far as the server can tell.
namespace standin {

// A duel is fought on the player's device. It counts as running until its result has come and the player has had time
// to read it.
bool isInDuel(const Player& player, std::int64_t now);
// Returns the price of a ranked duel that has no result, because the player closed the game in it.
void dropUnfoughtDuel(Call& call);
// False on a battlefield and in a duel, which don't show lines across the bottom of the screen.
bool seesCries(const Player& player, std::int64_t now);
// Whether something has come into the player's bag since they last looked into it.
bool hasNewThings(Player& player);

}  // namespace standin
