/*
 * Fills the growth fund page: the purchase panel, the list of level rewards, and the bar with a
 * chest for each number of buyers. Each change of the fund data runs updateView, which rebuilds
 * list and chests from the tables and the claimed state. Purchases and claims only send a request
 * and show its success; they don't touch the widgets, so the page relies on the `changed` signal
 * to be redrawn.
 */
#include "game/activity/ActivityFundLayer.h"

#include "core/localization.h"
#include "data/activities.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "kit/HelpInfoBox.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerGrownFundData.h"
#include "state/format.h"
#include "state/money.h"

namespace {

// Sent to the server as the `type` of a claim, so the values 1 and 2 must stay.
enum Ladder { byLevel = 1, byNumber };

long long price() {
    constexpr int fundCost = 601;
    return data::priceOf(fundCost).value_or(data::Amount{}).num;
}

std::vector<data::DropTriple> rewardsOf(int drop) { return gameTools::getDropGroupByDropIdArray({drop}, 1); }

std::string claimCaption(bool claimed) { return g_tr(claimed ? "commonAwardGeted" : "commonAwardGet"); }

}  // namespace

ActivityFundLayer::ActivityFundLayer() : ActivityPage("fund_main1", data::ActivityId::growthFund) {
    constexpr int help = 12;
    actOn("btn_help", [] { HelpInfoBox::show(help); });
    actOn("btn_buy", [this] { offerPurchase(); });
    setText("Text_price", gameTools::groupedCount(price()));
    playOn(ui("Image_banner"), "Effect_ChengZhangJiJing", "Effect_ChengZhangJiJingBeiJingFX");
    playOn(ui("btn_buy"), "Effect_AnNiuSaoGuangOne");
    showFeature();
    // Draws what is available now, then follows changes for as long as the page lives. Without
    // data, the lists stay unfilled until the first change.
    if (const auto fund = g_playerGrownFundData->GetData()) updateView(*fund);
    g_playerGrownFundData->changed.on(life(), [this](const PlayerGrowth& fund, auto&) { updateView(fund); });
}

// Turns a number of buyers into an x position. Fill, marker, chests and feature all rest on
// growthBar, so they line up: at a share of 0.25, a bar 600 wide gives 150 and a fill of 25
// percent.
double ActivityFundLayer::alongBar(long long buyers) const {
    return ui("LoadingBar_1").width() * data::growthBar(buyers);
}

// Depends on the tables alone, so the constructor calls it once and updateView doesn't repeat it.
// Without its row the panel is hidden.
void ActivityFundLayer::showFeature() {
    constexpr int featuredRow = 3, featuredGeneral = 2010501;
    const data::Growth_Number_reward* row = g_data->growth_number_reward.find(featuredRow);
    Node& feature = ui("Panel_feature");
    feature.setVisible(row);
    if (!row) return;
    feature.setPosition(alongBar(row->number), feature.position().y);
    if (const auto rewards = rewardsOf(row->drop); !rewards.empty()) showIcon(ui("Panel_featureIcon"), rewards.front());
    if (const data::General* general = g_data->general.find(featuredGeneral))
        setPicture("Image_general", general->general_big_icon);
}

void ActivityFundLayer::updateView(const PlayerGrowth& fund) {
    ui("Panel_purchase").setVisible(fund.buy == 0);
    ui("Text_bought").setVisible(fund.buy != 0);
    showLevels();
    showChests(fund);
}

void ActivityFundLayer::showLevels() {
    ListView& list = ui<ListView>("ListView_levels");
    const int level = g_PlayerBuildMode->getMainCityBuilding_lv();
    std::optional<int> firstOpen;
    refill(list, [&] {
        for (const data::Growth_Level_reward& row : g_data->growth_level_reward) {
            const bool claimed = g_playerGrownFundData->checkIsGetedLvAward(row.id);
            // Taken before the cell is appended, so the count is this row's index: with two
            // claimed rows ahead it is 2. "Open" means unclaimed here, even if the level isn't
            // reached yet.
            if (!claimed && !firstOpen) firstOpen = list.count();
            Node& cell = *list.append(stage::loadLayout("fund_list1"));
            cell.setName("level_" + std::to_string(row.level));
            cell.get<Label>("Text_level")
                .setText(g_tr("fundLevelType") + std::to_string(row.level) + g_tr("fundLevelExt"));
            const auto rewards = rewardsOf(row.drop);
            if (!rewards.empty()) {
                showIcon(cell.get("Panel_icon"), rewards.front(), {.count = false});
                cell.get<Label>("Text_count").setText(gameTools::groupedCount(rewards.front().num));
            }
            auto& button = cell.get<Button>("btn_claim");
            button.setCaption(claimCaption(claimed));
            // The purchase isn't checked here: a player without the fund may press the button, and
            // claim() then offers it to him.
            button.setEnabled(!claimed && level >= row.level);
            actOn(button, [this, id = row.id, rewards] {
                if (claim(byLevel, id)) openWindow<TaskAwardAlertLayer>(rewards);
            });
        }
    });
    constexpr int inSight = 5;
    // Scrolls so that two earlier rows stay above the next unclaimed one: index 7 shows row 5,
    // while index 4 doesn't scroll. If all are claimed, the last row is the goal; an empty list
    // gives -1 and is left alone.
    if (const int next = firstOpen.value_or(list.count() - 1); next >= inSight) list.showRow(next - 2, 0.5);
}

