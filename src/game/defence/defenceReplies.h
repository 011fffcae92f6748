#pragma once
#include <string>
#include <vector>

// The server's answers to the watchtower and the reinforcement station.

struct SeenUnit {
    int general_id{}, soldier_id{};
    long long soldier_num{};
};

// A march on the player's castle. The server fills more of it for a higher watchtower.
struct IncomingMarch {
    std::string player_nick, level, x, y;
    int avatar_id{};
    long long end_time{}, total_soldier_num{};
    std::vector<std::vector<SeenUnit>> army;  // only the first list is used
    struct Bonus {
        int id{};
        double value{};
    };
    std::vector<Bonus> buff;
};

// An ally's army that stands in the player's city.
struct HelpArmy {
    long long ppq_id{}, total_power{}, total_soldier_num{};
    int player_avatar_id{};
    std::string player_nick;
    std::vector<SeenUnit> army;
};
