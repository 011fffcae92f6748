#pragma once
#include <span>

#include "kit/DropItemView.h"

// Shows icons of things in a place, and removes the former ones. A tap explains each. They stand in a row as high as
// the place, and shrink when there are too many.
enum class RowAlign { left, center };
std::vector<DropItemView*> showRewards(Node& place, std::span<const data::DropTriple> rewards,
                                       RowAlign align = RowAlign::left);
