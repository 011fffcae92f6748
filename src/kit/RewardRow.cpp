#include "kit/RewardRow.h"

#include "kit/DropItemView.h"
#include "state/format.h"

RewardRow::RewardRow(const data::DropTriple& reward, std::string_view text) {
    LoadUI("task_rewards_item");
    auto* icon = ui("bg_rewards").make<DropItemView>(reward);
    icon->setCountEnabled(false);
    icon->enableTip();
    icon->setScale(ui("bg_rewards").width() / icon->width());
    icon->setPosition(ui("bg_rewards").width() / 2, ui("bg_rewards").height() / 2);
    ui<Label>("text").setText(text.empty() ? icon->getName() : text);
    ui<Label>("Text_3").setText("+" + gameTools::shortCount(reward.num));
}
