#pragma once
#include <optional>
#include <span>

#include "data/values.h"
#include "stage/geometry.h"

// Gains that appear in the middle of the screen, one after the other, and fly into the bag.
namespace dropFlyEffect {

// From a place on the screen, by default from below. `blockTouch`: the player can do nothing meanwhile.
void show(std::span<const data::DropTriple> drops, std::optional<stage::Vec2> from = {}, bool blockTouch = false);

}  // namespace dropFlyEffect
