#pragma once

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
void open();
}
