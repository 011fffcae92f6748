#pragma once
#include <functional>
#include <string>
#include <vector>

#include "data/values.h"

// The institute's research and everything about the lord: levels, talents, active skills, avatars.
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
    int gem_cost{};  // a tenth of the price that is asked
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

// The level that the player has reached in a kind of research or talent; 0 before the first.
using LevelLearnt = std::function<int(int kind)>;

// The record of a research kind at that level, or nothing.
const Science* scienceAt(int kind, int level);

// Whether the research that a config id asks for is learnt; an unknown id never is.
bool isLearnt(int scienceId, const LevelLearnt& levelOf);

// The research that must be learnt first, without the 0 that stands for none.
Ints conditionsOf(const Science& science);

// Price of one cost pair after the buff on research costs, rounded up; likewise the seconds after the speed buff.
int scienceCost(int amount, int reduceBuff);
int scienceSeconds(const Science& science, int speedBuff);

// Gems asked for learning a level at once.
int instantGems(const Science& science);

// Experience still missing to the top level; 0 at the top.
int expToTopLevel(int exp);

// The first level of a talent kind, or nothing.
const Talent* firstTalent(int kind);

// The kind's record after this one, or nothing at the top.
const Talent* nextTalent(const Talent& talent);

// Whether a talent not yet learnt may be learnt: one of its conditions is the player's present record of some kind.
bool isTalentOpen(const Talent& talent, const Ints& learntIds);

void indexResearch(const Tables& tables);

}  // namespace data
