#pragma once
#include "state/model.h"

// Flags and counters of the account, from the block "PlayerInfo".
struct PlayerInfo {
    int sub_day{};  // day of the seven-day targets, from 1
    long long target_end_time{};
    std::string skill_wash_date;             // day of the last free change of skills, as "2027-1-31"
    int first_nick{}, first_create_guild{};  // 0: the first one is still free
    int skip_newbie{};                       // above 0: no tutorial
    std::vector<long long> newbie_login;     // one entry for each day on which the player came
    std::vector<int> general_star_reward;    // ids of claimed rows of general_total_stars
    int secretary_status{3};                 // 0 not chosen, 1 military, 2 internal affairs, 3 off
    int facebook_share_count{};
    long long bowl_type1_last_time{}, bowl_type2_last_time{};
    int bowl_type1_cnt_cur_day{}, bowl_counter_drop_group_12{};
    int sacrifice_flag{};       // 1: a draw costs half the price
    int sacrifice_free_flag{};  // 1: the next draw is free
};

class PlayerInfoData : public Model<PlayerInfo> {
public:
    PlayerInfoData() : Model("PlayerInfo") {}

    bool IsOpen();  // whether the seven-day targets are running
};

inline PlayerInfoData* g_playerInfoData = nullptr;
