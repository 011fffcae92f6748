#pragma once
#include "standin/server.h"

namespace standin {

// Calls the function of every file in controllers/ that adds its methods.
void addControllers(Methods& methods);

// Brings a player's world up to `call.now`. It runs each second and before each of the player's requests. It may push;
// changed blocks go out with the player's next answer.
void passTime(Call& call);

// Says something on a channel to everybody who hears it.
void say(World& world, Player& speaker, const std::string& channel, Json item, std::int64_t now);
// Sends the player what the alliance said while they were away, so that their chat line counts it.
void tellWhatAlliesSaid(World& world, Player& player);
// Lets a made-up ally speak in the alliance's chat, if the player has one.
void allySays(Call& call, const std::string& words);
// Lets a made-up lord speak to the player's whole server.
void lordSays(Call& call, const Json& lord, const std::string& words);
// Lets a fellow fighter speak on the battlefield's channel. False while that channel is closed.
bool comradeSays(World& place, Player& player, const std::string& words, std::int64_t now);
// Tells the members of an alliance in their channel that something has happened: {type, ...}.
void announce(Call& call, long long alliance, const Json& news);

// Feats of a lord that run across everybody's screen and stand in the world's chat. `id` is that of the general,
// monster, piece of equipment or item.
enum class Feat { recruited, killedBoss, advanced, won, turnedGod };
void boast(Call& call, Feat feat, long long id);
// Tells in the chat alone that a card held a reward several times over.
void boastOfCards(Call& call, int drop, int times);
// Runs a victory over a city across all screens. The chat doesn't keep it.
void proclaimVictory(Call& call, const Json& report);
// Runs a record {type, ...} across the screens of all who live on the player's server.
void proclaim(World& world, const Player& player, const Json& record);

// Lets made-up neighbours talk, boast and call to a rally now and then, while a player is connected.
void chatter(World& world, Player& player, std::int64_t now);

// Lets two alliances invite a player who has none, once.
void inviteIntoAlliance(World& world, Player& player);

}  // namespace standin
