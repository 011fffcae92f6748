#pragma once
#include <span>

#include "data/values.h"
#include "kit/BaseLayer.h"

// A reward in a strip; a tap tells what it is.
class RewardItemView : public BaseWidget {
public:
    explicit RewardItemView(const data::DropTriple& reward);
};

// Fills a sideways list with them. It scrolls only when they don't fit, and tells whether it does.
bool showRewardStrip(ListView& strip, std::span<const data::DropTriple> rewards);

// Everything that stands in these rows of the drop table, in order.
std::vector<data::DropTriple> contentsOf(const data::Ints& dropIds);
