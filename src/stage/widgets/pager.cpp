/*
 * Turns a sideways list into pages: a drag starts a check in each frame, and once the finger is
 * gone, settle() slides to a page.
 */
#include "stage/widgets/pager.h"

namespace stage {

Pager::Pager() {
    setSideways(true);
    scrolled.on([this](ScrollEvent event) {
        if (event != ScrollEvent::drag || isRunning(watch_)) return;
        watch_ = every(0, [this] {
            if (!dragging()) settle();
        });
    });
}

void Pager::settle() {
    constexpr double enough = 0.15;  // fraction of a page
    stop(watch_);
    const double moved = -place().x / width() - page_;
    // With pages 400 wide, place -870 on page 2 is 0.175 of a page further and leads to page 3.
    // Even a long drag turns only one page.
    showPage(page_ + (moved > enough) - (moved < -enough));
}

void Pager::showPage(int page, double seconds) {
    page = std::clamp(page, 0, std::max(count() - 1, 0));
    showRow(page, seconds);
    if (std::exchange(page_, page) != page) turned(page);
}

}  // namespace stage
