#pragma once
#include <map>
#include <string>
#include <vector>

// What the server answers the map's windows.

// A monster or a boss that a search has found.
struct FoundNpc {
    int element_id{}, x{}, y{};
    long long durability{};  // what is left of a boss
};

// One lord's share of a march.
struct MarchingArmy {
    struct Unit {
        int general_id{}, soldier_id{};
        long long soldier_num{};
    };
    std::string player_nick;
    std::vector<Unit> army;
};

// What an item has put on the castle for a while.
struct ItemBuff {
    long long begin_time{}, expire_time{};
    int num{};  // in the unit of its buff
};
using ItemBuffs = std::map<int, ItemBuff>;  // by row of Buff_temp
