#pragma once

// The arena of duels.
namespace FightPrepare {
void show();  // or a toast that tells what the player still lacks
}

namespace arena {
// Asks the player first, then fights a duel with a member of his alliance that counts for nothing.
void spar(long long playerId);
}  // namespace arena
