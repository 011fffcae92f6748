#pragma once

// Reminds the player of a VIP activation that has run out, and of what he misses.
namespace VIPInActivePop {

void showPop();
// Shows it once the activation ends. `isFirstEntry`: the player has just entered the game, where a VIP that isn't
// active is no news.
void checkVIPState(bool isFirstEntry);

}  // namespace VIPInActivePop
