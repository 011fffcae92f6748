/*
 * Counts used draws and works out when the lucky draw ends. An unknown end counts as 0, so the
 * draw is then closed.
 */
#include "state/LuckyDrawData.h"

#include "core/clock.h"

void LuckyDrawData::countDraw() {
    if (!held()) return;
    // The held record is replaced by a changed copy, not altered in place.
    auto draw = std::make_shared<LuckyDraw>(*held());
    ++draw->times;
    store(std::move(draw));
    NotificationUpdateShow();
}

// Text that isn't a date leaves 0 here, which makes endTime read it as seconds.
void LuckyDrawData::rebuild(const LuckyDraw& draw) {
    endTime_ = Clock::readTime(draw.end_time).value_or(0);
}

long long LuckyDrawData::endTime() {
    const Ptr draw = GetData();
    if (!draw) return 0;
    if (!endTime_) return data::toInteger(draw->end_time).value_or(0);
    // The stored time is on the server's wall clock; subtracting its offset makes it comparable
    // with getCurServerTime.
    return endTime_ - g_clock->getCurServerTimeWithTimezone(0);
}

bool LuckyDrawData::IsOpen() { return g_clock->getCurServerTime() < endTime(); }
