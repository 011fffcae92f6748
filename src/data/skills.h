#pragma once
#include "data/values.h"

namespace data {

struct Combat_skill {  // res/data/combat_skill.json
    int id{};
};

struct Group_skill {  // res/data/group_skill.json
    int id{};
};

struct General_skill_levelup {  // res/data/general_skill_levelup.json
    int id{};
};

struct Battle_skill {  // res/data/battle_skill.json
    int id{};
};

struct Battle_skill_levelup {  // res/data/battle_skill_levelup.json
    int id{};
};

struct Active_skill_target {  // res/data/active_skill_target.json
    int id{};
};

struct Soldier_skills {  // res/data/Soldier_skills.json
    int id{};
};

}  // namespace data
