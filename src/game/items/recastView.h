#pragma once

// What happens to a player whose castle was burnt off the map.
namespace recastView {
void checkShowForInGame_haveGuide();  // in the tutorial: moved at random, at once
void checkShowForInGame_notGuide();   // else he is asked
}  // namespace recastView
