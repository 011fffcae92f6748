#pragma once
#include "state/model.h"

// The growth fund, "PlayerGrowth".
struct PlayerGrowth {
    int buy{};                                  // 1: bought
    long long total_num{};                      // number of buyers on the whole server
    std::vector<int> num_reward, level_reward;  // claimed rewards
};

class PlayerGrownFundData : public Model<PlayerGrowth> {
public:
    PlayerGrownFundData() : Model("PlayerGrowth") {}

    bool checkIsBuy();
    bool checkIsGetedLvAward(int id);
    bool checkIsGetedNumAward(int id);
    bool checkIsHaveAward();  // whether a reward can be claimed
    bool isFinished();        // whether all rewards are claimed
};

inline PlayerGrownFundData* g_playerGrownFundData = nullptr;
