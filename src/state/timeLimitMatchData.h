#pragma once
#include "state/model.h"

// The time-limited match, a contest of single players in stages.
struct LimitMatch {
    struct Period {
        long long id{};
    };
    struct Stage {
        int time_limit_match_id{}, match_type{};  // row of the contest, and the kind of deeds that score
        long long match_date_start{}, match_date_end{};
    };
    struct Score {
        long long score{};
    };
    std::optional<Period> config_match;  // the running contest
    Stage today_match;
    Score player_today_match, player_total_match;
    int rank{}, rankall{};  // place in today's stage, place in the whole contest
    long long next_match_time{};
};

namespace timeLimitMatchData {

Model<LimitMatch>& model();

// Today's stage. All fields are 0 while no contest runs.
struct CustomMatchInfo {
    int match_id{}, match_type{}, status{};
    long long open_time{}, close_time{};
};
CustomMatchInfo GetCustomMatchInfo();

}  // namespace timeLimitMatchData
