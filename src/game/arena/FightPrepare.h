#pragma once

// The arena of duels.
namespace FightPrepare {
void show();              // or a toast that tells what the player still lacks
void checkRankLevelUp();  // while the arena is open: celebrates a rank that he hasn't seen yet
}  // namespace FightPrepare
