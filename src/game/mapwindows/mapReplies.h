#pragma once
#include <map>
#include <string>
#include <vector>

// The server's answers to the windows of the world map.

// A monster or a boss that a search has found.
struct FoundNpc {
    int element_id{}, x{}, y{};
    long long durability{};  // of a boss: what is left
};

// One player's army in a march.
struct MarchingArmy {
    struct Unit {
        int general_id{}, soldier_id{};
        long long soldier_num{};
    };
    std::string player_nick;
    std::vector<Unit> army;
};

// A buff that an item has put on the player's castle for a while.
struct ItemBuff {
    long long begin_time{}, expire_time{};
    int num{};  // strength, in the unit of the buff
};
using ItemBuffs = std::map<int, ItemBuff>;  // by id of Buff_temp
