#pragma once
#include "data/values.h"

namespace data {

struct Drop {  // res/data/Drop.json
    int id{};
};

struct Item {  // res/data/Item.json
    int id{};
};

struct Item_Combine {  // res/data/Item_Combine.json
    int id{};
};

struct Use {  // res/data/Use.json
    int id{};
};

struct Item_acceleration {  // res/data/item_acceleration.json
    int id{};
};

struct Chest {  // res/data/Chest.json
    int id{};
};

}  // namespace data
