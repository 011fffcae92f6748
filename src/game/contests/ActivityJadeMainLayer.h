#pragma once
#include <functional>

// The hunt for the jade.
namespace ActivityJadeMainLayer {
void open();
// Shows a jade near the player's castle on the world map; `fun` is called before the map moves.
void gotoWorldToFindHSB(std::function<void()> fun = {});
}  // namespace ActivityJadeMainLayer
