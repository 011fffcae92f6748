#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

// What the server tells of a battle of either war. A field that only the other war has stays 0.

// The phases of a battle, each under the names of both wars: 0 to 3 are the first round, 4 to 7 the second.
struct StatusType {
    enum : int {
        STATUS_READY,
        STATUS_ATTACK_READY,
        STATUS_ATTACK,
        STATUS_ATTACK_CLAC,
        STATUS_DEFEND_READY,
        STATUS_DEFEND,
        STATUS_DEFEND_CLAC,
        STATUS_FINISH,

        STATUS_DEFAULT = STATUS_READY,
        STATUS_READY_SEIGE,
        STATUS_SEIGE,
        STATUS_CLAC_SEIGE,
        STATUS_READY_MELEE,
        STATUS_MELEE,
        STATUS_CLAC_MELEE,
    };
};
constexpr bool isFirstRound(int status) { return status <= StatusType::STATUS_ATTACK_CLAC; }
constexpr bool isPreparation(int status) {
    return status == StatusType::STATUS_ATTACK_READY || status == StatusType::STATUS_DEFEND_READY;
}

struct BattleInfo {
    long long id{};
    int status{};                               // StatusType as reported: it may lag behind the clock
    long long start_time{}, real_start_time{};  // the first round's preparation begins, and its fight

    // ---- the guild war: guild 1 attacks first
    long long guild_1_id{}, guild_2_id{};
    std::string guild_1_name, guild_2_name;
    int guild_1_avatar{}, guild_2_avatar{};    // rows of alliance_flag
    long long guild_1_time{}, guild_2_time{};  // how long its attack took
    long long guild_1_kill{}, guild_2_kill{};
    int guild_1_beat{}, guild_2_beat{};  // 1: it broke through
    int win{};                           // 1 or 2
    long long change_time{};             // the second fight begins
    std::vector<int> attack_area;        // zones open to the attacker

    // ---- the city battle
    int city_id{};
    int camp_id{};           // who owns the city; 0 nobody
    long long melee_time{};  // the fight in the city begins
    int attack_camp{}, defend_camp{};
    double attack_score{}, defend_score{};
    long long camp_1_kill{}, camp_2_kill{}, camp_3_kill{};
    int win_camp{};

    long long killsOfCamp(int camp) const {
        return camp == 1 ? camp_1_kill : camp == 2 ? camp_2_kill : camp == 3 ? camp_3_kill : 0;
    }
};

struct TopPlayer {
    std::string nick;
    int avatar_id{};
    long long kill_soldier{};
    double score{};
};
// In rank order, under "attack" and "defend" in the guild war and under "1" to "3" in the city battle.
using TopPlayers = std::map<std::string, std::vector<TopPlayer>>;

// The player as he stands in a battle.
struct BattlePlayer {
    long long player_id{}, guild_id{};
    int camp_id{};
    std::string nick;
    int avatar_id{};
    int x{}, y{};
    int area{}, section{};  // WarMode::zoneOf; 0 while he stands nowhere
    int is_in_map{}, is_dead{};
    long long dead_time{};
    int dead_times{};
    long long change_location_time{};  // above 0 once he has chosen where to stand in this round
    long long wall_durability{}, wall_durability_max{};
    long long avoid_battle_time{};
    int status{};  // 1 once he has entered the battlefield
    struct Buffs {
        double troop_max_plus{}, troop_max_plus_percent{};
        double country_battle_soldier_revive_time_reduce{};  // seconds off the wait for a refill
    };
    Buffs buff;
};

// The passive skills that the player's guild or camp shares: battle_skill -> its value.
struct BattleSide {
    double buff_relocation{};  // seconds off the wait for a move
    std::map<int, double> buff_move_ids, buff_cityattack_ids, buff_buildattack_ids, buff_relocation_ids,
        buff_enemyreturn_ids;
};

struct BattleMasterSkill {
    int skill_id{};  // row of battle_skill
    int rest_times{};
    int general_id{};
    double v1{}, v2{};  // the values that its text names
};

// The part "catapult" of a whole-map reply: there while the player mans one.
struct CatapultInfo {
    struct Target {
        int x{}, y{};
        std::string nick;
        long long wall_durability{};
        int camp_id{};
    };
    std::vector<Target> target;
    long long attack_time{}, attack_cd{};
};
