#pragma once
#include "data/values.h"

namespace data {

struct Right {  // res/data/Right.json
    int id{};
};

struct Country_recommend_tips {  // res/data/Country_recommend_tips.json
    int id{};
};

struct Help_type {  // res/data/Help_type.json
    int id{};
};

struct City_tips {  // res/data/City_tips.json
    int id{};
};

struct Email_tips {  // res/data/Email_tips.json
    int id{};
};

struct Loading_desc {  // res/data/Loading_desc.json
    int id{};
};

struct Title_notice {  // res/data/Title_notice.json
    int id{};
};

struct Push_notice {  // res/data/Push_notice.json
    int id{};
};

struct Push_notice_system {  // res/data/Push_notice_system.json
    int id{};
};

struct Notification {  // res/data/Notification.json
    int id{};
};

struct Powerup_Guide {  // res/data/Powerup_Guide.json
    int id{};
};

struct Faq_Guide {  // res/data/Faq_Guide.json
    int id{};
};

struct Recommend_tips {  // res/data/Recommend_tips.json
    int id{};
};

struct War_info {  // res/data/War_info.json
    int id{};
};

}  // namespace data
