/*
 * Sorts touches into hits and misses for the tutorial, following one finger at a time. Without a
 * clickCallback a hit counts at once and is refused, so that it can go on to the node below; with
 * one, the touch is claimed and judged when it ends.
 */
#include "game/guide/guideEventMask.h"

#include "core/display.h"

namespace {

constexpr double inch = 160;  // points; a touch that moves further is a swipe and not a wrong tap
constexpr int patience = 7;

}  // namespace

GuideEventMask::GuideEventMask() {
    setSize(g_display->size);
    onTouch({.begin = [this](const stage::Touch& touch) { return begin(touch); },
             .end = [this](const stage::Touch& touch) { end(touch); },
             .cancel = [this](const stage::Touch&) { finger_.reset(); }});
}

stage::Answer GuideEventMask::begin(const stage::Touch& touch) {
    if (finger_) return stage::Answer::swallow;
    if (!clickCallback && passes(touch.place)) {
        hit();
        return stage::Answer::refuse;
    }
    finger_ = touch.finger;
    return stage::Answer::claim;
}

void GuideEventMask::end(const stage::Touch& touch) {
    finger_.reset();
    // A swipe is neither hit nor miss and leaves the count as it is.
    if ((touch.place - touch.start).length() >= inch) return;
    if (clickCallback && passes(touch.place)) {
        hit();
        return clickCallback();
    }
    if (failedCallback) failedCallback();
    // The seventh miss without a hit between calls madCallback after the usual failedCallback, and
    // the count starts again.
    if (++wrong_ < patience) return;
    wrong_ = 0;
    if (madCallback) madCallback();
}

void GuideEventMask::hit() {
    wrong_ = 0;
    if (hitCallback) hitCallback();
}
