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
// What the alliance has said while he was away; his chat line counts it.
void tellWhatAlliesSaid(World& world, Player& player);
// A made-up ally speaks in the alliance's chat, where there is one.
void allySays(Call& call, const std::string& words);
// Who fights beside him, on the battlefield's channel. False while that is closed.
bool comradeSays(World& place, Player& player, const std::string& words, std::int64_t now);
// The channel of an alliance tells its members of something that has happened: {type, ...}.
void announce(Call& call, long long alliance, const Json& news);

// What lords are proud of runs across everybody's screen, and the world's chat keeps it: a general or a monster, a
// piece of equipment, an item, by its number.
enum class Feat { recruited, killedBoss, advanced, won, turnedGod };
void boast(Call& call, Feat feat, long long id);
void boastOfCards(Call& call, int drop, int times);    // in the chat alone: that many times what a card held
void proclaimVictory(Call& call, const Json& report);  // over a city; it isn't kept
// What runs across the screens of all who live on the player's server: {type, ...}.
void proclaim(World& world, const Player& player, const Json& record);

// Made-up neighbours talk, boast and call to a rally now and then, while a player is on the line.
void chatter(World& world, Player& player, std::int64_t now);

// Two alliances invite a player who has none, once.
void inviteIntoAlliance(World& world, Player& player);

}  // namespace standin
