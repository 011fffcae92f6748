/*
 * Compares the times in the held record with the server's wall clock to tell how the war for the
 * throne stands. Each method takes a new snapshot through `warOf`, which is empty without a record
 * or with an unreadable time.
 */
#include "state/kingInfoData.h"

#include <cmath>

#include "core/clock.h"
#include "data/settings.h"

namespace {

struct KingWarState {
    std::int64_t start{}, end{}, now{};  // on the server's wall clock
    bool runs() const { return start < now && now < end; }
};

std::optional<KingWarState> warOf(const std::shared_ptr<const King>& king) {
    if (!king) return {};
    const auto start = Clock::readTime(king->start_time), end = Clock::readTime(king->end_time);
    if (!start || !end) return {};
    return KingWarState{*start, *end, g_clock->getCurServerTimeWithTimezone(g_clock->getCurServerTime())};
}

}  // namespace

bool KingInfoData::isKingBattleStarted() const {
    const auto war = warOf(held());
    return war && war->runs();
}

bool KingInfoData::isKingBtnShow() const {
    const auto war = warOf(held());
    constexpr int day = 86400;
    // Whole days on the wall clock change at its midnight.
    return war && war->end / day == war->now / day;
}

long long KingInfoData::kingBattleSoonTime() const {
    const auto war = warOf(held());
    if (!war || war->runs()) return 0;
    // After a war the record still has the old start, so the setting is added: start 1000, now
    // 2500 and a setting of 10000 give 8500.
    return war->start + (war->end < war->now ? std::llround(data::setting(data::Setting::Kingdom_open_time)) : 0) -
           war->now;
}

long long KingInfoData::secondsLeft() const {
    const auto war = warOf(held());
    return war ? war->end - war->now : 0;
}
