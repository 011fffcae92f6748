#pragma once
#include "state/model.h"

// Flags and counters of the account, "PlayerInfo".
struct PlayerInfo {
    int sub_day{};  // of the seven-day targets, from 1
    long long target_end_time{};
    std::string skill_wash_date;             // "2027-1-31": the day of the last free one
    int first_nick{}, first_create_guild{};  // 0: still free
    int skip_newbie{};                       // above 0: no tutorial
    std::vector<long long> newbie_login;     // as many entries as days were reached
    std::vector<int> general_star_reward;    // claimed rows of general_total_stars
    int secretary_status{3};                 // 0 not chosen, 1 military, 2 internal affairs, 3 off
    int facebook_share_count{};
    long long bowl_type1_last_time{}, bowl_type2_last_time{};
    int bowl_type1_cnt_cur_day{}, bowl_counter_drop_group_12{};
    int sacrifice_flag{};       // 1: a draw costs half
    int sacrifice_free_flag{};  // 1: the next one is free
};

class PlayerInfoData : public Model<PlayerInfo> {
public:
    PlayerInfoData() : Model("PlayerInfo") {}

    bool IsOpen();  // the seven-day targets run
};

inline PlayerInfoData* g_playerInfoData = nullptr;
