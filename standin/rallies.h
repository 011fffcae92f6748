#pragma once
#include <functional>

#include "standin/battles.h"

// The alliance's rallies, and its battle log. A rally is a list of entries, the leader's first. It is stored with its
// leader. The rally of a made-up ally is stored with one of the accounts that were called.
namespace standin {

enum RallyMarch { waitsForRally = 501, ralliesOut, joinsRally, staysInRally, ridesAlong, ralliesToTown = 725 };

Json& ralliesOf(Player& player);            // rallies that are stored with the player
std::vector<Json*> ralliesFor(Call& call);  // rallies that the player sees
bool isGathering(const Json& rally);        // false once it has set off
// Turns a march that the player has just sent out into a rally: the army stays at home and waits that long for allies.
void startRally(Call& call, Json& march, std::int64_t wait);
// Lets a made-up ally call to a rally, if there is prey and no rally is under way.
void callToRally(Call& call);
void leaveRallies(Call& call);   // called when the player leaves the alliance
void settleRallies(Call& call);  // called before the marches
// Called after the marches: armies that ride with an ally's rally turn home with it.
void settleRiders(Call& call);
// Takes the army of that march out of the rally that it leads or has joined. False when there is no such rally.
bool callBackFromRally(Call& call, long long march);

// The player's army on that march, and the allies who ride with it. The player always comes first.
Party partyOn(Call& call, const Json& march);
// Where an ally leads the march, the report names the ally's army first.
void putLeaderFirst(Party& party, const Json& march);
// Runs `work` for everybody on the march who has an account, each with their own march and the troops that they had in
// the battle.
void eachOnMarch(Call& call, Json& march, Battle& battle,
                 const std::function<void(Call& theirs, Json& march, std::vector<Troop>& troops)>& work);

// Stores a battle in the log of the player's alliance, if there is one. `report` is the attacker's; a report of rebels
// names the `wave`.
void logBattle(Call& call, const Battle& battle, Json report, bool allianceAttacked = true);
// Stores a battle between made-up lords. Grown accounts begin with the same battles and share a log, so each is listed
// once.
void logAlliesBattle(Call& call, const Battle& battle, bool allianceAttacked = true);

}  // namespace standin
