#pragma once
#include "core/Retry.h"
#include "game/activity/ActivityPage.h"
#include "game/activity/replies.h"

// The flash sale. It shows the goods of the current or next round, and the times of the two rounds after it.
class PanicView : public ActivityPage {
public:
    PanicView();

    static void tellOfPurchase(const activity::Drops& bought);

private:
    void refresh();
    void take(const Value& record);
    void show();
    void tick();
    void end();

    activity::SaleDay day_;
    std::size_t round_ = 0;  // index of the round within the day
    bool onSale_ = false;    // whether the shown goods are on sale
    Retry renewal_{{1, 30, 0}};
    int timer_ = 0;
};
