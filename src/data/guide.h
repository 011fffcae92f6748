#pragma once
#include <functional>
#include <span>
#include <vector>

#include "data/values.h"

// The tutorial: guides in a fixed order, guides that wait for a condition, and their steps.
namespace data {

// The kinds of steps.
struct guideType {
    enum : int { HOME_MAP = 1, UI_NORMAL = 2, WORLD_MAP = 3, DIALOGUE = 4, ANIMA = 5, PICTURE = 6 };
};

// Windows that register themselves, so that steps can be skipped while they are open. The two maps are included.
struct gameFeatures {
    enum Feature : int {
        HOME_MAP = 1,
        DRILL_GROUND = 2,
        WORLD_MAP = 3,
        SMITHY = 4,
        SHOP = 5,
        MASTER_DETAIL = 6,
        ALLIANCE_SHOP = 7,
        ACTIVITY = 8,
        MOFANG = 9,
        ALLIANCE = 10,
        TOURNAMENT = 11,
    };
};

struct Guide {  // res/data/Guide.json
    int id{};
    Ints steps;
    int need_level{};
    int close_type{};  // 1: progress is saved as soon as a step shows
    Ints build_ids, science_ids;
};

struct GuideSteps {  // res/data/GuideSteps.json
    int id{}, guide_type{};
    int mask_type{};  // 2 a rectangular hole; otherwise a round one
    int black_bg{}, finger_angle{}, effect_id{}, click_node_id{}, build_origin_id{}, homemap_position{},
        lightning_tip{};
    // When the callback runs: 1 instead of the target's action, 2 at the end of the step, 3 when the step is shown.
    int special_callback_type{};
    int special_callback{};
    Ints params, skip_game_features;
    int desc{}, desc_name{};
    double time_late{};
    int img{};
};

struct Guide_tigger {  // res/data/Guide_tigger.json
    int id{};
    Ints steps;
    int need_level{}, close_type{};
    Ints build_ids, science_ids;
    int creation_alliance{}, join_alliance{};
    Ints activity_ids, item_ids, general_ids;
    int need_general_num{}, priority{};
};

// The facts about a player that the conditions of guides ask for.
struct GuidePlayer {
    int level{}, generals{};
    bool inAlliance{}, foundedIt{};
    std::function<bool(int)> hasBuilding, hasScience, hasActivity, hasItem, hasGeneral;
};
bool guideMayRun(const Guide& guide, const GuidePlayer& player);
bool guideMayRun(const Guide_tigger& guide, const GuidePlayer& player);

// The guides that wait for a condition, in the order in which they are checked.
std::vector<const Guide_tigger*> triggeredGuides();

// Whether a step is skipped. `feature` is the open window that registered last, 0 for none; `map` is HOME_MAP or
// WORLD_MAP.
bool passedOver(const GuideSteps& step, int feature, int map);

}  // namespace data
