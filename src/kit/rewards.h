#pragma once
#include <span>

#include "kit/DropItemView.h"

// Icons of things in the place that a layout keeps for them, instead of what was there; a tap tells what each is. They
// stand in a row as high as the place; its icons shrink when they are too many.
enum class RowAlign { left, center };
std::vector<DropItemView*> showRewards(Node& place, std::span<const data::DropTriple> rewards,
                                       RowAlign align = RowAlign::left);
