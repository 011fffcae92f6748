#pragma once
#include "game/activity/ActivityPage.h"

// Shows the chest that monsters of the world drop while the activity runs, and its contents.
class ActDropView : public ActivityPage {
public:
    ActDropView();

private:
    void show(const Value& activity);
};

// Shows offers of a region's operator outside the game.
class ActivityAreaLimitView : public ActivityPage {
public:
    ActivityAreaLimitView();
};

// The reward for telling others of the game.
class ShareLayer : public ActivityPage {
public:
    ShareLayer();
};
