#pragma once
#include "stage/node.h"

// The sciences that a camp raises together. It follows CityBattleMode::sciences() and the player's honour.
namespace CityTechnologyLayer {
void open();
}

// Its right half, 620 x 470: where he donates to that science.
namespace CityContentRight {
stage::NodePtr create(int scienceType);
}
