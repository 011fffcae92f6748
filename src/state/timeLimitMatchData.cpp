/*
 * Keeps the one shared model of the contest and reduces its data to today's stage.
 */
#include "state/timeLimitMatchData.h"

#include "host/fresh.h"

namespace {
struct Match : Model<LimitMatch> {
    Match() : Model("", "limit_match/showLimitMatch") {}
};
constinit host::Fresh<Match> running;
}  // namespace

Model<LimitMatch>& timeLimitMatchData::model() { return *running; }

timeLimitMatchData::CustomMatchInfo timeLimitMatchData::GetCustomMatchInfo() {
    const auto match = running->GetData();
    if (!match || !match->config_match || match->config_match->id == 0) return {};
    const LimitMatch::Stage& stage = match->today_match;
    // The third value, the status, is 1 whenever a contest is held, whatever the dates of the
    // stage say.
    return {stage.time_limit_match_id, stage.match_type, 1, stage.match_date_start, stage.match_date_end};
}
