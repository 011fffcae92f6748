/*
 * Fills three simple activity pages. ActDropView asks the server and fills itself when the reply
 * comes, while ShareLayer takes its content from the activity table and the player's data at once.
 * ActivityAreaLimitView only loads its layout.
 */
#include "game/activity/smallPages.h"

#include "core/localization.h"
#include "data/activities.h"
#include "data/tables.h"
#include "game/activity/ActivityMode.h"
#include "game/activity/rewardCells.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/rewardStrip.h"
#include "state/PlayerInfoData.h"
#include "state/format.h"
#include "state/money.h"

ActDropView::ActDropView() : ActivityPage("Strange_main1", data::ActivityId::npcDrop) {
    const auto fetch = [this] { ActivityMode::npcDrop([this](const Value& reply) { show(reply["activity"]); }); };
    // The same request is registered here for later and sent once right away, so show may run
    // several times and has to set everything anew.
    whenCaughtUp(fetch);
    fetch();
}

void ActDropView::show(const Value& activity) {
    // A reply without the activity leaves the page as it was.
    if (!activity.isObject()) return;
    const Value settings = ActivityMode::settingsOf(activity);
    setText("Text_title", settings["name"].text());
    setText("Text_memo", settings["memo"].text());
    countDownTo(activity["end_time"].integer());

    const auto drops = settings["npc"]["drop"].as<std::vector<data::DropTriple>>();
    if (drops.empty()) return;
    // Only the first drop is shown as the chest. Its name goes into the text, and the contents
    // come from its row in the item table; without a row the list isn't touched.
    const DropItemView* dropped = showIcon(ui("Panel_item"), drops.front());
    setText("Text_drop", g_tr("actDrop", {{"item", dropped->getName()}}));
    if (const data::Item* item = g_data->item.find(dropped->getConfigId()))
        showRewardStrip(ui<ListView>("ListView_rewards"), contentsOf(item->drop));
}

ActivityAreaLimitView::ActivityAreaLimitView() : ActivityPage("activity4_mian8", data::ActivityId::region) {}

ShareLayer::ShareLayer() : ActivityPage("share_main", data::ActivityId::share) {
    constexpr int gem = 10700;
    const auto info = g_playerInfoData->GetData();
    setText("Text_rule", g_tr("shareRule") + (info && info->facebook_share_count > 0 ? g_tr("shareDoneTip") : ""));

    long long gems = 0;
    auto& items = ui<Panel>("Panel_items");
    if (const data::Activity* row = g_data->activity.find(data::ActivityId::share))
        for (const data::DropTriple& reward : gameTools::getDropGroupByDropIdArray(row->drop)) {
            // Gem rewards are added up to one number, so 50 and 100 show as 150. Each other reward
            // gets its own cell.
            if (reward.id == gem)
                gems += reward.num;
            else
                items.make<RewardItemView>(reward);
        }
    setText("Text_gems", gameTools::groupedCount(gems));
    // Has to follow the loop, as only then is it known whether there is a reward other than gems.
    items.setVisible(!items.children().empty());
    items.arrange();
    ui<Panel>("Panel_awards").arrange();
    actOn("btn_share", [] { g_airBox->show("facebook share invalid on windows"); });
}
