#pragma once
#include "data/values.h"
#include "state/model.h"

// A gift for staying online, an entry of "PlayerOnlineAward".
struct OnlineAward {
    int status{};  // 0: running, or ready to be taken
    long long time_start{};
    int online_award_duration{};
    std::vector<data::DropTriple> award_item;
};

class LimitRewardData : public Model<std::vector<OnlineAward>> {
public:
    LimitRewardData() : Model("PlayerOnlineAward") {}
    std::shared_ptr<const OnlineAward> current() const;  // first gift that wasn't taken; never fetches
};

inline LimitRewardData* g_limitRewardData = nullptr;
