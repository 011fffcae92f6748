#pragma once
#include <functional>

#include "data/guide.h"

// The main windows by number, for the tutorial and for whoever leads the player to one.
namespace gameFeatures {

using enum data::gameFeatures::Feature;

struct Para {
    int type{}, val{};  // page of the forge, and what is chosen there
    int tag{};          // tab of the shop
    int activity_id{}, params{};
    std::function<void()> closeCallback{};  // of shop and forge
};
// Opens it anew where it is open already.
void gotoGameFeature(int feature, const Para& para = {});

}  // namespace gameFeatures
