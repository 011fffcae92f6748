#pragma once
#include "state/PlayerBuildMode.h"

// Which general is stationed in a building, and who could be.
namespace BuildingGrarrisonLayer {

void open(int configId, PlayerBuildMode::Build record);

}  // namespace BuildingGrarrisonLayer
