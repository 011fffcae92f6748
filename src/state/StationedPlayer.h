#pragma once
#include <string>
#include <vector>

struct StationedUnit {
    int soldier_id{};
    long long soldier_num{};

    bool operator==(const StationedUnit&) const = default;
};

// A member whose army is stationed at one of the alliance's buildings.
struct StationedPlayer {
    long long player_id{};
    std::string player_nick;
    int avatar_id{}, rank{};
    long long ppq_id{};  // id of the army's march
    long long total_power{}, total_soldier_num{};
    std::vector<StationedUnit> army;
};
