#pragma once
#include "data/values.h"

namespace data {

struct Duel_map_para {  // res/data/Duel_map_para.json
    int id{};
};

struct Duel_initdata {  // res/data/Duel_initdata.json
    int id{};
};

struct Duel_rank {  // res/data/Duel_rank.json
    int id{};
};

struct Duel_times_bonus {  // res/data/Duel_times_bonus.json
    int id{};
};

struct Duel_robot {  // res/data/Duel_robot.json
    int id{};
};

struct Duel_guide {  // res/data/Duel_guide.json
    int id{};
};

struct Duel_skill {  // res/data/duel_skill.json
    int id{};
};

struct Duel_buff {  // res/data/duel_buff.json
    int id{};
};

}  // namespace data
