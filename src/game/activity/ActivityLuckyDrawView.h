#pragma once
#include "game/activity/ActivityPage.h"

namespace ActivityLuckyDrawMode {
bool canDrawMoney();                                        // for the tab's red dot; never waits for the server
std::optional<int> getCostByUsedCounts(int costId, int n);  // price of the n-th draw in gems
}  // namespace ActivityLuckyDrawMode

// The god of wealth: the player pays gems for a random number of gems, which a counter with rolling digits reveals.
class ActivityLuckyDrawView : public ActivityPage {
public:
    ActivityLuckyDrawView();

private:
    void showDrawsLeft();
    void drawMoney();
    void reveal(int amount);
    void stopDigit(int slot);
    void tellOfWin();
    void onExit() override { tellOfWin(); }  // also when the player leaves before the last digit

    bool isOpen_ = true;
    std::optional<int> costMoney_;
    int revealing_ = 0;
    int won_ = 0;  // gems won by the draw that is being revealed, else 0
};
