#pragma once
#include <optional>

#include "standin/battles.h"

// Events where a march arrives, and at the player's own gate. Each leaves its report.
namespace standin {

// These return whether the battle was won, or nothing when there was nobody to fight.
std::optional<bool> hunt(Call& call, Json& march);
std::optional<bool> storm(Call& call, Json& march);
std::optional<bool> stormTown(Call& call, Json& march);
// Whether a party keeps the place where it stands. The alliance's log lists the battle as one of that kind.
bool holdOut(Call& call, Party holders, Party attacker, int kind);
void scout(Call& call, const Json& march);

// Lets an army begin to gather. Returns the seconds until it can carry no more, the field is empty, or the longest time
// is over.
std::int64_t unpack(Player& player, Json& march, std::int64_t now);
void packUp(Player& player, Json& march, std::int64_t now);  // the army stops gathering
// Sends the report of a harvest, once.
void reportHarvest(Call& call, Json& march);
void unload(Call& call, const Json& march);  // gives the player what the march has brought home
void hastenGathering(Call& call);            // applies a new buff to armies that are gathering

// The defenders of what stands at the end of that way. The party is empty where there is no enemy.
Party foeAt(Call& call, const Json& way);
// `rallyTarget` describes the goal of a march to those who join its rally. `madeUpFoe` gives the troops of a lord who
// is named there and stands on no map.
Json rallyTarget(Call& call, const Json& march);
Party madeUpFoe(const Json& target);

// The report of scouts about a lord's city, at that level of the watchtower.
Json scoutReport(const Party& city, int hall, int tower);

// Handles attackers and scouts who have reached the player's city.
void settleVisitors(Call& call);

}  // namespace standin
