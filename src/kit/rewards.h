#pragma once
#include <span>

#include "kit/DropItemView.h"

// Icons of things in the place that a layout keeps for them, instead of what was there. A tap tells what each is.

// One, as large as the place.
DropItemView* showReward(Node& place, const data::DropTriple& reward);

// A row as high as the place; its icons shrink when they are too many.
enum class RowAlign { left, center };
std::vector<DropItemView*> showRewards(Node& place, std::span<const data::DropTriple> rewards,
                                       RowAlign align = RowAlign::left);
