#pragma once
#include "standin/battles.h"

// The alliance's rallies as one player sees them, and its battle log. A rally is a list of entries, the leader's
// first; all but the player's are made up.
namespace standin {

enum RallyMarch { waitsForRally = 501, ralliesOut, ralliesToTown = 725 };

Json& ralliesOf(Player& player);
// The march that the player has just sent out stays at home, and waits that long for his allies.
void startRally(Call& call, Json& march, std::int64_t wait);
void settleRallies(Call& call);  // before the marches

// The player's army on that march, and the allies who ride with it.
Party partyOn(Player& player, const Json& march);

// Keeps a battle for the player's alliance, where he has one. `report` is the attacker's; of rebels it names the
// `wave`.
void logBattle(Call& call, const Battle& battle, Json report, bool allianceAttacked = true);

}  // namespace standin
