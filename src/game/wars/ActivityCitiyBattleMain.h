#pragma once
#include "game/activity/ActivityPage.h"

// The activity page of the city battle: what it is, when it first begins, and the way to the camp map.
class ActivityCitiyBattleMain : public ActivityPage {
public:
    explicit ActivityCitiyBattleMain(const PageContext& context);

private:
    void _UpdateTime();
};
