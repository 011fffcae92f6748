#pragma once
#include "data/values.h"

namespace data {

struct Mission {  // res/data/Mission.json
    int id{};
};

struct Secretary {  // res/data/Secretary.json
    int id{};
};

struct Score {  // res/data/Score.json
    int id{};
};

struct Power {  // res/data/Power.json
    int id{};
};

struct Vip {  // res/data/Vip.json
    int id{};
};

struct Vip_Exp_Daily {  // res/data/Vip_Exp_Daily.json
    int id{};
};

struct Vip_Privilege {  // res/data/Vip_Privilege.json
    int id{};
};

}  // namespace data
