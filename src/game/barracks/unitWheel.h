#pragma once
#include <functional>
#include <vector>

#include "kit/ui.h"

// Pages below each other in a scroll view. Wherever a finger leaves them, one comes to rest in the middle: that is the
// chosen one. Belongs to the window that the view is in.
class UnitWheel {
public:
    // `settled` hears when another page has come to rest there.
    void fill(ScrollView& view, const std::vector<NodePtr>& pages, int chosen, std::function<void(int page)> settled);
    void turnTo(int page);  // is chosen at once; `settled` doesn't hear of it

private:
    double placeOf(int page) const { return view_->topPlace().y + page * step_; }
    void scroll(int page);
    void settle();

    ScrollView* view_ = nullptr;
    std::function<void(int)> settled_;
    double step_ = 1, last_ = 0;  // between two pages, and where the content stood a frame ago
    int chosen_ = 0;
};
