#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>

#include "duel/geometry.h"

// Who fights. The names of all fields are keys of stored step logs: they never change.
namespace duel {

enum Side { A, B };  // left, right
constexpr Side other(Side side) { return side == A ? B : A; }
constexpr int bouts = 3;

// A general as he enters, with buffs and equipment counted in.
struct Entry {
    int hero_configId{}, general_id{};
    double hero_wu{}, hero_zhi{}, hero_zheng{}, hero_tong{}, hero_mei{};
    int hero_lv{}, skill_lv{};
};

// The enemy whose skill a general has taken, as the log tells of him.
struct Teacher {
    int hero_configId{}, general_id{};
    double hero_wu{}, hero_zhi{}, hero_zheng{}, hero_tong{}, hero_mei{};
    int hero_lv{}, skill_lv{};
    std::optional<Entry> change_skill_hero;  // whose skill he had taken himself by then; it isn't passed on
};

struct Team {
    std::string player_name;
    long long player_id{};
    int duel_rank_id{};  // tells how well the computer aims for this side
    std::array<Entry, bouts> generals;
};

struct PkInfo {
    static constexpr long long sparring = -1;
    long long pk_id = sparring;
    Side selfGroup = A;  // whom the player steers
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
    int attack_configId{}, skill_configId{};  // rows of duel_skill; 0: he has no skill
    double attack_min_range{}, attack_max_range{}, attack_angle_range{};
    BuffSet attack_buffs_before_self, attack_buffs_before_target, attack_buffs_after_self, attack_buffs_after_target;
    double skill_min_range{}, skill_max_range{}, skill_angle_range{};
    BuffSet skill_buffs_before_self, skill_buffs_before_target, skill_buffs_after_self, skill_buffs_after_target;
    int hero_max_hp{}, hero_current_hp{}, hero_max_sp{};
    double hero_current_sp{};  // a refill isn't rounded
    int hero_restore_sp{}, skill_need_sp{};
    std::map<int, Buff> buffs;

    bool alive() const { return hero_current_hp > 0; }
    bool affordsSkill() const { return skill_configId != 0 && hero_current_sp >= skill_need_sp; }
    Reach attackReach() const { return {attack_min_range, attack_max_range, attack_angle_range}; }
    Reach skillReach() const { return {skill_min_range, skill_max_range, skill_angle_range}; }
};

// The general of a bout, counted from 0, at full health.
Hero heroOf(const PkInfo& input, Side side, int slot);

// What a formula of the tables gives for these fighters; 0 when it gives no number.
double valueOf(const std::string& formula, const Hero& v1, const Hero* v2 = nullptr,
               std::optional<double> distance = {});
int roundedUp(double value);

// The damage of a row of duel_skill before any buff.
int forceOf(int skillRow, const Hero& attacker, const Hero& target);

}  // namespace duel
