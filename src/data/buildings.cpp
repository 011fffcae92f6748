/*
 * Looks up buildings, checks building conditions, and computes outputs, bonuses and prices.
 * indexBuildings must run after the tables are loaded, because firstConstruction, costRows,
 * costFor and millTiers read the index that it builds; the other lookups go straight to g_data.
 * Ownership checks get the player's levels through a LevelOfKind callback, so no player state is
 * held here.
 */
#include "data/buildings.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "data/tables.h"

namespace data {
namespace {
constexpr int levelUpButton = 102;

// Holds pointers into the tables, so it is valid only while those rows stay in place.
struct Index {
    std::unordered_map<int, const Build*> first;  // first construction, by kind
    std::unordered_map<int, std::vector<const Cost*>> costs;
    std::vector<MillTier> mill;
};

Index& index() {
    static Index made;
    return made;
}

const Ints& menuOf(const Build& build, int menuStatus) {
    // Static, because the function returns a reference that must outlive the call.
    static const Ints none;
    switch (menuStatus) {
        case 1:
            return build.build_menu_1;
        case 2:
            return build.build_menu_2;
        case 3:
            return build.build_menu_3;
        case 101:
            return build.build_menu_101;
        default:
            return none;
    }
}

std::vector<MillTier> tiersOf(const Table<Mill>& mill) {
    // The map groups products by level_min and also sorts the tiers, since it iterates in
    // ascending key order.
    std::map<int, MillTier> tiers;
    for (const Mill& product : mill) {
        MillTier& tier = tiers[product.level_min];
        tier.level_min = product.level_min;
        tier.products.push_back(&product);
    }
    std::vector<MillTier> sorted;
    for (auto& [level, tier] : tiers) sorted.push_back(std::move(tier));
    return sorted;
}

// The addition of the skills of worn equipment to an output that this buff raises.
double equipmentBonus(const Output_type& type, const Ints& equipSkills) {
    double sum = 0;
    for (int id : equipSkills) {
        const Equip_skill* skill = g_data->equip_skill.find(id);
        if (!skill) continue;
        // A skill that lists the buff twice counts twice. Its num is a plain amount for plus_type
        // 3 and ten thousandths otherwise, so 500 adds 0.05.
        const auto times = std::ranges::count(skill->skill_buff_id, type.buff_id);
        sum += static_cast<double>(times) * (type.plus_type == 3 ? skill->num : skill->num / 10000.0);
    }
    return sum;
}
}  // namespace

// A level of 1000 or more would run into the ids of the next kind: kind 12 with level 1000 would
// give 13000.
const Build* buildAt(int kind, int level) { return level < 1000 ? g_data->build.find(kind * 1000 + level) : nullptr; }

const Build* nextLevel(const Build& build) { return buildAt(build.origin_build_id, build.build_level + 1); }

const Build* firstConstruction(int kind) {
    const auto found = index().first.find(kind);
    return found == index().first.end() ? nullptr : found->second;
}

const Build* constructionRow(const Build& first, int mainCityLevel) {
    // Falls back to `first` when the field has no row for the main building's level.
    const Build* grown = first.build_type == 2 ? buildAt(first.origin_build_id, mainCityLevel) : nullptr;
    return grown ? grown : &first;
}

// Compares levels within the kind, so a higher building also meets a requirement for a lower one.
bool ownsBuild(int configId, const LevelOfKind& levelOf) {
    const Build* wanted = g_data->build.find(configId);
    return wanted && levelOf(wanted->origin_build_id) >= wanted->build_level;
}

bool ownsAllBuilds(const Ints& configIds, const LevelOfKind& levelOf) {
    return std::ranges::all_of(configIds, [&](int id) { return ownsBuild(id, levelOf); });
}

bool canBuildAt(const Build_position& place, const LevelOfKind& levelOf) {
    return std::ranges::all_of(place.build_id, [&](int id) {
        const Build* build = g_data->build.find(id);
        if (!build) return false;
        // Only the first entry of pre_build_id counts; an empty list or a 0 means no condition. A
        // building id without a row makes the whole place unavailable.
        const int first = build->pre_build_id.empty() ? 0 : build->pre_build_id.front();
        return first == 0 || ownsBuild(first, levelOf);
    });
}

Ints ringMenu(const Build& build, int menuStatus) {
    // A copy, so that removing the button leaves the table row unchanged.
    Ints buttons = menuOf(build, menuStatus);
    if (!nextLevel(build)) std::erase(buttons, levelUpButton);
    return buttons;
}

int instantGems(const Build& build) { return build.gem_cost * 10; }

int outputOf(const Build& build, int outputType) {
    const auto found = std::ranges::find(build.output, outputType, &Pair::type);
    return found == build.output.end() ? 0 : found->value;
}

double outputBonus(const Output_type& type, double value, double buff) {
    switch (type.plus_type) {
        case 1:
            return value * buff / 10000;
        case 2:
            return buff / 10000;
        case 3:
            return buff;
        default:
            return 0;
    }
}

double stationedBonus(const Build& build, const Pair& output, double attribute, const Ints& equipSkills) {
    const Output_type* type = g_data->output_type.find(output.type);
    // A general raises only the output whose buff is the building's own output buff; 0 means that
    // the building has none.
    if (!type || type->buff_id != build.output_buff_id || build.output_buff_id == 0) return 0;
    const Buff* buff = g_data->buff.find(build.output_buff_id);
    double raise = attribute * build.ratio;
    if (buff && (buff->buff_type == BuffKind::rate || buff->buff_type == BuffKind::fixed)) raise /= 10000;
    raise += equipmentBonus(*type, equipSkills);
    // For plus_type 1 the raise is a fraction of the output. Attribute 80 with ratio 50 gives
    // 4000, or 0.4 after the division; equipment adding 0.05 makes 0.45, so an output of 200 gains
    // 90.
    return type->plus_type == 1 ? raise * output.value : raise;
}

// The result is the config id of a building row, not a bare level number.
int unlockedBy(const Unlock& unlock) {
    if (unlock.kind == 1) {
        const Soldier* soldier = g_data->soldier.find(unlock.value);
        return soldier ? soldier->need_build_id : 0;
    }
    const Trap* trap = unlock.kind == 2 ? g_data->trap.find(unlock.value) : nullptr;
    return trap ? trap->need_build_id : 0;
}

// The span views a vector in the index and becomes invalid when indexBuildings runs again. Using
// find keeps unknown ids from being added as empty entries.
std::span<const Cost* const> costRows(int costId) {
    const auto found = index().costs.find(costId);
    if (found == index().costs.end()) return {};
    return found->second;
}

const Cost* costFor(int costId, int count) {
    for (const Cost* row : costRows(costId))
        if (row->min_count <= count && count <= row->max_count) return row;
    return nullptr;
}

std::span<const MillTier> millTiers() { return index().mill; }

void indexBuildings(const Tables& tables) {
    // Starts empty, so that a second run leaves no pointers to earlier rows and does not append
    // the costs twice.
    index() = {};
    for (const Build& build : tables.build)
        if (build.build_lv_sign == 1) index().first.emplace(build.origin_build_id, &build);
    for (const Cost& row : tables.cost) index().costs[row.cost_id].push_back(&row);
    // Sorting comes after all rows are collected; rows with equal min_count keep their table
    // order.
    for (auto& [id, rows] : index().costs) std::ranges::stable_sort(rows, {}, &Cost::min_count);
    index().mill = tiersOf(tables.mill);
}

}  // namespace data
