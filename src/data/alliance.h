#pragma once
#include "data/values.h"

namespace data {

struct Alliance {  // res/data/Alliance.json
    int id{};
};

struct Alliance_science {  // res/data/Alliance_science.json
    int id{};
};

struct Alliance_build {  // res/data/Alliance_build.json
    int id{};
};

struct Alliance_starting {  // res/data/Alliance_starting.json
    int id{};
};

struct Alliance_shop {  // res/data/Alliance_shop.json
    int id{};
};

struct Alliance_flag {  // res/data/Alliance_flag.json
    int id{};
};

struct Alliance_quest {  // res/data/Alliance_quest.json
    int id{};
};

struct Alliance_build_description {  // res/data/Alliance_build_description.json
    int id{};
};

struct Alliance_Match {  // res/data/Alliance_Match.json
    int id{};
};

struct Alliance_Match_Type {  // res/data/Alliance_Match_Type.json
    int id{};
};

struct Alliance_Match_Point_drop {  // res/data/Alliance_Match_Point_drop.json
    int id{};
};

struct Alliance_Match_chest_drop {  // res/data/Alliance_Match_chest_drop.json
    int id{};
};

}  // namespace data
