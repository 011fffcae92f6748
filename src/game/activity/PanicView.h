#pragma once
#include "core/Retry.h"
#include "game/activity/ActivityPage.h"
#include "game/activity/replies.h"

// The flash sale: the goods of the round that runs or comes next, and when the two after it begin.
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
    std::size_t round_ = 0;  // of that day
    bool onSale_ = false;    // as the goods were built
    Retry renewal_{{1, 30, 0}};
    int timer_ = 0;
};
