#pragma once
#include "standin/siege/battle.h"

// The rounds of both wars, from sign-up to their end. They wait for the player: a sign-up stays open until the player
// signs up, and a battle's clock starts when the player enters it.
namespace standin::siege {

// The phases of a war: the sign-up, two that lead to the battle, the battle, and two after it.
struct Phases {
    const char* key;
    int signUp;
    int battle() const { return signUp + 3; }
    int last() const { return signUp + 5; }
};
Phases phasesOf(War war);

// The state of a war, made when somebody first asks for it:
// number; status: the war's own number of the phase; ends: the end of the phase, 0 while it waits; formation; battle;
// called: when the player was called to the battle; history: a line for each finished battle, oldest first, see
// `lineOf`.
// Only in the guild war: signedAt: missing before the sign-up, the same for all who share the war; applied; chosen:
// player ids.
// Only in the city battle: sign: the player's sign-up; owners: the camp that owns each city.
Json& roundOf(Player& player, War war);
const Json& formationOf(Player& player, War war);  // {army, skill, total_skill}

// Whether the player's side speaks on the war's own channel: in the guild war from the sign-up on, whoever signs up.
bool isChannelOpen(const Player& player, War war);
// The lords who fight beside the player. Empty before the battle.
std::vector<Json> comradesOf(Player& player, War war);

// Gives the free places of the guild war to the strongest who have applied. If nobody was chosen, the player and allies
// who have played lately come first.
void fillPlaces(Call& call, Json& chosen, std::size_t places);

// Each morning, calls officers to the day's sign-up for the guild war.
void callOfficers(Call& call);
void passTime(Call& call);
// Called when the player leaves the alliance, which fights on.
void leaveGuildWar(Call& call);

// ---- allies.cpp
// The allies with an account who share the player's guild war, or would share it if the player signed up. The latest
// seen come first.
std::vector<Player*> alliesAtWar(Call& call);
void shareSignUp(Call& call);                  // called after each change of the sign-up
Battle seenBy(Battle battle, Player& player);  // the battle as another player stores it

// Seconds after which a player counts as away. A client that shows the map asks every 8 seconds, and every 17 seconds
// while it shows a fight.
constexpr Time awayAfter = 20;
bool isOnBattlefield(const Player& player, Time now);
void leaveBattlefield(Call& call);  // called when the player looks at another map

// Skips the sign-up, so that the war's battle waits for the player to enter. `city` is the city that is fought for.
void openBattle(Call& call, War war, int city = 2001);

// Ends the waits before the first fight, one with each call.
void hurry(World& world, Player& player, Time now);

// Runs `change` on the war's battle, stores the result and tells the player. Refuses if there is no battle.
void withBattle(Call& call, War war, const std::function<void(Battle&)>& change);

// Each file adds its methods.
void addSignUps(Methods& methods);
void addOrders(Methods& methods);
void addArmies(Methods& methods);

// Adds a method of a running battle under the controllers of both wars, by its name in the guild war.
template <void (*method)(Call&, Battle&)>
void addToBoth(Methods& methods, const std::string& name) {
    methods[name] = [](Call& call) { withBattle(call, War::guild, [&](Battle& b) { method(call, b); }); };
    methods["City_Battle" + name.substr(name.find('/'))] = [](Call& call) {
        withBattle(call, War::city, [&](Battle& b) { method(call, b); });
    };
}

}  // namespace standin::siege
