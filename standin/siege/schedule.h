#pragma once
#include "standin/siege/battle.h"

// The rounds of both wars, from sign-up to their end. They wait for the player: a sign-up stays open until he signs,
// and a battle's clock starts when he enters.
namespace standin::siege {

// A war's phases: the sign-up, two that lead to the battle, the battle, and two after it.
struct Phases {
    const char* key;
    int signUp;
    int battle() const { return signUp + 3; }
    int last() const { return signUp + 5; }
};
Phases phasesOf(War war);

// What is kept of a war between its battles, made at the first look:
//   number, status (the war's own phases), ends (of the phase; 0 while it waits), formation, battle,
//   called (to it: when),
//   history: a line for each battle that is over, oldest first, see `lineOf`;
//   the guild war: signedAt (none before; who shares the war has the same), applied, chosen (player ids);
//   the city battle: sign (his record), owners (city -> camp).
Json& roundOf(Player& player, War war);
const Json& formationOf(Player& player, War war);  // {army, skill, total_skill}

// Whether his side speaks on the war's own channel: in the guild war from the sign-up on.
bool isChannelOpen(const Player& player, War war);
std::vector<Json> comradesOf(Player& player, War war);  // who fight beside him, as lords; none before the battle

// The guild war's free places go to the strongest who have applied; and if nobody was chosen, to the player and to
// allies who have played lately.
void fillPlaces(Call& call, Json& chosen, std::size_t places);

void callOfficers(Call& call);  // each morning, to the day's sign-up for the guild war
void passTime(Call& call);
void leaveGuildWar(Call& call);  // he parts from his alliance, which fights on without him

// ---- allies.cpp
// Those with an account who share the player's guild war, or would share it if he signed up; the latest seen first.
std::vector<Player*> alliesAtWar(Call& call);
void shareSignUp(Call& call);                  // after each change of it
Battle seenBy(Battle battle, Player& player);  // another one who keeps it

// A map that is shown asks every 8 seconds, and while it shows fights every 17.
constexpr Time awayAfter = 20;
bool isOnBattlefield(const Player& player, Time now);
void leaveBattlefield(Call& call);  // he looks at another map, be it after a new start

// Skips the sign-up: the war's battle waits for him to enter. `city` is the one that is fought for.
void openBattle(Call& call, War war, int city = 2001);

// Ends the waits before the first fight, one with each call.
void hurry(World& world, Player& player, Time now);

// Runs `change` on the war's battle, keeps what it did and tells the player. Refuses where there is none.
void withBattle(Call& call, War war, const std::function<void(Battle&)>& change);

// The methods, by their files.
void addSignUps(Methods& methods);
void addOrders(Methods& methods);
void addArmies(Methods& methods);

// Adds a method of a running battle under both wars' controllers, by its name in the guild war.
template <void (*method)(Call&, Battle&)>
void addToBoth(Methods& methods, const std::string& name) {
    methods[name] = [](Call& call) { withBattle(call, War::guild, [&](Battle& b) { method(call, b); }); };
    methods["City_Battle" + name.substr(name.find('/'))] = [](Call& call) {
        withBattle(call, War::city, [&](Battle& b) { method(call, b); });
    };
}

}  // namespace standin::siege
