#pragma once
#include "data/values.h"

namespace data {

struct Quick_money {  // res/data/Quick_money.json
    int id{};
};

struct Astrology {  // res/data/Astrology.json
    int id{};
};

struct Wheel {  // res/data/Wheel.json
    int id{};
};

struct Shop {  // res/data/Shop.json
    int id{};
};

struct Quick_bug {  // res/data/Quick_bug.json
    int id{};
};

struct Market {  // res/data/market.json
    int id{};
};

}  // namespace data
