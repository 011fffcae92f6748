#pragma once
#include <optional>

#include "standin/battles.h"

// What happens where a march arrives, and at the player's own gate. Each leaves its report.
namespace standin {

// Whether the battle was won; nothing when there was nobody to fight.
std::optional<bool> hunt(Call& call, Json& march);
std::optional<bool> storm(Call& call, Json& march);
std::optional<bool> stormTown(Call& call, Json& march);
// Whether an army keeps the place where it stands; the battle goes into the alliance's log as one of that kind.
bool holdOut(Call& call, const Json& march, Party attacker, int kind);
void scout(Call& call, const Json& march);

// An army begins to gather. Gives the seconds until it can carry no more, the field is empty, or it has had enough.
std::int64_t unpack(Player& player, Json& march, std::int64_t now);
void packUp(Player& player, Json& march, std::int64_t now);  // an army stops gathering
void reportHarvest(Call& call, Json& march);                 // once, when it has
void unload(Call& call, const Json& march);                  // it is home
void hastenGathering(Call& call);                            // those at work feel a new buff at once

// Who fights for what stands at the end of that way; nobody where there is no enemy.
Party foeAt(Call& call, const Json& way);
// What a rally with that march's goal is told of it; and a lord to fight where the map doesn't know the one it names.
Json rallyTarget(Call& call, const Json& march);
Party madeUpFoe(const Json& target);

// What scouts see of a lord's city at that level of the watchtower.
Json scoutReport(const Party& city, int hall, int tower);

// Attackers and scouts who have reached the player's city.
void settleVisitors(Call& call);

}  // namespace standin
