#pragma once
#include <optional>

#include "state/AllianceTech.h"

// The server's answers that the alliance's windows read.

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
    int status{};  // any value except 0 locks donations until the cool-down is cleared
    long long finish_time{};
    std::vector<int> donate_reward;  // the chests that the player has taken today
};

// currency and amount for each button; an amount of 0 is no offer
struct DonateOffers {
    int btn1_unit{}, btn2_unit{}, btn3_unit{};
    std::optional<long long> btn1_num, btn2_num, btn3_num;
};

struct DonateState {
    ::GuildScience GuildScience;
    ::PlayerGuildDonate PlayerGuildDonate;
    DonateOffers PlayerGuildDonateButton;
};
