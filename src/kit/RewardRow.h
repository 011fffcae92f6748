#pragma once
#include "data/values.h"
#include "kit/BaseLayer.h"

// A row of a list of rewards: icon, name, amount.
class RewardRow : public BaseWidget {
public:
    // `text` replaces the name of the thing.
    explicit RewardRow(const data::DropTriple& reward, std::string_view text = {});
    // Shows a reward that is promised but not yet won: the exact amount, without a plus.
    static NodePtr promised(const data::DropTriple& reward);
};
