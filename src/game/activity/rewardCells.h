#pragma once
#include <span>

#include "data/values.h"
#include "kit/BaseLayer.h"

// A rung of any ladder of rewards.
class LoginItemView : public BaseWidget {
public:
    enum Kind { login, charge, consume, newbieLogin, newbieCharge };
    struct Rung {
        Kind kind;
        int threshold;
        long long count;  // the player's progress
        bool reached, claimed;
        std::vector<data::DropTriple> rewards;
    };
    LoginItemView(const Rung& rung, std::function<void(LoginItemView&)> claim);
    void markClaimed();
};

// A window that only lists rewards. A tap beside it closes it.
class AwardList : public BaseLayer {
public:
    explicit AwardList(std::span<const data::DropTriple> dropGroups);
};
