#pragma once
#include <functional>

#include "standin/battles.h"

// The alliance's rallies, and its battle log. A rally is a list of entries, the leader's first. It is kept with its
// leader, that of a made-up ally with one of the accounts that he calls.
namespace standin {

enum RallyMarch { waitsForRally = 501, ralliesOut, joinsRally, staysInRally, ridesAlong, ralliesToTown = 725 };

Json& ralliesOf(Player& player);            // that are kept with him
std::vector<Json*> ralliesFor(Call& call);  // that he sees
bool isGathering(const Json& rally);        // it hasn't set off
// The march that the player has just sent out stays at home, and waits that long for his allies.
void startRally(Call& call, Json& march, std::int64_t wait);
void callToRally(Call& call);    // a made-up ally does, where he has prey and no rally is under way
void leaveRallies(Call& call);   // with the alliance
void settleRallies(Call& call);  // before the marches
void settleRiders(Call& call);   // after them: who rides with an ally's rally turns home with it
// Takes the army of that march out of the rally that it leads or joined; false where there is none.
bool callBackFromRally(Call& call, long long march);

// The player's army on that march, and the allies who ride with it; the player's always comes first.
Party partyOn(Call& call, const Json& march);
void putLeaderFirst(Party& party, const Json& march);  // where an ally leads it, the report is of his army
// Everybody in it who has an account, each with his own march and the troops that he had in the battle.
void eachOnMarch(Call& call, Json& march, Battle& battle,
                 const std::function<void(Call& his, Json& march, std::vector<Troop>& troops)>& work);

// Keeps a battle for the player's alliance, where he has one. `report` is the attacker's; of rebels it names the
// `wave`.
void logBattle(Call& call, const Battle& battle, Json report, bool allianceAttacked = true);
// One between made-up lords. Grown accounts begin with the same ones, and their log is common: each stands there once.
void logAlliesBattle(Call& call, const Battle& battle, bool allianceAttacked = true);

}  // namespace standin
