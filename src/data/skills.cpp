/*
 * Looks up upgrade prices, aimed targets and re-roll candidates for skills. Most lookups go
 * straight to the tables in g_data, but skillTarget() uses an index that indexSkills() must build
 * first and again after each reload, because it points into the rows.
 */
#include "data/skills.h"

#include <map>

#include "data/tables.h"

namespace data {
namespace {
using Place = std::array<int, 4>;  // scene, skill, side, section
// Empty until indexSkills() has run; skillTarget() then finds nothing.
constinit std::unique_ptr<std::map<Place, const Active_skill_target*>> targets;
}  // namespace

void indexSkills(const Tables& tables) {
    // Starts from a new map, so that no pointer into earlier tables remains. If two rows share all
    // four keys, the one with the higher id wins.
    targets = std::make_unique<std::map<Place, const Active_skill_target*>>();
    for (const Active_skill_target& row : tables.active_skill_target)
        (*targets)[{row.scene_id, row.battle_skill_id, row.side, row.section_id}] = &row;
}

std::optional<int> godSkillPrice(int level) {
    // The price stands in the row of the level to be reached: level 4 reads id 5. The top level
    // has no such row.
    const General_skill_levelup* next = g_data->general_skill_levelup.find(level + 1);
    return next ? std::optional(next->general_skill_exp) : std::nullopt;
}

std::optional<DropTriple> battleSkillPrice(int level) {
    const Battle_skill_levelup* next = g_data->battle_skill_levelup.find(level + 1);
    // Only the first entry of `consume` counts as the price.
    return next && !next->consume.empty() ? std::optional(next->consume.front()) : std::nullopt;
}

const Active_skill_target* skillTarget(int scene, int battleSkill, int side, int section) {
    if (!targets) return nullptr;
    const auto found = targets->find({scene, battleSkill, side, section});
    return found == targets->end() ? nullptr : found->second;
}

std::vector<const Battle_skill*> rerollSkills(int originalId) {
    std::vector<const Battle_skill*> skills;
    for (const Battle_skill& skill : g_data->battle_skill) {
        const Ints& only = skill.general_limit;
        // A weight of 0 keeps a skill out of re-rolls. An empty limit admits any general,
        // otherwise the general's id must be listed.
        if (skill.refresh_weight > 0 && (only.empty() || std::ranges::count(only, originalId) > 0))
            skills.push_back(&skill);
    }
    return skills;
}

}  // namespace data
