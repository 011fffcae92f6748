#pragma once
#include "game/activity/ActivityPage.h"
#include "game/activity/replies.h"

// The sacrifice to heaven as an activity: draws from a pool that the server chooses.
class jiTianMain : public ActivityPage {
public:
    jiTianMain();

private:
    void showPool();
    void showGodGeneral();
    void showPrice();
    long long itemsHeld() const;
    void sacrifice(int times);

    activity::Sacrifice state_;
};
