/*
 * Decides which tutorial guides may start, in which order the waiting ones are checked and which
 * steps are skipped. The facts come from GuidePlayer, whose callbacks are asked once per listed id
 * until one fails.
 */
#include "data/guide.h"

#include <algorithm>

#include "data/tables.h"

namespace data {
namespace {

template <class Row>
bool grown(const Row& guide, const GuidePlayer& player) {
    // An empty list of ids counts as fulfilled and its callback isn't called; a list with entries
    // needs the callback to be set.
    return player.level >= guide.need_level && std::ranges::all_of(guide.build_ids, player.hasBuilding) &&
           std::ranges::all_of(guide.science_ids, player.hasScience);
}

bool allied(const Guide_tigger& guide, const GuidePlayer& player) {
    // Founding is tested first, so a guide with both flags set asks for a founder only.
    if (guide.creation_alliance == 1) return player.inAlliance && player.foundedIt;
    if (guide.join_alliance == 1) return player.inAlliance && !player.foundedIt;
    return true;
}

}  // namespace

bool guideMayRun(const Guide& guide, const GuidePlayer& player) { return grown(guide, player); }

bool guideMayRun(const Guide_tigger& guide, const GuidePlayer& player) {
    return grown(guide, player) && allied(guide, player) && player.generals >= guide.need_general_num &&
           std::ranges::all_of(guide.activity_ids, player.hasActivity) &&
           std::ranges::all_of(guide.item_ids, player.hasItem) &&
           std::ranges::all_of(guide.general_ids, player.hasGeneral);
}

std::vector<const Guide_tigger*> triggeredGuides() {
    std::vector<const Guide_tigger*> guides;
    for (const Guide_tigger& guide : g_data->guide_tigger) guides.push_back(&guide);
    // Lower numbers come first, and guides of equal priority keep their table order.
    std::ranges::stable_sort(guides, {}, &Guide_tigger::priority);
    return guides;
}

bool passedOver(const GuideSteps& step, int feature, int map) {
    // Without an open window no step is skipped, even if its list names the current map.
    return feature != 0 &&
           std::ranges::any_of(step.skip_game_features, [&](int f) { return f == feature || f == map; });
}

}  // namespace data
