#pragma once
#include "data/values.h"

namespace data {

struct Activity {  // res/data/Activity.json
    int id{};
};

struct Growth_Number_reward {  // res/data/Growth_Number_reward.json
    int id{};
};

struct Growth_Level_reward {  // res/data/Growth_Level_reward.json
    int id{};
};

struct Act_newbie_sign {  // res/data/act_newbie_sign.json
    int id{};
};

struct Act_newbie_recharge {  // res/data/act_newbie_recharge.json
    int id{};
};

struct Act_newbie_cost {  // res/data/act_newbie_cost.json
    int id{};
};

struct Fail_save_reward {  // res/data/Fail_save_reward.json
    int id{};
};

struct Online_Award {  // res/data/Online_Award.json
    int id{};
};

struct Sign_Award {  // res/data/Sign_Award.json
    int id{};
};

struct Target {  // res/data/target.json
    int id{};
};

}  // namespace data
