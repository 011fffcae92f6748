#pragma once
#include "state/PlayerBuildMode.h"

namespace data {
struct Build_position;
}

// A building place of the home city that holds a building. Copies stay good for as long as somebody holds them, so an
// action may keep one until its reply comes.
struct PlaceEntry {
    PlayerBuildMode::Build serverData;                   // the building there
    const data::Build* configData = nullptr;             // its kind and level
    const data::Build_position* buildingData = nullptr;  // the place

    int place() const { return serverData->position; }
};
