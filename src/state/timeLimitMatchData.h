#pragma once
#include "state/model.h"

// The contest of single players, which has several stages.
struct LimitMatch {
    struct Period {
        long long id{};
    };
    struct Stage {
        int time_limit_match_id{}, match_type{};  // id of Time_Limit_Match, and the kind of action that gives points
        long long match_date_start{}, match_date_end{};
    };
    struct Score {
        long long score{};
    };
    std::optional<Period> config_match;  // the running contest
    Stage today_match;
    Score player_today_match, player_total_match;
    int rank{}, rankall{};  // rank in today's stage, and in the whole contest
    long long next_match_time{};
};

namespace timeLimitMatchData {

Model<LimitMatch>& model();

// Today's stage. All values are 0 while no contest is running.
struct CustomMatchInfo {
    int match_id{}, match_type{}, status{};
    long long open_time{}, close_time{};
};
CustomMatchInfo GetCustomMatchInfo();

}  // namespace timeLimitMatchData
