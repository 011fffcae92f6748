#pragma once
#include "kit/BaseLayer.h"

// An activity in the list at the side of its window.
class ActivityTab : public BaseWidget {
public:
    ActivityTab(int activityId, std::function<void()> tapped);

    int activityId() const { return activityId_; }
    void setChosen(bool chosen);
    void setMarks(bool redDot, bool isNew = false);

private:
    int activityId_;
};
