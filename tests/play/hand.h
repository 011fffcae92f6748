#pragma once
#include "core/sceneManager.h"
#include "doors/generals.h"
#include "doors/guide.h"
#include "doors/lord.h"
#include "state/guideData.h"
#include "tests/play/person.h"

// A player who doesn't read. They tap where the tutorial's hand points, and tap everything else away.

inline int shownStep() {
    const GuideStep* step = g_guideManager->getLastShowStep();
    return step ? step->getConfig().id : 0;
}

inline bool hasLearntTheBasics() { return !g_guideData->getCurrentGuideInfo() && shownStep() == 0; }

// Taps once if there is anything to tap, and waits a moment.
inline void followTheHand(Person& person, double look = 0.3) {
    const stage::Node* hand = person.find("guide_hand");
    if (const stage::Node* alarm = g_sceneManager->root(SceneManager::topMsgBox)->find("btn_ok"))
        person.tapAt(alarm->toWorld({alarm->width() / 2, alarm->height() / 2}));
    else if (hand)
        person.tapAt(hand->position());
    else if (person.shows("guide_tap") || MasterLevelUpView::getViewIsOpen() || pubGeneralAnimation::isPubAnimOnShow())
        person.tapAt({640, 80});
    person.wait(look);
}
