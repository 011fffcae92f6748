#include "state/LuckyDrawData.h"

#include <chrono>
#include <cstdio>

#include "core/clock.h"

void LuckyDrawData::countDraw() {
    if (!held()) return;
    auto draw = std::make_shared<LuckyDraw>(*held());
    ++draw->times;
    store(std::move(draw));
    NotificationUpdateShow();
}

void LuckyDrawData::rebuild(const LuckyDraw& draw) {
    using namespace std::chrono;
    endTime_ = 0;
    int y, m, d, hour, minute, second;
    if (std::sscanf(draw.end_time.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &y, &m, &d, &hour, &minute, &second) != 6) return;
    const year_month_day date{year(y), month(m), day(d)};
    if (!date.ok()) return;
    endTime_ = seconds(sys_days(date).time_since_epoch()).count() + hour * 3600 + minute * 60 + second;
}

long long LuckyDrawData::endTime() {
    if (!GetData() || !endTime_) return 0;
    return endTime_ - g_clock->getCurServerTimeWithTimezone(0);
}

bool LuckyDrawData::IsOpen() { return g_clock->getCurServerTime() < endTime(); }
