#pragma once
#include "standin/server.h"

// The war for the throne. All players in an alliance fight the same war, against a made-up alliance.
namespace standin {

// Wars are days away and last for hours. After this call each war begins within minutes of a player's arrival, and is
// short.
void hastenKingWars(World& world);

enum TownMarch { goesToTown = 720, guardsTown, guardsTownTogether = 726 };

bool kingWarRuns(const Player& player, std::int64_t now);
void dressTown(const Player& player, Json& element);       // adds the town's owner or its guards
void dressRoyalCity(const Player& player, Json& element);  // adds the alliance that has won the city
int postOf(const Player& player, long long lord);  // a lord's post at the court, as the player knows it; 0 without one
inline int postOf(const Player& player) { return postOf(player, player.id); }
Json raidOnMap(const Player& player, std::int64_t now);  // the rivals' march to a town; null without any
bool holdsTown(const Player& player, long long town);
void takeTown(Call& call, long long town, std::int64_t when);
void shareKingWar(Call& call);  // copies the player's record of the war to all allies
// Called when the player leaves the alliance, which keeps its towns and points.
void leaveKingWar(Call& call);
void settleKingWar(Call& call);

// The row of Npc that guards a town of that element, and the number of guards.
constexpr int townGuard(long long element) { return element == 1801 ? 50002 : 50001; }
inline constexpr int townGuards = 200;

}  // namespace standin
