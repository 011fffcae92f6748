#pragma once
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// The game scene as it is after the loading screen: the clock is set and the player's state is loaded.
struct InCity : Play {
    explicit InCity(PreparedWorld world = aGrownPlayer());

    std::string text(std::string_view label) const;  // text of the topmost visible label with that name
    void refuse(const std::string& method);          // refuses the method from now on; its name is in lower case
};

// The same on the world map.
struct OnMap : InCity {
    explicit OnMap(PreparedWorld world = aGrownPlayer());
};
