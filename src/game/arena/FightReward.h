#pragma once
#include "data/duel.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"

struct PkPlayerInfo;

// The arena's rewards: for the day's matches, for the rank of the day, and a look at the season's.
class FightReward : public BaseLayer {
public:
    FightReward();
    void start();  // once it is open

private:
    void fill();
    void showTab(int tab);
    void showMatchRewards(const PkPlayerInfo& record);
    void showDailyReward(const PkPlayerInfo& record);
    void claim(const char* method, const std::string& place, const char* button, const data::Ints& drops);

    Tabs tabs_;
};
