/*
 * Builds a fighter for one bout from the player's entry and the tables, and evaluates the formulas
 * of the tables for fighters. `heroOf` first settles whether the general copies an enemy's skill,
 * then fills in attributes, attack and skill, and computes health last, since that formula reads
 * the attributes. Later formulas go through `valueOf`, and `roundedUp` turns their results into
 * whole numbers.
 */
#include "duel/fighter.h"

#include "core/formula.h"
#include "data/tables.h"

namespace duel {
namespace {

constexpr int skillTaker = 10072;

// These names are all that a formula can read of a fighter. Spirit and ranges are not among them.
formula::Record recordOf(const Hero& hero) {
    return {{"hero_wu", hero.hero_wu},        {"hero_zhi", hero.hero_zhi},
            {"hero_zheng", hero.hero_zheng},  {"hero_tong", hero.hero_tong},
            {"hero_mei", hero.hero_mei},      {"hero_lv", hero.hero_lv},
            {"skill_lv", hero.skill_lv},      {"hero_current_hp", hero.hero_current_hp},
            {"hero_max_hp", hero.hero_max_hp}};
}

// The general `skillTaker` copies the skill of the strongest enemy of the other two bouts. Of equally strong enemies
// the later one counts. Returns that enemy's place.
std::optional<int> takesFrom(const PkInfo& input, Side side, int slot) {
    const auto& own = input.teams[side].generals;
    // Passes only if this slot holds the `skillTaker` and no later slot does. With one in slots 0
    // and 2, only slot 2 copies.
    for (int later = slot; later < bouts; ++later)
        if ((own[later].general_id == skillTaker) != (later == slot)) return {};
    const auto& enemies = input.teams[other(side)].generals;
    std::optional<int> best;
    // For slot 1 against strengths 90, 95 and 90, the 95 is skipped as the direct opponent, and
    // `>=` lets slot 2 replace slot 0.
    for (int i = 0; i < bouts; ++i)
        if (i != slot && enemies[i].hero_wu >= (best ? enemies[*best].hero_wu : 0)) best = i;
    return best;
}

// Returns the enemy whose skill this general copies. Side A copies first, so side B may meet a copied skill.
std::optional<Teacher> teacherOf(const PkInfo& input, Side side, int slot) {
    const std::optional<int> from = takesFrom(input, side, slot);
    if (!from) return {};
    std::optional<Entry> copied;
    // If the general that side B copies is itself a copier, the entry it took from side B is
    // carried along. Side A never gets such an entry.
    if (const auto back = side == B ? takesFrom(input, A, *from) : std::nullopt)
        copied = input.teams[B].generals[*back];
    // The names bind by position, so they must follow the order of the fields in `Entry`, and the
    // list below that of `Teacher`. Swapping two numbers of the same type would still compile.
    const auto& [config, general, wu, zhi, zheng, tong, mei, level, skill] = input.teams[other(side)].generals[*from];
    return Teacher{config, general, wu, zhi, zheng, tong, mei, level, skill, copied};
}

BuffSet setOf(const data::Ints& ids) {
    BuffSet set;
    // Ids without a row in the table are dropped, and repeated ones merge.
    for (const int id : ids)
        if (g_data->duel_buff.find(id)) set[id] = true;
    return set;
}

}  // namespace

Hero heroOf(const PkInfo& input, Side side, int slot) {
    const Entry& entry = input.teams[side].generals.at(slot);
    const data::General* general = g_data->general.find(entry.hero_configId);
    // A missing general is an error, whereas a missing attack or skill row below just leaves the
    // defaults of `Hero`.
    if (!general) throw std::invalid_argument("no general " + std::to_string(entry.hero_configId) + " for a duel");
    Hero hero;
    hero.change_skill_hero = teacherOf(input, side, slot);
    hero.hero_configId = entry.hero_configId;
    hero.hero_wu = entry.hero_wu;
    hero.hero_zhi = entry.hero_zhi;
    hero.hero_zheng = entry.hero_zheng;
    hero.hero_tong = entry.hero_tong;
    hero.hero_mei = entry.hero_mei;
    hero.hero_lv = entry.hero_lv;
    hero.skill_lv = entry.skill_lv;
    hero.model_res_id = general->vela_res;
    hero.weapon_type = general->weapon_type;
    hero.move_range = general->general_duel_move;
    if (const data::Duel_skill* attack = g_data->duel_skill.find(general->general_duel_atk)) {
        hero.attack_configId = attack->id;
        hero.attack_min_range = attack->short_distance;
        hero.attack_max_range = attack->long_distance;
        hero.attack_angle_range = attack->range;
        hero.attack_buffs_before_self = setOf(attack->duel_buff_self_1);
        hero.attack_buffs_before_target = setOf(attack->duel_buff_enemy_1);
        hero.attack_buffs_after_self = setOf(attack->duel_buff_self_2);
        hero.attack_buffs_after_target = setOf(attack->duel_buff_enemy_2);
    }
    // A copier takes range, angle, buffs and spirit cost from the other general's skill, but keeps
    // its own attack, movement and health. If that general has no row, the fighter gets no skill
    // rather than its own.
    const data::General* teacher =
        hero.change_skill_hero ? g_data->general.find(hero.change_skill_hero->hero_configId) : general;
    if (const data::Duel_skill* skill = teacher ? g_data->duel_skill.find(teacher->general_duel_skill) : nullptr) {
        hero.skill_configId = skill->id;
        hero.skill_min_range = skill->short_distance;
        hero.skill_max_range = skill->long_distance;
        hero.skill_angle_range = skill->range;
        hero.skill_buffs_before_self = setOf(skill->duel_buff_self_1);
        hero.skill_buffs_before_target = setOf(skill->duel_buff_enemy_1);
        hero.skill_buffs_after_self = setOf(skill->duel_buff_self_2);
        hero.skill_buffs_after_target = setOf(skill->duel_buff_enemy_2);
        hero.skill_need_sp = skill->skill_need_sp;
    }
    // This formula calls the fighter `v`, not `v1`. The health fields in the record still hold
    // their initial values here.
    const double health = formula::value(general->duel_hit_point, {{"v", recordOf(hero)}}).value_or(0);
    // 812.3 becomes 813. A formula that fails or gives 0 or less still leaves 1 health, so nobody
    // enters a bout dead.
    hero.hero_max_hp = hero.hero_current_hp = std::max(1, roundedUp(health));
    hero.hero_max_sp = general->duel_hero_max_sp;
    hero.hero_current_sp = general->duel_hero_start_sp;
    hero.hero_restore_sp = general->duel_hero_restore_sp;
    return hero;
}

double valueOf(const std::string& formula, const Hero& v1, const Hero* v2, std::optional<double> distance) {
    formula::Variables variables;
    variables.emplace_back("v1", recordOf(v1));
    if (v2) variables.emplace_back("v2", recordOf(*v2));
    if (distance) variables.emplace_back("distance", *distance);
    // A formula without a result counts as 0.
    return formula::value(formula, variables).value_or(0);
}

// The limits leave room to add two results without an overflow.
int roundedUp(double value) {
    // NaN is caught first, because `clamp` would let it through and its conversion to int is
    // undefined. 2.1 becomes 3, and -2.5 becomes -2.
    return std::isnan(value) ? 0 : static_cast<int>(std::clamp(std::ceil(value), -1e8, 1e8));
}

int forceOf(int skillRow, const Hero& attacker, const Hero& target) {
    const data::Duel_skill* row = g_data->duel_skill.find(skillRow);
    // Serves attacks and skills alike, as both are rows of one table. An unknown row has force 0.
    return row ? roundedUp(valueOf(row->client_formula, attacker, &target)) : 0;
}

}  // namespace duel
