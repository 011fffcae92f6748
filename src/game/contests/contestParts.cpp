/*
 * Plays the contests' sounds and one-shot animations, builds simple cells and list windows, spaces
 * out repeated requests, and remembers in the save cache which kind of contest was seen.
 */
#include "game/contests/contestParts.h"

#include "core/musicManager.h"
#include "core/saveCache.h"
#include "game/activity/openList.h"
#include "kit/RewardRow.h"
#include "kit/gameTools.h"

namespace contests {

void sound(Sound which) {
    // The order follows the enumerators of Sound, because the cast value is the index. A new sound
    // needs its name at the same position.
    constexpr const char* files[] = {"arrow", "drum", "stone", "tile", "coin", "stars", "stars_ten"};
    g_musicManager->playEffect(std::string("sound/") + files[static_cast<int>(which)] + ".ogg");
}

std::shared_ptr<BaseWidget> cell(std::string_view layout) {
    const auto made = std::make_shared<BaseWidget>();
    made->LoadUI(layout);
    return made;
}

ListPopup::ListPopup(std::string_view title, std::string_view layout) {
    loadUI(layout);
    closeOn("mask");
    setText("title", title);
}

void ListPopup::addHeading(std::string_view text) {
    list().append(cell("activity_integral_list2"))->setText("Text_2", text);
}

void ListPopup::addRewards(std::span<const data::DropTriple> rewards) {
    for (const data::DropTriple& reward : rewards) list().append(RewardRow::promised(reward));
}

double Refetch::pauseAfter(std::int64_t time) {
    constexpr double shortest = 1, longest = 30;
    // Asking again for the same time doubles the pause: 1, 2, 4, 8, 16, then 30. A different time
    // starts again at 1.
    pause_ = std::exchange(time_, time) == time ? std::min(pause_ * 2, longest) : shortest;
    return pause_;
}

bool hasSeen(int activityId, int kind) {
    return g_saveCache->number(ActivityMainLayer::getActivityCacheTag(activityId), -1) == kind;
}

void markSeen(int activityId, int kind) {
    if (!hasSeen(activityId, kind)) g_saveCache->set(ActivityMainLayer::getActivityCacheTag(activityId), kind);
}

void flash(Node& parent, std::string_view animation, Vec2 place) {
    stage::Armature* effect = parent.add(gameTools::LoadVelaAni(animation), 2);
    effect->setPosition(place);
    effect->play("Animation1");
    // The effect removes itself after its own running time, so callers need no pointer to it.
    effect->run(stage::sequence({stage::delay(effect->seconds("Animation1")), stage::removeSelf()}));
}

}  // namespace contests
