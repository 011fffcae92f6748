/*
 * Fills a reward row with icon, text and a shortened amount; promised builds the same row and then
 * overwrites the amount.
 */
#include "kit/RewardRow.h"

#include "kit/icons.h"
#include "state/format.h"

RewardRow::RewardRow(const data::DropTriple& reward, std::string_view text) {
    LoadUI("task_rewards_item");
    DropItemView* icon = showIcon(ui("bg_rewards"), reward);
    // The amount has a label of its own, so the icon doesn't repeat it.
    icon->setCountEnabled(false);
    ui<Label>("text").setText(text.empty() ? icon->getName() : text);
    ui<Label>("Text_3").setText("+" + gameTools::shortCount(reward.num));
}

NodePtr RewardRow::promised(const data::DropTriple& reward) {
    const auto row = std::make_shared<RewardRow>(reward);
    row->setText("Text_3", gameTools::groupedCount(reward.num));
    return row;
}
