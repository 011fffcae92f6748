#pragma once
#include "state/PlayerBuildMode.h"

namespace data {
struct Build_position;
}

// A building and the place of the home city where it stands. A copy keeps its record alive, so an action may hold one
// until the server has answered.
struct PlaceEntry {
    PlayerBuildMode::Build serverData;                   // the building
    const data::Build* configData = nullptr;             // its kind and level
    const data::Build_position* buildingData = nullptr;  // the place

    int place() const { return serverData->position; }
};
