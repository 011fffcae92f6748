#pragma once
#include <functional>

#include "standin/server.h"

// Worlds to play in: `Play play(aGrownPlayer());`
using PreparedWorld = std::function<void(standin::World&)>;

// An account that has just begun.
PreparedWorld aNewPlayer();

// A mid-game account: 40 generals, armies, a full bag, an alliance, something in every block. `change` may shape it.
PreparedWorld aGrownPlayer(std::function<void(standin::Player&)> change = {});
