#pragma once
#include "data/duel.h"
#include "kit/BaseLayer.h"

// Common parts of the arena's windows.
namespace arena {

// Fetches the player's record of today, then calls back. Closes the window when the record can't be fetched.
void withFreshRecord(BaseLayer& window, std::function<void()> ready);

// Shows a rank in the node's images "Image_21" (badge) and "Image_21_0" (numeral). An unknown rank changes nothing.
void showRank(Node& place, int duelRankId);

std::string nameOf(const data::Duel_rank& rank);  // the big rank and the step within it

// Shows the change of a score with its sign and colour.
void showChange(Label& label, int change, bool good);

}  // namespace arena

namespace FightPrepare {
void checkRankLevelUp();  // celebrates a new rank once, if the arena is open
}
