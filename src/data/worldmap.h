#pragma once
#include "data/values.h"

namespace data {

struct Map_Element {  // res/data/Map_Element.json
    int id{};
};

struct Map_build_menu {  // res/data/Map_build_menu.json
    int id{};
};

struct Marching_troops_menu {  // res/data/Marching_troops_menu.json
    int id{};
};

struct Collection_drop {  // res/data/Collection_drop.json
    int id{};
};

struct Npc {  // res/data/Npc.json
    int id{};
};

struct Resource_refresh {  // res/data/Resource_refresh.json
    int id{};
};

struct Monster_cycle {  // res/data/Monster_cycle.json
    int id{};
};

struct Boss_refresh {  // res/data/Boss_refresh.json
    int id{};
};

struct Boss_npc_drop {  // res/data/Boss_npc_drop.json
    int id{};
};

struct Robot_refresh {  // res/data/Robot_refresh.json
    int id{};
};

struct Huangjin_Attack_Mob {  // res/data/Huangjin_Attack_Mob.json
    int id{};
};

}  // namespace data
