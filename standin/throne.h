#pragma once
#include "standin/server.h"

// The war for the throne. All who play in an alliance fight the same, against a made-up one.
namespace standin {

// Wars are days away and last for hours; from now on one begins within minutes of a player's coming, and is short.
void hastenKingWars(World& world);

enum TownMarch { goesToTown = 720, guardsTown, guardsTownTogether = 726 };

bool kingWarRuns(const Player& player, std::int64_t now);
void dressTown(const Player& player, Json& element);       // who holds it, or who guards it
void dressRoyalCity(const Player& player, Json& element);  // the winner's
int postOf(const Player& player, long long lord);          // at the court as he knows it; 0 for none
inline int postOf(const Player& player) { return postOf(player, player.id); }
Json raidOnMap(const Player& player, std::int64_t now);  // the rivals on their way to a town; null for none
bool holdsTown(const Player& player, long long town);
void takeTown(Call& call, long long town, std::int64_t when);
void shareKingWar(Call& call);  // what has changed in it holds for all in the alliance
void settleKingWar(Call& call);

// The row of Npc that guards a town of that element, and how many of them.
constexpr int townGuard(long long element) { return element == 1801 ? 50002 : 50001; }
inline constexpr int townGuards = 200;

}  // namespace standin
