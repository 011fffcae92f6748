#pragma once
#include <optional>
#include <string>
#include <vector>

// The server's report on a tile of a battle map.
struct SpyReport {
    struct Unit {
        int general_id{};  // 0 for an empty place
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
    std::optional<std::vector<Reserve>> reserve_army;  // only for a home
};
