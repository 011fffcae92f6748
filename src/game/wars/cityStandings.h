#pragma once
#include "kit/ui.h"

// The cities of the three camps, and the latest battles.
namespace CityBattleOccupyInfo {
void open();
}

// The players who hold the ten titles of each camp.
namespace CityBattleRankList {
void open();
}

// The rewards for the player's score and for the season.
namespace CityBattleReward {
Node* open();
void showWhetherAnyWaits(Node& dot);  // asks the server, and shows the dot if a reward can be taken
}  // namespace CityBattleReward
