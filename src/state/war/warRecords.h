#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

// The server's records of a battle in either war. Fields that only the other war has are 0.

// The phases of a battle, with the names of both wars: 0 to 3 are the first round, 4 to 7 the second.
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
    int status{};                               // StatusType as reported; may lag behind the clock
    long long start_time{}, real_start_time{};  // start of the first round's preparation, and of its fight

    // ---- the guild war; guild 1 attacks in the first round
    long long guild_1_id{}, guild_2_id{};
    std::string guild_1_name, guild_2_name;
    int guild_1_avatar{}, guild_2_avatar{};    // ids of alliance_flag
    long long guild_1_time{}, guild_2_time{};  // duration of each guild's attack
    long long guild_1_kill{}, guild_2_kill{};
    int guild_1_beat{}, guild_2_beat{};  // 1: the guild broke through
    int win{};                           // the winner, 1 or 2
    long long change_time{};             // start of the second fight
    std::vector<int> attack_area;        // zones open to the attacker

    // ---- the city battle
    int city_id{};
    int camp_id{};           // owner of the city; 0 for none
    long long melee_time{};  // start of the fight in the city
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
// By rank. The keys are "attack" and "defend" in the guild war and "1" to "3" in the city battle.
using TopPlayers = std::map<std::string, std::vector<TopPlayer>>;

// The player's record in a battle.
struct BattlePlayer {
    long long player_id{}, guild_id{};
    int camp_id{};
    std::string nick;
    int avatar_id{};
    int x{}, y{};
    int area{}, section{};  // see WarMode::zoneOf; 0 while the player has no place
    int is_in_map{}, is_dead{};
    long long dead_time{};
    int dead_times{};
    long long change_location_time{};  // above 0 once the player has chosen a place in this round
    long long wall_durability{}, wall_durability_max{};
    long long avoid_battle_time{};
    int status{};  // 1 once the player has entered the battlefield
    struct Buffs {
        double troop_max_plus{}, troop_max_plus_percent{};
        double country_battle_soldier_revive_time_reduce{};  // seconds by which the wait for a refill is shorter
    };
    Buffs buff;
};

// The passive skills of the player's guild or camp: battle_skill -> value.
struct BattleSide {
    double buff_relocation{};  // seconds by which the wait for a move is shorter
    std::map<int, double> buff_move_ids, buff_cityattack_ids, buff_buildattack_ids, buff_relocation_ids,
        buff_enemyreturn_ids;
};

struct BattleMasterSkill {
    int skill_id{};  // id of battle_skill
    int rest_times{};
    int general_id{};
    double v1{}, v2{};  // values in the skill's text
};

// The part "catapult" of a whole-map reply; present while the player operates a catapult.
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
