#pragma once
#include "kit/ui.h"

// What the three camps hold, and the battles in which they won it.
namespace CityBattleOccupyInfo {
void open();
}

// The ten titles of each camp.
namespace CityBattleRankList {
void open();
}

// The rewards for the player's score, and for the season.
namespace CityBattleReward {
Node* open();
void showWhetherAnyWaits(Node& dot);  // to be taken, once the server has told
}  // namespace CityBattleReward
