#pragma once
#include <functional>
#include <string>
#include <vector>

#include "data/values.h"

// The institute's research, and the lord's levels, talents, active skills and avatars.
namespace data {

struct Tables;

struct Master {  // res/data/Master.json
    int id{}, level{}, exp{}, drop{}, talent_num{}, max_general{}, day_storage{}, max_warehouse{}, power{};
};

struct Master_attribute {  // res/data/Master_attribute.json
    int id{}, type{}, name{};
};

struct Res_head {  // res/data/Res_head.json
    int id{}, head_icon{}, bust_icon{}, outline_icon{}, back_icon{}, min_head{};
};

struct Master_skill {  // res/data/Master_skill.json
    int id{}, talent_id{};
    Ints icon;
    int talent_text{}, cd{}, cdhour{}, duration{};
};

struct Science {  // res/data/Science.json
    int id{};     // kind * 100 + level
    int type{}, science_type_id{}, level_id{}, max_level{};
    int buff_num_type{}, buff_num{}, max_buff_num{};
    int science_drop{}, name{}, description{};
    Ints condition_science;
    int next_science{}, build_level{};
    std::vector<Pair> cost;
    int power{}, need_time{};
    int gem_cost{};  // a tenth of the price
    int img{};
    std::vector<Pair> cost_bk;
};

struct Talent {  // res/data/Talent.json
    int id{};    // tree * 100000 + kind * 100 + level
    int type{}, talent_type_id{}, level_id{}, max_level{};
    int buff_num_type{}, buff_num{}, max_buff_num{};
    Ints talent_drop;
    int talent_name{}, talent_text{};
    Ints condition_talent;
    int next_talent{}, master_level{}, cost{}, power{}, img{};
};

// The player's level in a kind of research or talent; 0 before the first.
using LevelLearnt = std::function<int(int kind)>;

// The record of a research kind at that level, or null.
const Science* scienceAt(int kind, int level);

// Whether the research with that config id is learnt; false for an unknown id.
bool isLearnt(int scienceId, const LevelLearnt& levelOf);

// The research that must be learnt first, without the zeros that stand for "none".
Ints conditionsOf(const Science& science);

// The price after the buff on research costs, rounded up; and the seconds after the buff on speed.
int scienceCost(int amount, int reduceBuff);
int scienceSeconds(const Science& science, int speedBuff);

// Price in gems for learning a level at once.
int instantGems(const Science& science);

// Experience missing to the top level; 0 at the top.
int expToTopLevel(int exp);

// The first level of a talent kind, or null.
const Talent* firstTalent(int kind);

// The next level of the same talent, or null at the top.
const Talent* nextTalent(const Talent& talent);

// Whether a talent can be learnt: one of its conditions is among the player's present talents.
bool isTalentOpen(const Talent& talent, const Ints& learntIds);

void indexResearch(const Tables& tables);

}  // namespace data
