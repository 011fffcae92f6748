#pragma once
#include "data/values.h"

namespace data {

struct Equipment {  // res/data/Equipment.json
    int id{};
};

struct Equip_master {  // res/data/Equip_master.json
    int id{};
};

struct Equip_skill {  // res/data/Equip_skill.json
    int id{};
};

struct Soldier {  // res/data/Soldier.json
    int id{};
};

struct Trap {  // res/data/Trap.json
    int id{};
};

}  // namespace data
