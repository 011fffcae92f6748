#pragma once
#include <functional>

#include "data/wars.h"

class WarState;

// What the panel, the rings and the windows of a battle map all let the player do.
namespace battleOrders {

struct Wait {
    long long end{}, length{};  // a server time, and seconds
};
Wait reviveWait(const WarState& war);  // it grows with each death
Wait moveWait(const WarState& war);
bool isDead(const WarState& war);
bool isTiedToHisGate(const WarState& war);  // who besieges a city never moves

void goHome(data::War war);  // the view glides to the player's home on that map

// After it the map is fresh and shows his home. `done` comes whatever the answer.
void revive(data::War war, std::function<void(bool ok)> done = {});

}  // namespace battleOrders
