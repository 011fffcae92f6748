#pragma once
#include "data/values.h"

// Skills of generals on campaigns and on battle maps, and skills of soldiers. The skills of duels are in duel.h.
namespace data {

struct Combat_skill {  // res/data/combat_skill.json
    int id{}, combat_skill_id{}, type{}, skill_name{};
    Ints target;
    int skill_description{}, skill_description2{}, num_type{}, base{}, para1{}, para2{};
    std::string client_formula;  // variables: lv and allSxVar
    int combat_info{};
};

struct Group_skill {  // res/data/group_skill.json
    int id{};
    Ints general_original_id;
    int number{}, min_general_level{}, group_skill_type{};
    std::vector<Pair> buff;
    int skill_name{};
};

struct General_skill_levelup {  // res/data/general_skill_levelup.json
    int id{}, general_skill_exp{};
};

struct Battle_skill {  // res/data/battle_skill.json
    int id{}, battle_skill_id{}, skill_name{}, skill_description{}, skill_description_preview{}, battle_type_id{};
    int if_active{}, battle_skill_defalut_level{}, skill_res{}, num_type{}, value_max{}, num_type2{};
    std::string client_formula, client_formula_2;  // variable: v1
    int combat_info{}, buff_type_exclude{}, active_skill_area_desc{};
    Ints general_limit;
    int refresh_weight{};
};

struct Battle_skill_levelup {  // res/data/battle_skill_levelup.json
    int id{}, level{};
    std::vector<DropTriple> consume;
};

struct Active_skill_target {  // res/data/active_skill_target.json
    int id{}, scene_id{}, battle_skill_id{}, side{}, section_id{};
    std::string target;
    int client_target_area{}, client_description{};
};

struct Soldier_skills {  // res/data/Soldier_skills.json
    int id{}, soldier_skills_name{}, soldier_skill_introduction{}, soldier_skills_type{}, soldier_skill_num{},
        soldier_skill_img{};
};

struct Tables;
void indexSkills(const Tables& tables);

inline constexpr int godSkillBook = 51011;  // id of the item that raises a god skill

// Number of books for the next level; nothing at the top level.
std::optional<int> godSkillPrice(int level);
// Price of the next level of a battle skill; nothing at the top level.
std::optional<DropTriple> battleSkillPrice(int level);

// The target area of an aimed skill that is used from a section of a battle map. Scene: 1 guild war, 2 gates, 3 inner
// city. Side: 1 attacker, 2 defender. Returns nothing for skills without an aim.
const Active_skill_target* skillTarget(int scene, int battleSkill, int side, int section);

// The possible results of a re-roll for this god general.
std::vector<const Battle_skill*> rerollSkills(int originalId);

}  // namespace data
