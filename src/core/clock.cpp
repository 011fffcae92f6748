/*
 * Derives the server's time from the device's clock plus an offset, which each successful answer
 * of the server sets anew. The main loop repeats the request during the game. Calendar fields and
 * day comparisons use the zone from the same answer.
 */
#include "core/clock.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "host/clock.h"

namespace {
constexpr std::int64_t syncInterval = 600;
}

std::int64_t Clock::getCurServerTime() const { return host::clock::seconds() + offset_; }

double Clock::getCurServerTimeMsecs() const { return host::clock::wall() + static_cast<double>(offset_); }

Clock::Fields Clock::utcFields(std::int64_t time) const {
    const std::time_t seconds = time;
    std::tm t{};
    gmtime_r(&seconds, &t);
    // std::tm counts years from 1900, and months, weekdays and days of the year from 0. So Sunday,
    // 0 there, becomes 1.
    return {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec, t.tm_wday + 1, t.tm_yday + 1};
}

std::optional<std::int64_t> Clock::readTime(const std::string& text) {
    using namespace std::chrono;
    int y, m, d, hour, minute, second;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &y, &m, &d, &hour, &minute, &second) != 6) return {};
    const year_month_day date{year(y), month(m), day(d)};
    if (!date.ok()) return {};
    // No zone is applied: "1970-01-02 01:00:30" gives 86400 + 3600 + 30 = 90030.
    return seconds(sys_days(date).time_since_epoch()).count() + hour * 3600 + minute * 60 + second;
}

bool Clock::ntpServerTime() {
    if (asking_) return false;  // called again while its own answer is being handled
    asking_ = true;
    const Reply reply = g_vhHttp->ask("common/ntpdate");
    asking_ = false;
    lastSync_ = host::clock::seconds();
    return take(reply);
}

void Clock::ntpServerTime_Async() {
    // Set before the answer comes, or updateForMainLoop() would send another request in each frame
    // until then.
    lastSync_ = host::clock::seconds();
    g_vhHttp->post("common/ntpdate", {}, [this](const Reply& reply) { take(reply); });
}

bool Clock::take(const Reply& reply) {
    const std::int64_t time = reply.data["Time"].integer();
    // A failed answer leaves the earlier offset and zone in force.
    if (!reply || time <= 0) return false;
    // If the server says 1000 while the device says 940, the offset is 60.
    offset_ = time - host::clock::seconds();
    zoneSeconds_ = reply.data["Time_Zone"].integer();
    collated_ = true;
    return true;
}

void Clock::updateForMainLoop() {
    if (!g_sceneManager->inGame()) return;
    // This also notices when the device's clock was set back.
    if (std::abs(host::clock::seconds() - lastSync_) > syncInterval) ntpServerTime_Async();
}

bool Clock::isSameDay(std::int64_t t1, std::int64_t t2) const {
    const Fields a = localFields(t1), b = localFields(t2);
    // The day of the year alone would make the same date in two years equal.
    return a.year == b.year && a.yearDay == b.yearDay;
}

Clock::Hms Clock::formatTimeHMS(std::int64_t seconds) {
    if (seconds < 0) seconds = 0;
    return {static_cast<int>(seconds / 3600), static_cast<int>(seconds / 60 % 60), static_cast<int>(seconds % 60)};
}
