#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/values.h"

// Texts around the game: help pages, tips, battle hints, news lines and announcements. Nearly every field is a text id.
namespace data {

struct Tables;

struct Right {  // res/data/Right.json
    int id{};
    std::string name;
};

struct Country_recommend_tips {  // res/data/Country_recommend_tips.json
    int id{}, location{}, path_type{}, task_type{}, camp{};
    Ints open_type;
    int desc{}, to_target{}, skip_type{};
    Ints skip_show;
    int priority{};
};

struct Help_type {  // res/data/Help_type.json
    int id{}, title{}, description{};
};

struct City_tips {  // res/data/City_tips.json
    int id{}, description{};
};

struct Email_tips {  // res/data/Email_tips.json
    int id{}, time{}, title{}, desc{};
};

struct Loading_desc {  // res/data/Loading_desc.json
    int id{}, tips{};
};

struct Title_notice {  // res/data/Title_notice.json
    int id{}, type{}, desc{};
};

struct Push_notice {  // res/data/Push_notice.json
    int id{}, title{}, desc{};
};

struct Push_notice_system {  // res/data/Push_notice_system.json
    int id{}, title{}, desc{};
};

struct Notification {  // res/data/Notification.json
    int id{};
    std::string name;
    int priority{};
    std::string text;
};

struct Powerup_Guide {  // res/data/Powerup_Guide.json
    int id{}, name_id{}, desc_id{};
    Ints redirect_type, button_name_id, castle_lv;  // one entry for each action button
};

struct Faq_Guide {  // res/data/Faq_Guide.json
    int id{}, name_id{}, desc_id{};
    Ints redirect_type, button_name_id, castle_lv;
};

struct Recommend_tips {  // res/data/Recommend_tips.json
    int id{}, location{}, path_type{}, task_type{};
    Ints open_type;
    int desc{}, to_target{}, skip_type{};
    Ints skip_show;
    int priority{};
};

struct War_info {  // res/data/War_info.json
    int id{};
    std::string type_name;
    int info_desc{}, info_desc1{}, info_desc2{};
    int info_type{};  // 0 a line in the news list, 1 a notice for everybody, 2 notices for the players concerned
};

void indexTips(const Tables& tables);

// An action button of a power-up page.
struct GuideAction {
    int action{}, label{};
    bool operator==(const GuideAction&) const = default;
};

// The buttons on a page at that level of the main hall.
std::vector<GuideAction> guideActions(const Powerup_Guide& page, int hallLevel);

// The way in which an event of a battle map is reported; nothing for events that aren't.
const War_info* warNews(std::string_view event);

// The hints for a battle map: main hints first, each followed by the side hint that belongs to it. `side` is 1 for the
// attacker and 2 for the defender. `holds` says whether a condition is fulfilled.
std::vector<const Recommend_tips*> guildWarHints(int side, const std::function<bool(int)>& holds);
std::vector<const Country_recommend_tips*> cityBattleHints(int side, int camp, bool atTheGate);

}  // namespace data
