#pragma once

// The main windows by number, for the tutorial and for whoever leads the player to one.
namespace gameFeatures {

enum {
    HOME_MAP = 1,
    DRILL_GROUND,
    WORLD_MAP,
    SMITHY,
    SHOP,
    MASTER_DETAIL,
    ALLIANCE_SHOP,
    ACTIVITY,
    MOFANG,
    ALLIANCE,
    TOURNAMENT
};

struct Para {
    int type{}, val{};  // page of the forge, and what is chosen there
    int tag{};          // tab of the shop
    int activity_id{}, params{};
};
// Opens it anew where it is open already.
void gotoGameFeature(int feature, const Para& para = {});

}  // namespace gameFeatures
