#pragma once
#include "data/values.h"

namespace data {

struct Master {  // res/data/Master.json
    int id{};
};

struct Master_attribute {  // res/data/Master_attribute.json
    int id{};
};

struct Res_head {  // res/data/Res_head.json
    int id{};
};

struct Master_skill {  // res/data/Master_skill.json
    int id{};
};

struct Science {  // res/data/Science.json
    int id{};
};

struct Talent {  // res/data/Talent.json
    int id{};
};

}  // namespace data
