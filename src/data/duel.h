#pragma once
#include "data/values.h"

// The one-on-one duel of generals and the arena. The formulas can use a fighter's hero_wu, hero_zhi, hero_zheng,
// hero_tong, hero_mei, hero_lv and skill_lv.
namespace data {

struct Duel_map_para {  // res/data/Duel_map_para.json
    int id{}, map_res{}, map_res_layer{};
    Ints move_range, position_left, position_right;
};

struct Duel_initdata {  // res/data/Duel_initdata.json
    int id{}, default_num{}, battle_cost{}, base_rank_point{}, season_time{}, duel_close_time{}, protect_score{},
        robot_count{};
};

struct Duel_rank {  // res/data/Duel_rank.json
    int id{}, rank{}, rank_name{}, rank_pic{}, rank_number{}, sub_rank{};
    std::string sub_rank_name;
    int min_point{}, max_point{};
    Ints drop, daily_drop, win_drop, lose_drop;
    int rank_hit_rate{};
};

struct Duel_times_bonus {  // res/data/Duel_times_bonus.json
    int id{}, times{};
    Ints drops;
};

struct Duel_robot {  // res/data/Duel_robot.json
    int id{}, count{}, duel_rank_id{}, nick{}, level{}, avatar_id{}, score{}, general_1{}, general_2{}, general_3{};
    int lv{}, star_lv{}, weapon_id{}, armor_id{}, horse_id{}, zuoji_id{}, skill_lv{};
};

struct DuelPage {
    int text{}, picture{};
};

struct Duel_guide {  // res/data/Duel_guide.json
    int id{};
    std::vector<DuelPage> steps;
};

struct Duel_skill {  // res/data/duel_skill.json
    int id{}, duel_skill_id{}, skill_name{}, skill_description{}, skill_description_preview{}, type{};
    int long_distance{}, short_distance{}, range{}, damage{};
    int skill_src_res{}, skill_src_ae{}, skill_orbit_res{}, skill_orbit_ae{}, skill_dst_res{}, skill_dst_ae{};
    int skill_word_res{}, skill_need_sp{}, num_type{}, base{}, para1{}, para2{};
    std::string client_formula;       // variables: v1, the attacker, and v2, the target
    std::string client_buff_formula;  // variable: v1
    Ints duel_buff_self_1, duel_buff_self_2, duel_buff_enemy_1, duel_buff_enemy_2;
    int combat_info{}, atk_ae{};
};

struct Duel_buff {  // res/data/duel_buff.json
    int id{}, type{}, buff_name{}, buff_description{}, num_type{}, base{}, para1{}, para2{};
    std::string client_formula;  // variables: v1, v2 and distance, depending on the type
    int buff_res{}, buff_ae{}, round_formula{}, debuff_tips{};
};

// The small rank for an arena score; 1 for a score outside all ranges.
int duelRankOf(int score);

// The next of the day's match rewards that can be claimed, or null. They are claimed in order.
const Duel_times_bonus* nextDuelBonus(int matches, int lastClaimed);

// Whether a point lies in the walkable area of the stage or on its edge.
bool isWalkable(const Duel_map_para& stage, double x, double y);

}  // namespace data
