#pragma once
#include <functional>

// Uses several potions at once: for the lord's experience or for stamina.
namespace UsePropsLayer {

// `itemType` is EXP or MOVE of Consts::UseItemType; `used` runs after each use, while the window stays.
void createLayer(int itemType, std::function<void()> used = {});

}  // namespace UsePropsLayer
