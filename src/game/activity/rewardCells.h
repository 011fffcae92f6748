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

// A rung of any ladder of rewards.
class LoginItemView : public BaseWidget {
public:
    enum Kind { login, charge, consume, newbieLogin, newbieCharge };
    struct Rung {
        Kind kind;
        int threshold;
        long long count;  // how far the player is
        bool reached, claimed;
        std::vector<data::DropTriple> rewards;
    };
    LoginItemView(const Rung& rung, std::function<void(LoginItemView&)> claim);
    void markClaimed();
};

// A list of rewards to look at; a tap beside it closes it.
class AwardList : public BaseLayer {
public:
    explicit AwardList(std::span<const data::DropTriple> dropGroups);
};
