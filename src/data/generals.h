#pragma once
#include "data/values.h"

namespace data {

struct Gamble_general_soul {  // res/data/Gamble_general_soul.json
    int id{};
};

struct General {  // res/data/General.json
    int id{};
};

struct General_exp {  // res/data/General_exp.json
    int id{};
};

struct General_star {  // res/data/General_star.json
    int id{};
};

struct General_condition_type {  // res/data/general_condition_type.json
    int id{};
};

struct General_total_stars {  // res/data/general_total_stars.json
    int id{};
};

struct Legion {  // res/data/Legion.json
    int id{};
};

struct Pub {  // res/data/Pub.json
    int id{};
};

struct General_recruit {  // res/data/General_recruit.json
    int id{};
};

}  // namespace data
