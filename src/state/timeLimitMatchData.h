#pragma once
#include "state/model.h"

// The contest of single players that runs in stages, as the server tells it.
struct LimitMatch {
    struct Period {
        long long id{};
    };
    struct Stage {
        int time_limit_match_id{}, match_type{};  // its row, and what scores in it
        long long match_date_start{}, match_date_end{};
    };
    struct Score {
        long long score{};
    };
    std::optional<Period> config_match;  // the contest that runs
    Stage today_match;
    Score player_today_match, player_total_match;
    int rank{}, rankall{};  // in today's stage, in the whole contest
    long long next_match_time{};
};

namespace timeLimitMatchData {

Model<LimitMatch>& model();

// Today's stage; all 0 while no contest runs.
struct CustomMatchInfo {
    int match_id{}, match_type{}, status{};
    long long open_time{}, close_time{};
};
CustomMatchInfo GetCustomMatchInfo();

}  // namespace timeLimitMatchData
