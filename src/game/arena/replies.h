#pragma once
#include <vector>

#include "duel/lineup.h"

// The arena's lists as the server sends them.
namespace arena {

struct PkReportGenerals {
    duel::PkGeneral general_1, general_2, general_3;
};

struct PkReportSide {
    long long player_id{};
    std::string nick;
    int server_id{}, level{}, avatar_id{};
    int score{};  // change by this duel
    int total_score{}, duel_rank_id{};
    PkReportGenerals general_info;
};

struct PkReport {
    long long id{};
    int type{};                 // 0: the target is a robot, whose nick is a text key
    long long win_player_id{};  // 0 for a draw
    long long end_time{};
    PkReportSide me, target;  // `me` is the player who began the match
};

struct PkRanked {
    long long player_id{};
    int server_id{}, level{}, avatar_id{}, score{};
    std::string nick, guild_short_name;
    std::vector<duel::PkGeneral> general_data;
};

}  // namespace arena
