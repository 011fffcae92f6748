#pragma once
#include "data/values.h"

namespace data {

struct Buff {  // res/data/Buff.json
    int id{};
};

struct Buff_temp {  // res/data/Buff_temp.json
    int id{};
};

struct Treasure_Buff {  // res/data/Treasure_Buff.json
    int id{};
};

}  // namespace data
