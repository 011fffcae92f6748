/*
 * Follows the list's scroll events: drags measure the pull and place the hint, and a bounce at an
 * end runs that end's callback. The two share ready_, which says whether the next bounce counts.
 */
#include "kit/PullToRefreshControl.h"

#include "core/localization.h"

namespace {
constexpr double barHeight = 44, releaseFrom = 3;  // of these heights
}

void PullToRefreshControl::addListner(ListView* target, Refresh upRefreshCb, Refresh downRefreshCb) {
    if (!target) return;
    list_ = target;
    top_ = {std::move(upRefreshCb), 0.5, "pullToRefresh"};
    bottom_ = {std::move(downRefreshCb), 1, "pullToGetMore"};

    setSize({target->width(), barHeight});
    auto* bar = make<Panel>(size());
    bar->setBox("tip");
    hint_ = bar->make<Label>("", "light");
    hint_->setAnchor(0.5, 0.5);
    hint_->setPosition(width() / 2, height() / 2);
    setAnchor(0.5, 0);
    setVisible(false);

    target->scrolled.on(life(), [this](stage::ScrollEvent event) {
        if (event == stage::ScrollEvent::drag) dragged(list_->place().y);
        if (event == stage::ScrollEvent::bounceTop) bounced(top_);
        if (event == stage::ScrollEvent::bounceBottom) bounced(bottom_);
    });
}

void PullToRefreshControl::dragged(double y) {
    const double content = list_->content().height();
    const bool pulledDown = y < 0;
    const End& end = pulledDown ? top_ : bottom_;
    const double pull = (pulledDown ? list_->topPlace().y - y : y) / height();
    ready_ = end.refresh && pull > releaseFrom;
    setPosition(list_->width() / 2, pulledDown ? content : -height());
    if (!end.refresh)
        setVisible(false);
    else if (pull > end.hintFrom) {
        setVisible(true);
        hint_->setText(g_tr(ready_ ? "releaseToRefresh" : end.pull));
    }
}

void PullToRefreshControl::bounced(const End& end) {
    // A drag that was too short swallows this one bounce. Setting ready_ back to true lets the
    // wheel, which sends no drag, refresh next time.
    if (!std::exchange(ready_, true)) return;
    setVisible(false);
    // The callback may clear the list and with it this control, so a copy is called and no member
    // is touched afterwards.
    if (const Refresh refresh = end.refresh) refresh();
}
