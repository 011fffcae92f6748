#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>

#include "duel/geometry.h"

// The fighters. All names of fields are keys of stored step logs, so they must never change.
namespace duel {

enum Side { A, B };  // A is the left side, B the right one
constexpr Side other(Side side) { return side == A ? B : A; }
constexpr int bouts = 3;

// A general's values at the start, including buffs and equipment.
struct Entry {
    int hero_configId{}, general_id{};
    double hero_wu{}, hero_zhi{}, hero_zheng{}, hero_tong{}, hero_mei{};
    int hero_lv{}, skill_lv{};
};

// The enemy whose skill a general has copied, as the log describes it.
struct Teacher {
    int hero_configId{}, general_id{};
    double hero_wu{}, hero_zhi{}, hero_zheng{}, hero_tong{}, hero_mei{};
    int hero_lv{}, skill_lv{};
    std::optional<Entry> change_skill_hero;  // whose skill that enemy had copied; this one isn't passed on
};

struct Team {
    std::string player_name;
    long long player_id{};
    int duel_rank_id{};  // row of duel_rank; decides how well the computer aims for this side
    std::array<Entry, bouts> generals;
};

struct PkInfo {
    static constexpr long long sparring = -1;
    long long pk_id = sparring;
    Side selfGroup = A;  // the side that the player controls
    std::array<Team, 2> teams;
};

using BuffSet = std::map<int, bool>;  // rows of duel_buff

struct Buff {
    int typeId{}, buffId{}, count{};
};

struct Hero {
    std::optional<Teacher> change_skill_hero;
    int hero_configId{};
    double hero_wu{}, hero_zhi{}, hero_zheng{}, hero_tong{}, hero_mei{};
    int hero_lv{}, skill_lv{}, model_res_id{}, weapon_type{};
    double move_range{};
    int attack_configId{}, skill_configId{};  // rows of duel_skill; a skill of 0 is none
    double attack_min_range{}, attack_max_range{}, attack_angle_range{};
    BuffSet attack_buffs_before_self, attack_buffs_before_target, attack_buffs_after_self, attack_buffs_after_target;
    double skill_min_range{}, skill_max_range{}, skill_angle_range{};
    BuffSet skill_buffs_before_self, skill_buffs_before_target, skill_buffs_after_self, skill_buffs_after_target;
    int hero_max_hp{}, hero_current_hp{}, hero_max_sp{};
    double hero_current_sp{};  // fractional, since refills aren't rounded
    int hero_restore_sp{}, skill_need_sp{};
    std::map<int, Buff> buffs;

    bool alive() const { return hero_current_hp > 0; }
    bool affordsSkill() const { return skill_configId != 0 && hero_current_sp >= skill_need_sp; }
    Reach attackReach() const { return {attack_min_range, attack_max_range, attack_angle_range}; }
    Reach skillReach() const { return {skill_min_range, skill_max_range, skill_angle_range}; }
};

// The general that fights in a bout, at full health. `slot` counts bouts from 0.
Hero heroOf(const PkInfo& input, Side side, int slot);

// Computes a formula of the tables for these fighters; 0 when it has no result.
double valueOf(const std::string& formula, const Hero& v1, const Hero* v2 = nullptr,
               std::optional<double> distance = {});
int roundedUp(double value);

// The damage that a row of duel_skill does without buffs.
int forceOf(int skillRow, const Hero& attacker, const Hero& target);

}  // namespace duel
