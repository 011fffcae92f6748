#pragma once
#include <string_view>
#include <vector>

#include "duel/fighter.h"

// The complete record of a duel. The server keeps its text. Other devices and later builds replay it without computing
// anything, so no field may change its name or its type.
namespace duel {

constexpr int MAX_ROUND = 20;

struct Stand {
    Point position;
    double angle{};
    bool operator==(const Stand&) const = default;
};

struct Choice {
    Point position;
    double angle{};
    int skill{};  // 1: use the skill if possible
};

// The events of a round for one fighter. "hit" means the fighter's own blow, "blow" the one that the enemy strikes.
struct AtkPlay {
    bool action_attack{}, action_skill{}, action_hit{};
    bool action_death{}, action_hit_death{};  // killed by the enemy's blow; killed by reflected damage
    bool action_hit_change_hp{}, action_back_hp{}, action_back_hit_hp{};
    bool action_move_back_hp{}, action_move_change_hp{}, action_diaoxue_death{};
    int before_max_hp{}, before_cur_hp{}, back_hp{}, hit_hp{}, after_hit_cur_hp{}, after_blow_cur_hp{};
    int before_max_sp{};
    double before_cur_sp{}, after_usedSkill_cur_sp{};
    double attack_min_range{}, attack_max_range{}, skill_min_range{}, skill_max_range{};
    int before_move_end_hp{}, move_blow_cur_hp{};  // health lost by bleeding, health left after it
    BuffSet addBuffs_before_self, addBuffs_after_self, subBuffs_before_self, subBuffs_after_self;
    BuffSet addBuffs_before_target, addBuffs_after_target, subBuffs_before_target, subBuffs_after_target;
    Point move_pos;
    double atk_angle{};
    Point atk_teleporting_pos;
    double atk_teleporting_angle{};
};

struct RoundEndPlay {
    bool action_death{};
    int before_max_hp{}, before_cur_hp{}, before_max_sp{};
    double before_cur_sp{}, after_restore_cur_sp{};
    BuffSet subBuffs;  // buffs that ended during the round
    int back_hp{}, hit_hp{}, before_move_end_hp{};
};

// One side of a round. At first it holds only the two origins. The choice fills `operate`, the result all other fields.
struct Turn {
    Hero origin_heroPart;
    std::optional<Hero> results_heroPart;
    std::optional<AtkPlay> atk_play_data;
    std::optional<RoundEndPlay> roundEnd_play_data;
    Stand origin;
    std::optional<Choice> operate;
    std::optional<Stand> final;
};

struct Round {
    Turn a, b;
    Turn& of(Side side) { return side == A ? a : b; }
    const Turn& of(Side side) const { return side == A ? a : b; }
};

enum class Win { draw, A, B };
constexpr Win winOf(Side side) { return side == A ? Win::A : Win::B; }

// A bout.
struct Season {
    Side first = A;
    bool outcome = false;  // true once the bout is decided
    Win win = Win::draw;
    std::vector<Round> rounds;
};

struct Corner {
    Hero hero_1, hero_2, hero_3;
    Point startPoint;
    double startAngle{};
    const Hero& hero(int season) const { return season == 1 ? hero_1 : season == 2 ? hero_2 : hero_3; }
};

// Bouts and rounds count from 1.
struct StepLog {
    static constexpr int map = 1;  // row of duel_map_para
    std::array<Corner, 2> corners;
    std::array<Season, bouts> seasons;

    const Season& season(int number) const { return seasons.at(number - 1); }
    const Round& round(int bout, int number) const { return season(bout).rounds.at(number - 1); }
    bool testNextRound(int bout, int number) const { return number < std::ssize(season(bout).rounds); }
    bool testNextSeason(int bout) const { return bout < bouts && !season(bout + 1).rounds.empty(); }
    int wins(Side side) const;
};

std::string textOf(const StepLog& log);

// Reads a stored log. Returns nothing when it can't be played to its end: cut off, incomplete, with unknown ids or with
// impossible numbers.
std::optional<StepLog> readStepLog(std::string_view text);

}  // namespace duel