void ActivityFundLayer::showChests(const PlayerGrowth& fund) {
    const auto& rows = g_data->growth_number_reward;
    // Stops at the last row's number, which must therefore be the largest: 1200 buyers with a last
    // row of 1000 are shown as 1000.
    const long long buyers = rows.empty() ? 0 : std::min<long long>(fund.total_num, rows.back().number);
    ui<LoadingBar>("LoadingBar_1").setPercent(data::growthBar(buyers) * 100);
    ui("Panel_marker").setPosition(alongBar(buyers), ui("Panel_marker").position().y);
    setText("Text_buyers", gameTools::groupedCount(buyers));

    Node& chests = ui("Panel_chests");
    // This runs on each update, so the old chests have to go first.
    chests.removeChildren();
    for (const data::Growth_Number_reward& row : rows) {
        const bool claimed = g_playerGrownFundData->checkIsGetedNumAward(row.id);
        Node& chest = *chests.add(stage::loadLayout("fund_chest"));
        chest.setName("chest_" + std::to_string(row.id));
        // Centres the chest on its mark on the bar.
        chest.setAnchor(0.5, 0);
        chest.setPosition(alongBar(row.number), 0);
        chest.get<Label>("Text_number").setText(gameTools::groupedCount(row.number));
        auto& picture = chest.get<Image>("Image_chest");
        picture.setPath(claimed ? "activity/chest_open.png" : "activity/chest_closed.png");
        if (!claimed && row.number <= buyers) playOn(picture, "Effect_ChengZhangJiJingBaoXiang");
        // The handler refers to the row inside the table, not to a copy, so the table must not be
        // reloaded while the page is open.
        actOn(chest, [this, &row] { openChest(row); });
    }
}

void ActivityFundLayer::offerPurchase() {
    const auto fund = g_playerGrownFundData->GetData();
    // Checked again at the time of the tap, as the fund may have been bought since the page was
    // drawn.
    if (!fund || fund->buy != 0) return;
    // Captures nothing, so the answer to the dialog doesn't depend on this page.
    const auto buy = [](long long) {
        if (g_vhHttp->ask("activity/growthBuy")) toast("fundBuySuccessTip");
    };
    g_msgBox->showConsume(price(), g_tr("fundBuyTip"), buy, {}, g_tr("fundBuy"));
}

// Opens for every chest, so the player can also look into one that he can't claim yet or has
// already emptied; then only the button is disabled.
void ActivityFundLayer::openChest(const data::Growth_Number_reward& row) {
    const auto fund = g_playerGrownFundData->GetData();
    const bool claimed = g_playerGrownFundData->checkIsGetedNumAward(row.id);
    const auto rewards = rewardsOf(row.drop);
    const auto take = [this, id = row.id, rewards] {
        if (claim(byNumber, id)) AwardsToast::show(rewards);
    };
    openWindow<TaskAwardAlertLayer>(
        rewards, TaskAwardAlertLayer::Options{bound(take), fund && fund->total_num >= row.number && !claimed,
                                              claimCaption(claimed)});
}

// True only if the server granted the reward, so callers show it only then. Without the fund it
// offers the purchase and returns false at once; the claim isn't repeated after buying.
bool ActivityFundLayer::claim(int type, int id) {
    if (g_playerGrownFundData->checkIsBuy())
        return g_vhHttp->ask("activity/growthGain", {{"type", type}, {"id", id}}).ok;
    g_msgBox->confirm(g_tr("fundGetAwardTip"), bound([this] { offerPurchase(); }));
    return false;
}
