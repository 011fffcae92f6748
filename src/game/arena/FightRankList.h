#pragma once
#include "game/arena/replies.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"

// The best duellists of each big rank, opened at the player's own.
class FightRankList : public BaseLayer {
public:
    FightRankList();

private:
    void openOwnPage();
    void changePage(int tab);

    Tabs tabs_;
    std::vector<int> ranks_;  // by tab, the highest first
    std::map<int, std::vector<arena::PkRanked>> lists_;
};
