#pragma once
#include "kit/BaseLayer.h"

// Data for a new page.
struct PageContext {
    int para{};                         // `para` of ActivityMainLayer::show, 0 for none
    std::function<void()> closeWindow;  // used by pages that lead elsewhere
};

// A page of the activity window, 890 x 490 points. The page fetches its data in the constructor. It ends when another
// tab is chosen. Its layout may include "activity_head": banner, name, the line "Text_info" and the countdown.
class ActivityPage : public BaseWidget {
protected:
    ActivityPage(std::string_view layout, int activityId);

    // Starts a countdown in "Text_time", which replaces the last one. At the end it shows `over`, if that isn't empty,
    // and calls `ended`.
    void countDownTo(std::int64_t end, std::string over = {}, std::function<void()> ended = {});

    void leave();  // removes a page that has nothing to show; may be called in the constructor

private:
    int countdown_ = 0;
};
