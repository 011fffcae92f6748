#pragma once
#include <optional>
#include <string>
#include <vector>

// What is found out about a tile of a battle map.
struct SpyReport {
    struct Unit {
        int general_id{};  // 0: nobody stands in that place
        int general_star{}, soldier_id{};
        long long soldier_num{};
    };
    struct Reserve {
        int soldier_id{};
        long long num{};
    };
    std::string nick;
    long long durability{};
    std::vector<std::vector<Unit>> battle_army;
    std::optional<std::vector<Reserve>> reserve_army;  // of a home
};
