#pragma once
#include "kit/BaseLayer.h"

// The tab of an activity, in the list at the side of the window.
class ActivityTab : public BaseWidget {
public:
    ActivityTab(int activityId, std::function<void()> tapped);

    int activityId() const { return activityId_; }
    void setChosen(bool chosen);
    void setMarks(bool redDot, bool isNew = false);

private:
    int activityId_;
};
