#pragma once
#include <functional>

// Tells the player that no army is left, and offers the ways to get more. `leaving` runs when the player takes one of
// them.
void noArmyConfirm(std::function<void()> leaving = {});
