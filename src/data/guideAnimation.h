#pragma once
#include "data/guide.h"

namespace data {

// The animations that a step of the tutorial can play.
enum class GuideAnimation {
    none,
    visit,
    giftAndShop,
    targetsAndActivities,
    eventBar,
    skills,
    territory,
    godGenerals,
    newcomersActivities,
};

inline GuideAnimation animationOf(const GuideSteps& step) {
    return GuideAnimation{step.guide_type == guideType::ANIMA && !step.params.empty() ? step.params[0] : 0};
}

}  // namespace data
