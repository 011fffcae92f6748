#pragma once
#include "state/model.h"

// The growth fund, "PlayerGrowth".
struct PlayerGrowth {
    int buy{};                                  // 1: bought
    long long total_num{};                      // buyers on the whole server
    std::vector<int> num_reward, level_reward;  // claimed
};

class PlayerGrownFundData : public Model<PlayerGrowth> {
public:
    PlayerGrownFundData() : Model("PlayerGrowth") {}

    bool checkIsBuy();
    bool checkIsGetedLvAward(int id);
    bool checkIsGetedNumAward(int id);
    bool checkIsHaveAward();  // a reward waits
    bool isFinished();        // nothing is left to claim
};

inline PlayerGrownFundData* g_playerGrownFundData = nullptr;
