#pragma once
#include "data/buffs.h"
#include "standin/server.h"

// What the buildings of the home city give, with the generals who are stationed in them.
namespace standin {

// The types of output that the server has to know.
enum class Output {
    traps = 7,
    beds,
    helps = 10,
    secondsOfHelp,
    alliedArmies,
    moreSoldiers = 14,
    shelteredGold = 19,  // the other resources follow
    rallySize = 26,
    trapSpeed = 32
};

// Of a general: force, intelligence, governing, charm or politics, counted from 1, with all that raises it.
double attributeOf(const Player& player, const Json& general, int which);

// By buff: what the general in that building adds, in the buff's own unit.
std::map<std::string, int> stationedBuffs(Player& player, const Json& building);
// A buff of the player as it works in that building.
data::BuffValue buffAt(Player& player, const Json& building, const char* name);
// What the building for it puts out, with all that raises it; without the building, the buffs alone.
int capacity(Player& player, Output output);

// What a field or mine brings in so many seconds.
struct Harvest {
    int currency{}, amount{};  // 0 for another building
};
Harvest harvestOf(Player& player, const Json& building, std::int64_t seconds);

long long countOf(const Json& list);  // the `num` of all records together

}  // namespace standin
