#pragma once
#include <functional>

// What the player owns: items, materials, equipment, the lord's treasures.
namespace BagView {
void open();
void pickMaterial(std::function<void(int itemId)> picked);  // one to compose from: the bag closes with the choice
}  // namespace BagView
