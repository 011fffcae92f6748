#pragma once
#include <optional>

#include "state/AllianceTech.h"

// What the windows of the alliance read in the server's answers.

struct FoundPlayer {
    long long id{};
    std::string nick;
    long long power{};
    int avatar_id{}, camp_id{};
};

struct DonorRank {
    std::string nick;
    long long player_id{}, exp{}, coin{};
};

struct PlayerGuildDonate {
    int status{};  // other than 0: no donation before the cool-down is cleared
    long long finish_time{};
    std::vector<int> donate_reward;  // the chests that he has taken today
};

// For each button a currency and how much of it; 0 is no offer.
struct DonateOffers {
    int btn1_unit{}, btn2_unit{}, btn3_unit{};
    std::optional<long long> btn1_num, btn2_num, btn3_num;
};

struct DonateState {
    ::GuildScience GuildScience;
    ::PlayerGuildDonate PlayerGuildDonate;
    DonateOffers PlayerGuildDonateButton;
};
