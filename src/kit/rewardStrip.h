#pragma once
#include <span>

#include "data/values.h"
#include "kit/BaseLayer.h"

// A reward in a strip. A tap explains it.
class RewardItemView : public BaseWidget {
public:
    explicit RewardItemView(const data::DropTriple& reward);
};

// Fills a horizontal list with rewards. It scrolls only when they don't fit; the result says whether it does.
bool showRewardStrip(ListView& strip, std::span<const data::DropTriple> rewards);

// Returns the things in these rows of the drop table, in their order.
std::vector<data::DropTriple> contentsOf(const data::Ints& dropIds);
