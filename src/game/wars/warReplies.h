#pragma once
#include <string>
#include <vector>

// An earlier round of the player's alliance.
struct CrossMatchRecord {
    int joined_round_id{};
    long long target_guild_id{};  // 0 for a round without an opponent
    int target_guild_icon_id{};
    std::string target_guild_name;
    int is_win{};
};

struct FormationSkillEntry {
    int generalId{}, skillId{};
    bool operator==(const FormationSkillEntry&) const = default;
};

// The armies and skills that the player takes into a battle of either war.
struct FormationRecord {
    std::vector<std::vector<int>> army;                   // two lists of general ids
    std::vector<FormationSkillEntry> skill, total_skill;  // the chosen skills, and all that can be chosen
};

// The state of one of the rewards for the player's score in the city battle.
struct CampScoreAward {
    enum GetStatus { NoCanGet, CanGet, AlreadGet };
    int award_id{}, award_flag{};
};
