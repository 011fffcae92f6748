#pragma once
#include <string>
#include <vector>

// A past round of the player's alliance.
struct CrossMatchRecord {
    int joined_round_id{};
    long long target_guild_id{};  // 0: it had no opponent
    int target_guild_icon_id{};
    std::string target_guild_name;
    int is_win{};
};

struct FormationSkillEntry {
    int generalId{}, skillId{};
    bool operator==(const FormationSkillEntry&) const = default;
};

// What the player takes into a battle of either war.
struct FormationRecord {
    std::vector<std::vector<int>> army;                   // two, each of general ids
    std::vector<FormationSkillEntry> skill, total_skill;  // chosen, and to choose from
};

// How a step of the city battle's score ladder stands.
struct CampScoreAward {
    enum GetStatus { NoCanGet, CanGet, AlreadGet };
    int award_id{}, award_flag{};
};
