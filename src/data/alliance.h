#pragma once
#include "data/values.h"

// Alliances: their contests, territory, flags, weekly tasks, technology and shop.
namespace data {

struct Alliance {  // res/data/Alliance.json
    int id{};
};

struct Alliance_science {  // res/data/Alliance_science.json
    int id{}, name{}, description{}, level_type{}, open_task{}, science_type{};
    Ints button1_cost_id, button2_cost_id, button3_cost_id;
    std::vector<Pair> buff;
    int buff_num_type{}, buff_num{}, next_buff_num{}, alliance_science_drop{};
    int star{}, max_star{}, level{}, show_lv{}, max_level{}, levelup_exp{};
    Ints button1_drop, button2_drop, button3_drop;
    int button1_honor{}, button2_honor{}, button3_honor{}, button1_exp{}, button2_exp{}, button3_exp{};
    int up_time{}, icon_img{};
};

struct Alliance_build {  // res/data/Alliance_build.json
    int id{};
};

struct Alliance_starting {  // res/data/Alliance_starting.json
    int id{};
};

struct Alliance_shop {  // res/data/Alliance_shop.json
    int id{}, item_id{}, alliance_cost{}, player_cost{}, count{};
};

struct Alliance_flag {  // res/data/Alliance_flag.json
    int id{}, type{}, res_flag{};
};

struct Alliance_quest {  // res/data/Alliance_quest.json
    int id{}, country_id{}, step_id{}, name{}, alliance_quest_type{}, num_value{}, alliance_quest_reward{};
};

struct Alliance_build_description {  // res/data/Alliance_build_description.json
    int id{}, element_id{}, count{}, need_alliance_science{}, open_condition{}, description{};
};

struct Alliance_Match {  // res/data/Alliance_Match.json
    int id{};
    Ints match_type;
    int time{};
    Ints drop_id, rank_drop_id;
    int match_show{}, help_desc{};
};

struct Alliance_Match_Type {  // res/data/Alliance_Match_Type.json
    int id{}, type{};
    std::string name;
    int point{}, language_id{};
    Ints settings;
};

struct Alliance_Match_Point_drop {  // res/data/Alliance_Match_Point_drop.json
    int id{}, type{}, min_point{}, max_point{}, drop{}, Alliance_honor_drop{};
};

struct Alliance_Match_chest_drop {  // res/data/Alliance_Match_chest_drop.json
    int id{}, rank{}, item_id{}, max_count{};
};

// The contests have four kinds: 1 donation, 2 jade fight, 3 invasion, 4 stronghold fight.

// A contest's rewards for points, and those for the ranks 1, 2 and 3.
std::vector<const Alliance_Match_Point_drop*> contestPointRewards(int kind);
std::vector<const Alliance_Match_Point_drop*> contestRankRewards(int kind);
// The gifts that a leader can hand out after a contest that ended with that rank.
std::vector<const Alliance_Match_chest_drop*> leaderGifts(int rank);

// The flag of an alliance's icon id. Small ids give the first flag.
const Alliance_flag* allianceFlag(int icon);

// The row of a technology at the step that the server reports. Before the first step is done, the first row.
const Alliance_science* allianceScience(int levelType, int scienceType, int step);

// The buildings on a page (1 to 4) of the territory window. Buildings of one kind keep their order.
std::vector<const Alliance_build_description*> territoryPage(int page);

}  // namespace data
