#pragma once
#include "game/arena/replies.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"

// Lists the best duellists of each big rank, and opens at the player's own rank.
class FightRankList : public BaseLayer {
public:
    FightRankList();

private:
    void openOwnPage();
    void changePage(int tab);

    Tabs tabs_;
    std::vector<int> ranks_;  // rank of each tab, highest first
    std::map<int, std::vector<arena::PkRanked>> lists_;
};
