#pragma once
#include <functional>
#include <vector>

#include "kit/ui.h"

// Turns a scroll view into a wheel of pages, one below the other. When a finger lets go, the nearest page moves to the
// middle and is chosen. Make it a member of the window that holds the view.
class UnitWheel {
public:
    // `settled` runs when another page has come to rest in the middle.
    void fill(ScrollView& view, const std::vector<NodePtr>& pages, int chosen, std::function<void(int page)> settled);
    void turnTo(int page);  // chooses that page at once, without calling `settled`

private:
    double placeOf(int page) const { return view_->topPlace().y + page * step_; }
    void scroll(int page);
    void settle();

    ScrollView* view_ = nullptr;
    std::function<void(int)> settled_;
    double step_ = 1, last_ = 0;  // step_: from page to page; last_: the content's place a frame ago
    int chosen_ = 0;
};
