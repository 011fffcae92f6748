#pragma once
#include "game/activity/ActivityPage.h"

namespace ActivityLuckyDrawMode {
bool canDrawMoney();                                        // never waits for the server
std::optional<int> getCostByUsedCounts(int costId, int n);  // the gems for the n-th draw
}  // namespace ActivityLuckyDrawMode

// The god of wealth: gems for a chance of more gems, revealed on a counter whose digits roll.
class ActivityLuckyDrawView : public ActivityPage {
public:
    ActivityLuckyDrawView();

private:
    void showDrawsLeft();
    void drawMoney();
    void reveal(int amount);
    void stopDigit(int slot);
    void tellOfWin();
    void onExit() override { tellOfWin(); }  // whoever leaves before the last digit hears of it too

    bool isOpen_ = true;
    std::optional<int> costMoney_;
    int revealing_ = 0;
    int won_ = 0;  // while its digits roll
};
