#pragma once
#include "game/activity/ActivityPage.h"

struct PlayerGrowth;
namespace data {
struct Growth_Number_reward;
}

// The growth fund. The player buys it once. It pays when the main building reaches certain levels, and when certain
// numbers of players on the server have bought it.
class ActivityFundLayer : public ActivityPage {
public:
    ActivityFundLayer();

private:
    void showFeature();
    void updateView(const PlayerGrowth& fund);
    void showLevels();
    void showChests(const PlayerGrowth& fund);
    double alongBar(long long buyers) const;

    void offerPurchase();
    void openChest(const data::Growth_Number_reward& row);
    bool claim(int type, int id);
};
