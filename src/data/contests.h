#pragma once
#include "data/values.h"

namespace data {

struct Shoot {  // res/data/Shoot.json
    int id{};
};

struct Time_Limit_Match {  // res/data/Time_Limit_Match.json
    int id{};
};

struct Time_Limit_Match_Type {  // res/data/Time_Limit_Match_Type.json
    int id{};
};

struct Time_Limit_Match_Point_drop {  // res/data/Time_Limit_Match_Point_drop.json
    int id{};
};

}  // namespace data
