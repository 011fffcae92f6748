#pragma once
#include "standin/server.h"

namespace standin {

// Every file in controllers/ has a function that adds its methods; this calls them all.
void addControllers(Methods& methods);

// What goes on for a player by itself, up to `call.now`: once a second, and before each of his requests. It may push;
// the blocks that it changes go out with his next answer.
void passTime(Call& call);

// Says something on a channel to everybody who hears it.
void say(World& world, Player& speaker, const std::string& channel, Json item, std::int64_t now);

// A neighbour says something now and then to a player who is on the line.
void chatter(World& world, Player& player, std::int64_t now);

// Two alliances invite a player who has none, once.
void inviteIntoAlliance(World& world, Player& player);

}  // namespace standin
