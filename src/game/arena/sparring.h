#pragma once

namespace arena {
// Asks the player first, then fights a duel with a member of his alliance that counts for nothing.
void spar(long long playerId);
}  // namespace arena
