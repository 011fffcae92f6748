#pragma once

// What happens to a player whose castle was burnt off the map: it is built up again on some other tile.
namespace recastView {
void checkShowForInGame_haveGuide();  // in the tutorial: moved at random, at once
void checkShowForInGame_notGuide();   // else he is asked
void checkShowForPlayerDataChange();  // either, whenever his record has come anew in the game
}  // namespace recastView
