#pragma once
#include "data/buffs.h"
#include "standin/server.h"

// Output of the buildings in the home city, with the generals who are stationed in them.
namespace standin {

// The types of output that the server uses.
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

// An attribute of a general with all its bonuses. `which` counts from 1: force, intelligence, governing, charm,
// politics.
double attributeOf(const Player& player, const Json& general, int which);

// The buffs that the general in that building adds, by name and in the buff's own unit.
std::map<std::string, int> stationedBuffs(Player& player, const Json& building);
// A buff of the player as it works in that building.
data::BuffValue buffAt(Player& player, const Json& building, const char* name);
// The output of the building that has this type, with all bonuses. Without the building only the buffs count.
int capacity(Player& player, Output output);

// The yield of a field or a mine after some seconds.
struct Harvest {
    int currency{}, amount{};  // 0 for a building that yields nothing
};
Harvest harvestOf(Player& player, const Json& building, std::int64_t seconds);

long long countOf(const Json& list);  // the sum of `num` over all records

}  // namespace standin
