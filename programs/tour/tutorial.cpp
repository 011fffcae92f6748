// Following the tutorial's hand.
#include <set>

#include "programs/tour/road.h"
#include "state/PlayerBuildMode.h"
#include "tests/play/hand.h"

void heedTheAdviser(Walk& walk) {
    // The condition does the work itself: until() asks it before each frame, and each time it
    // follows the hand one bit further.
    const auto done = [&] {
        followTheHand(walk);
        if (shownStep() == 0) walk.wait(0.7);  // the next step may be on its way
        // Asked again after the pause, because a step that appeared meanwhile means that the
        // adviser goes on.
        return shownStep() == 0 && !MasterLevelUpView::getViewIsOpen();
    };
    walk.until("the adviser's last word", done, 60);
}

void learnTheBasics(Walk& walk) {
    std::set<int> worthAPicture{100201, 101703, 101806, 100407, 100502, 100503, 100601, 100605, 100702, 100705};
    const auto done = [&] {
        // erase() gives 1 only the first time, so a listed step is pictured once although it is
        // seen in many frames.
        if (const int step = shownStep(); worthAPicture.erase(step))
            walk.wait(1).picture("step-" + std::to_string(step));
        followTheHand(walk);
        const GuideInfo* guide = g_guideData->getCurrentGuideInfo();
        // Fails at the first setback, without waiting for the 240 seconds to run out.
        require(!guide || guide->setbacks == 0, "no guide gets stuck");
        return hasLearntTheBasics();
    };
    walk.until("the end of the tutorial", done, 240);
    require(g_guideData->getCurrentServerStepId() == g_guideData->getFinalStepId(), "the server knows of it");
    require(g_PlayerBuildMode->getMainCityBuilding_lv() == 2, "the office has grown");
    heedTheAdviser(walk);
}
