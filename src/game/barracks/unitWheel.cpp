/*
 * Lays pages out in a scroll view and watches it in every frame. Once the content rests, settle
 * either scrolls to the nearest page or, if one is already in the middle, reports a change. turnTo
 * needs an earlier fill with at least one page.
 */
#include "game/barracks/unitWheel.h"

#include <cmath>

void UnitWheel::fill(ScrollView& view, const std::vector<NodePtr>& pages, int chosen,
                     std::function<void(int page)> settled) {
    if (pages.empty()) return;
    view_ = &view;
    settled_ = std::move(settled);
    chosen_ = chosen;
    step_ = pages.front()->height();
    const double above = (view.height() - step_) / 2;  // room for the first and the last page to reach the middle
    // With a view of 500 and three pages of 100, above is 200 and the content 700, which leaves
    // 200 to scroll: two steps.
    view.setContentSize({view.width(), 2 * above + step_ * static_cast<double>(pages.size())});
    double y = view.content().height() - above;
    for (const NodePtr& page : pages) {
        page->setPosition((view.width() - page->width()) / 2, y -= step_);
        view.content().add(page);
    }
    view.setPlace({0, placeOf(chosen)});
    view.eachFrame([this](double) { settle(); });
}

void UnitWheel::turnTo(int page) {
    chosen_ = page;
    scroll(page);
}

void UnitWheel::scroll(int page) {
    view_->scrollTo({0, placeOf(page)});
    last_ = HUGE_VAL;  // unequal to any place: the movement begins in the next frame
}

void UnitWheel::settle() {
    const double now = view_->place().y;
    if (view_->dragging() || std::exchange(last_, now) != now) return;
    const int page = static_cast<int>(std::lround((now - view_->topPlace().y) / step_));
    // The tolerance of half a point keeps rounding from starting the scroll again and again.
    if (std::abs(now - placeOf(page)) > 0.5) return scroll(page);
    if (std::exchange(chosen_, page) != page) settled_(page);
}
