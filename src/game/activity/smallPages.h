#pragma once
#include "game/activity/ActivityPage.h"

// What the monsters of the world drop while the activity runs, and what is in it.
class ActDropView : public ActivityPage {
public:
    ActDropView();

private:
    void show(const Value& activity);
};

// What a region's operator offers outside the game.
class ActivityAreaLimitView : public ActivityPage {
public:
    ActivityAreaLimitView();
};

// The reward for telling others of the game.
class ShareLayer : public ActivityPage {
public:
    ShareLayer();
};
