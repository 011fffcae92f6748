#pragma once
#include "stage/node.h"

// The sciences that a camp raises together. The window follows CityBattleMode::sciences() and the player's honour.
namespace CityTechnologyLayer {
void open();
}

// The right half of that window, 620 x 470 points, where the player donates to one science.
namespace CityContentRight {
stage::NodePtr create(int scienceType);
}
