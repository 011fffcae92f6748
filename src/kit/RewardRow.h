#pragma once
#include "data/values.h"
#include "kit/BaseLayer.h"

// A row of a list of rewards: icon, name, amount.
class RewardRow : public BaseWidget {
public:
    // `text` takes the place of the thing's name.
    explicit RewardRow(const data::DropTriple& reward, std::string_view text = {});
    // For what is promised and not yet won: the amount to its last digit, and without a plus.
    static NodePtr promised(const data::DropTriple& reward);
};
