#pragma once
#include <functional>

#include "standin/server.h"

// Worlds to play in: `Play play(aGrownPlayer());`
using PreparedWorld = std::function<void(standin::World&)>;

// A new account.
PreparedWorld aNewPlayer();

// A mid-game account with 40 generals, armies, a full bag, an alliance, and something in every block. `change` may
// alter it.
PreparedWorld aGrownPlayer(std::function<void(standin::Player&)> change = {});
