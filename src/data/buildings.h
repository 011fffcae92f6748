#pragma once
#include "data/values.h"

namespace data {

struct Build {  // res/data/Build.json
    int id{};
};

struct Build_position {  // res/data/Build_position.json
    int id{};
};

struct Build_info {  // res/data/Build_info.json
    int id{};
};

struct Build_buff_type {  // res/data/Build_buff_type.json
    int id{};
};

struct Build_skill {  // res/data/Build_skill.json
    int id{};
};

struct Build_menu {  // res/data/Build_menu.json
    int id{};
};

struct Build_menu_type {  // res/data/Build_menu_type.json
    int id{};
};

struct Output_type {  // res/data/Output_type.json
    int id{};
};

struct Cost {  // res/data/Cost.json
    int id{};
};

struct Embassy {  // res/data/Embassy.json
    int id{};
};

struct Hoard {  // res/data/Hoard.json
    int id{};
};

struct Library {  // res/data/Library.json
    int id{};
};

struct Mill {  // res/data/Mill.json
    int id{};
};

struct Warehouse {  // res/data/Warehouse.json
    int id{};
};

}  // namespace data
