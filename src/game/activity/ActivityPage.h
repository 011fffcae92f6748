#pragma once
#include "kit/BaseLayer.h"

// What the window tells a page when it makes it.
struct PageContext {
    int para{};                         // of ActivityMainLayer::show; 0 for none
    std::function<void()> closeWindow;  // for a page that leads elsewhere
};

// A page of the activity window, 890 x 490 points. It asks for what it shows when it is made and ends when another tab
// is chosen. Its layout may include "activity_head": banner, name, the line "Text_info" and the countdown.
class ActivityPage : public BaseWidget {
protected:
    ActivityPage(std::string_view layout, int activityId);

    // Counts down in "Text_time", in place of the countdown that ran. At the end it shows `over`, where there is one,
    // and calls `ended`.
    void countDownTo(std::int64_t end, std::string over = {}, std::function<void()> ended = {});

    void leave();  // there is nothing to show; the constructor may say so

private:
    int countdown_ = 0;
};
