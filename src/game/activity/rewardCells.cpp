/*
 * Builds the cells and the window in which activities list their rewards. The constructor of
 * LoginItemView fills the whole cell from one Rung. A tap on the claim button hands the cell to
 * the caller's function, which can then call markClaimed, as the cell doesn't change its own state
 * on a tap.
 */
#include "game/activity/rewardCells.h"

#include "core/localization.h"
#include "data/tables.h"
#include "kit/RewardRow.h"
#include "kit/rewardStrip.h"
#include "kit/rewards.h"
#include "state/format.h"

LoginItemView::LoginItemView(const Rung& rung, std::function<void(LoginItemView&)> claim) {
    struct Words {
        const char *caption, *unit, *notYet;
    };
    // Indexed by Kind, so the rows must keep the order of that enum.
    constexpr Words byKind[] = {{"actLogin", "day", "commonAwardGet"},
                                {"actCharge", "gold", "commonAwardGet"},
                                {"actConsume", "gold", "commonAwardGet"},
                                {"actLogin", "day", "commonAwardNo"},
                                {"actCharge", "fundNumExt", "commonAwardNo"}};
    const Words& words = byKind[rung.kind];
    const std::string threshold = gameTools::groupedCount(rung.threshold);
    // Progress stops at the threshold: a count of 25 for a threshold of 10 shows "10/10". The
    // inner max keeps the upper bound from falling below 0, which std::clamp doesn't allow.
    const long long shown = std::clamp<long long>(rung.count, 0, std::max(rung.threshold, 0));

    LoadUI("Cumulative_main1_list1");
    setName("rung_" + std::to_string(rung.threshold));
    setText("Text_caption", g_tr(words.caption));
    setText("Text_threshold", threshold + g_tr(words.unit));
    setText("Text_progress", gameTools::groupedCount(shown) + "/" + threshold);
    ui("Panel_arrows").setVisible(showRewardStrip(ui<ListView>("ListView_rewards"), rung.rewards));

    // Exactly one of these three is visible, and claimed wins over reached.
    ui("Panel_claimed").setVisible(rung.claimed);
    ui("btn_claim").setVisible(!rung.claimed && rung.reached);
    ui("btn_notYet").setVisible(!rung.claimed && !rung.reached);
    ui<Button>("btn_notYet").setCaption(g_tr(words.notYet));
    regBtnCallback("btn_claim", [this, claim = std::move(claim)] { claim(*this); });
}

void LoginItemView::markClaimed() {
    ui("btn_claim").setVisible(false);
    ui("Panel_claimed").setVisible(true);
}

AwardList::AwardList(std::span<const data::DropTriple> dropGroups) {
    loadUI("turntable_resources_main");
    closeOn("mask");
    for (const data::DropTriple& reward : dropGroups) ui<ListView>("ListView_1").append(RewardRow::promised(reward));
}
