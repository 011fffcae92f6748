#pragma once
#include <functional>

// Tells the player that no army is left for him, and where more are to be had. `leaving` runs when he goes there.
void noArmyConfirm(std::function<void()> leaving = {});
