#pragma once
#include "data/duel.h"
#include "kit/BaseLayer.h"

// What the arena's windows share.
namespace arena {

// Calls back once the player's record is there and of today; closes the window when it can't be had.
void withFreshRecord(BaseLayer& window, std::function<void()> ready);

// Fills the badge "Image_21" and the numeral "Image_21_0" below a node; an unknown rank leaves them as they are.
void showRank(Node& place, int duelRankId);

std::string nameOf(const data::Duel_rank& rank);  // the big rank and the step within it

// A score's change, signed and coloured.
void showChange(Label& label, int change, bool good);

}  // namespace arena

namespace FightPrepare {
void checkRankLevelUp();  // while the arena is open: celebrates a rank that the player hasn't seen yet
}
