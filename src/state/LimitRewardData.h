#pragma once
#include "data/values.h"
#include "state/model.h"

// A gift for staying online, an entry of "PlayerOnlineAward".
struct OnlineAward {
    long long id{};
    int status{};  // 0: it runs now, or waits to be taken
    long long time_start{};
    int online_award_duration{};
    std::vector<data::DropTriple> award_item;
};

class LimitRewardData : public Model<std::vector<OnlineAward>> {
public:
    LimitRewardData() : Model("PlayerOnlineAward") {}
    std::shared_ptr<const OnlineAward> current() const;  // the first that wasn't taken, by what is held
};

inline LimitRewardData* g_limitRewardData = nullptr;
