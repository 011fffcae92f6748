#pragma once
#include <functional>

#include "data/wars.h"

class WarState;

// Orders and waits that the panel, the rings and the windows of a battle map share.
namespace battleOrders {

struct Wait {
    long long end{}, length{};  // a server time, and a number of seconds
};
Wait reviveWait(const WarState& war);  // longer after each death
Wait moveWait(const WarState& war);
bool isDead(const WarState& war);
bool isTiedToGate(const WarState& war);  // true for the besiegers of a city, who can't move their homes

void goHome(data::War war);  // moves the view to the player's home on that map

// Revives the player, fetches the map and moves the view to the home. `done` is called after a failure, too.
void revive(data::War war, std::function<void(bool ok)> done = {});

}  // namespace battleOrders
