/*
 * Turns rewards into icons of a horizontal list, the first ones at once and the rest through the
 * list's own filling, and looks up the contents of drop rows for such lists.
 */
#include "kit/rewardStrip.h"

#include "data/tables.h"
#include "kit/icons.h"

RewardItemView::RewardItemView(const data::DropTriple& reward) { showIcon(LoadUI("Cumulative_main1_list2"), reward); }

bool showRewardStrip(ListView& strip, std::span<const data::DropTriple> rewards) {
    constexpr std::size_t atOnce = 20;  // more icons than any strip is wide; the rest is added later
    strip.clear();
    for (const data::DropTriple& reward : rewards.first(std::min(atOnce, rewards.size())))
        strip.append(std::make_shared<RewardItemView>(reward));
    // Of 50 rewards 30 are left for later, and index 0 is then the 21st. The function keeps its
    // own copy of them, because a span doesn't keep the caller's data alive.
    if (rewards.size() > atOnce)
        strip.fill(static_cast<int>(rewards.size() - atOnce),
                   [rest = std::vector(rewards.begin() + atOnce, rewards.end())](int index) {
                       return std::make_shared<RewardItemView>(rest[index]);
                   });
    const bool scrolls = strip.content().width() > strip.width();
    strip.setScrollable(scrolls);
    return scrolls;
}

std::vector<data::DropTriple> contentsOf(const data::Ints& dropIds) {
    std::vector<data::DropTriple> contents;
    // Ids without a row in the table are skipped.
    for (const int id : dropIds)
        if (const data::Drop* drop = g_data->drop.find(id))
            for (const data::DropEntry& entry : drop->drop_data) contents.push_back({entry.type, entry.id, entry.num});
    return contents;
}
