#pragma once
#include <map>

#include "kit/ui.h"
#include "state/MailMode.h"

// A scout report. A missing block is not shown.

struct SpiedLord {
    std::string nick;
    int avatar_id{};
    std::string guild_short_name;
};
struct SpiedArmy {
    int general_id{}, general_star{}, soldier_id{}, soldier_num{};
};
struct SpiedArmies {
    std::vector<SpiedArmy> player_army;
};
struct SpiedCount {
    int soldier_id{}, trap_id{}, num{};
};
struct SpiedTroop {
    int total_num{};
    double multi_number = 1;  // factor for the displayed counts of this block
    int wall_general_id{}, general_star{};
    Value remain_army;  // a list of SpiedCount; any other value means no reserve
    int army_num{}, army_num_fuzzy{};
    SpiedArmies army;
    std::vector<SpiedCount> soldier;
};
struct SpiedResources {
    std::map<std::string, long long> owned, no_collection;
};
struct SpiedWall {
    long long current{}, max{};
};
struct SpiedTraps {
    int total_num{};
    std::vector<SpiedCount> detail;
};
struct SpiedHelper {
    std::string nick;
    int level{}, avatar_id{};
    std::vector<SpiedArmy> army;
};
struct SpiedHelp {
    int total_num{};
    std::optional<std::vector<SpiedHelper>> detail;
};
struct SpiedSkill {
    int talent_id{}, enable{};
    double next_time{};
};

struct SpyReportData {
    int type{};  // SpyType
    std::optional<int> build_level, x, y;
    SpiedLord target_player;  // in the report to the scouted player: the player who sent the scouts
    int map_element_id{};
    std::string guild_short_name;
    std::optional<SpiedResources> resource;
    SpiedWall wall;
    long long durability{};
    std::optional<SpiedTroop> troop;
    std::optional<SpiedTraps> trap;
    std::optional<SpiedHelp> help_army;
    Value buff;
    std::vector<SpiedSkill> master_skill;
};

namespace spyReport {

// The level of the watchtower that decides how much the report tells.
int revealLevel(const SpyReportData& report);

// Heading and sentence that tell a player about foreign scouts. Both are empty for a fortress and for the throne.
std::pair<std::string, std::string> detectedWords(const SpyReportData& report);

// Appends the sections of a scout report.
void show(ListView& list, const Mail& mail);

}  // namespace spyReport
