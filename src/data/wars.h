#pragma once
#include "data/values.h"

namespace data {

struct Cross_map_config {  // res/data/cross_map_config.json
    int id{};
};

struct City_battle_map_config {  // res/data/city_battle_map_config.json
    int id{};
};

struct Warfare_service_config {  // res/data/Warfare_service_config.json
    int id{};
};

struct Country_science {  // res/data/Country_science.json
    int id{};
};

struct Country_science_exp {  // res/data/Country_science_exp.json
    int id{};
};

struct Country_basic_setting {  // res/data/Country_basic_setting.json
    int id{};
};

struct Country_battle_drop {  // res/data/Country_battle_drop.json
    int id{};
};

struct Country_battle_title {  // res/data/Country_battle_title.json
    int id{};
};

struct Country_city_map {  // res/data/Country_city_map.json
    int id{};
};

struct Country_camp_list {  // res/data/Country_camp_list.json
    int id{};
};

struct King_rank_reward {  // res/data/King_rank_reward.json
    int id{};
};

struct King_appoint {  // res/data/King_appoint.json
    int id{};
};

struct King_gift {  // res/data/King_gift.json
    int id{};
};

}  // namespace data
