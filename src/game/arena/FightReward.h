#pragma once
#include "data/duel.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"

struct PkPlayerInfo;

// The arena's rewards: for the day's matches, for the day's rank, and a preview of those for the season.
class FightReward : public BaseLayer {
public:
    FightReward();
    void start();  // call it once the window is open

private:
    void fill();
    void showTab(int tab);
    void showMatchRewards(const PkPlayerInfo& record);
    void showDailyReward(const PkPlayerInfo& record);
    void claim(const char* method, const std::string& place, const char* button, const data::Ints& drops);

    Tabs tabs_;
};
