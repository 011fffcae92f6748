#pragma once
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// The game scene as the loading screen leaves it: the clock is set and the player's state is there.
struct InCity : Play {
    explicit InCity(PreparedWorld world = aGrownPlayer());

    std::string text(std::string_view label) const;  // of the topmost label of that name that shows
    void refuse(const std::string& method);          // from now on; in lower case
};

// The same, gone out to the world map.
struct OnMap : InCity {
    explicit OnMap(PreparedWorld world = aGrownPlayer());
};
