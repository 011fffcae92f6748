/*
 * Holds the pages for an account's first days and the window that switches between them. The pages
 * derive the account's day from its creation time, pick the table steps for that day and join them
 * with the progress in g_activityData. A claim on a gift or recharge rung dispatches
 * NewbieShowTip, on which the window works out its tab marks anew. The spending page instead
 * follows changes of its model.
 */
#include "game/activity/newbiePages.h"
#include "kit/rewardStrip.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/activities.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/activity/ActivityMode.h"
#include "game/activity/ActivityTab.h"
#include "game/activity/activityPages.h"
#include "game/activity/rewardCells.h"
#include "kit/cellRows.h"
#include "state/ActivityData.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using Id = data::ActivityId;

long long accountCreated() {
    const auto player = g_PlayerMode->GetData();
    return player ? player->create_time : 0;
}

// The player's progress in the period of these steps; empty without progress.
template <class Entry, class Step>
Entry entryOf(const Model<std::vector<Entry>>& model, const std::vector<const Step*>& steps) {
    // The emptiness check must come before back(). The last step's period stands for the whole
    // list, so callers have to pass steps of a single period. A default Entry reads as nothing
    // spent and nothing claimed.
    if (!model.held() || steps.empty()) return {};
    const auto found = std::ranges::find(*model.held(), steps.back()->period, &Entry::period);
    return found == model.held()->end() ? Entry{} : *found;
}

data::CostProgress spendingOn(int accountDay) {
    const NewbieConsume spent = entryOf(g_activityData->newbieConsume, data::costSteps(accountDay));
    // The callback returns the flag stored for a step, or 0 if there is none; contains() is asked
    // first because at() throws for a missing key.
    return data::costProgress(accountDay, spent.gem,
                              [&](int step) { return spent.flag.contains(step) ? spent.flag.at(step) : 0; });
}

// The last step stays visible after its claim, so its flag tells whether all are claimed.
bool claimedAllSteps(int accountDay) {
    const data::Act_newbie_cost* step = spendingOn(accountDay).step;
    return step && entryOf(g_activityData->newbieConsume, data::costSteps(accountDay)).flag.contains(step->id);
}

std::size_t daysReached() {
    const auto info = g_playerInfoData->GetData();
    return info ? info->newbie_login.size() : 0;
}

std::vector<int> daysClaimed() {
    const auto login = g_activityData->newbieLogin.held();
    return login ? login->flag : std::vector<int>{};
}

// Makes the action of a rung's button: claim the reward and show it.
auto claimBy(void (*request)(int, const ActivityMode::Done&), int id, std::vector<data::DropTriple> rewards) {
    // The outer lambda copies its values, since the button keeps it after claimBy() has returned.
    // The inner one only refers to them and to the rung, so it must run before `request` returns.
    return [=](LoginItemView& rung) {
        request(id, [&](const Value&) {
            rung.markClaimed();
            AwardsToast::show(rewards);
            g_gameCommon->dispatchEvent(Consts::CustomEvent::NewbieShowTip);
        });
    };
}

}  // namespace

NewbiePage::NewbiePage(std::string_view layout, int activityId)
    : ActivityPage(layout, activityId), created_(accountCreated()) {}

int NewbiePage::accountDay() const { return data::accountDay(g_clock->getCurServerTime(), created_); }

// Passes `ended` on only while the period still runs. The recharge page rebuilds itself from that
// callback and comes back here, so a callback for a period already over could set off one rebuild
// after another.
void NewbiePage::showEnd(std::int64_t end, const char* caption, std::function<void()> ended) {
    const bool runs = end > g_clock->getCurServerTime();
    setText("Text_end", g_tr(runs ? caption : "actOver"));
    ui("Text_time").setVisible(runs);
    countDownTo(end, {}, runs ? std::move(ended) : nullptr);
}

// ---- gifts and recharge

NewbieLogin::NewbieLogin(Kind kind)
    : NewbiePage("Cumulative_main1", kind == gifts ? Id::newbieSign : Id::newbieRecharge), kind_(kind) {
    update();
    // Player info changes for many reasons; comparing the login lists keeps the rungs from being
    // rebuilt for the others. The recharge page doesn't depend on logins and ignores the event.
    g_playerInfoData->changed.on(life(), [this](const PlayerInfo& now, const PlayerInfo& before) {
        if (kind_ == gifts && now.newbie_login != before.newbie_login) update();
    });
    whenCaughtUp([this] { update(); });
}

void NewbieLogin::update() {
    ListView& list = ui<ListView>("ListView_rungs");
    refill(list, [&] { kind_ == gifts ? listGifts(list) : listRecharge(list); });
}

void NewbieLogin::listGifts(ListView& list) {
    setText("Text_info", g_tr("newbieLoginInfo"));
    showEnd(data::signEnd(created_), "actEnd");
    const auto reached = static_cast<long long>(daysReached());
    const std::vector<int> claimed = daysClaimed();
    for (const data::Act_newbie_sign& row : g_data->act_newbie_sign) {
        // Row ids serve as day numbers: with 3 days reached, rows 1 to 3 are open and row 4 is
        // closed.
        const bool open = row.id <= reached;
        // The count on display is at least 1, even while no login is recorded, but `open` uses the
        // real number. A claim is only believed for an open row.
        const LoginItemView::Rung rung{LoginItemView::newbieLogin,
                                       row.id,
                                       std::max(reached, 1LL),
                                       open,
                                       open && std::ranges::count(claimed, row.id) > 0,
                                       contentsOf(row.drop)};
        auto claim = claimBy(ActivityMode::newbieLoginReward, row.id, rung.rewards);
        list.append(std::make_shared<LoginItemView>(rung, std::move(claim)));
    }
}

void NewbieLogin::listRecharge(ListView& list) {
    // The last second of a period still belongs to it.
    showEnd(data::rechargeEnd(created_, accountDay()), "newbieActOver", [this] { later(1.5, [this] { update(); }); });
    const auto steps = data::rechargeSteps(accountDay());
    // Has to precede the next line, because entryOf() looks only at what the model already holds.
    g_activityData->newbieCharge.RequestData();
    const NewbieCharge charged = entryOf(g_activityData->newbieCharge, steps);
    for (const data::Act_newbie_recharge* row : steps) {
        const int price = row->recharge_price;
        // The flags of this activity hold prices, whereas the claim request below takes the row's
        // id.
        const bool claimed = std::ranges::count(charged.flag, price) > 0;
        // For a price of 100, an open rung with 60 gems charged shows 60. Once claimed it shows
        // the full 100, whatever the charged amount is.
        const LoginItemView::Rung rung{LoginItemView::newbieCharge, price,   claimed ? price : charged.gem,
                                       charged.gem >= price,        claimed, contentsOf(row->drop)};
        auto claim = claimBy(ActivityMode::newbieChargeReward, row->id, rung.rewards);
        list.append(std::make_shared<LoginItemView>(rung, std::move(claim)));
        // Each step overwrites the text, so the last step's description remains.
        setText("Text_info", g_tr(row->desc));
    }
}

// ---- spending

NewbieCost::NewbieCost() : NewbiePage("Consumption_main1", Id::newbieCost) {
    showEnd(data::costEnd(created_), "actEnd");
    actOn("btn_claim", [this] {
        // The rewards are copied at the press, because update() replaces `rewards_` with those of
        // the step shown next, and that may happen before the toast appears.
        ActivityMode::newbieConsumeReward(step_, [won = rewards_](const Value&) { AwardsToast::show(won); });
    });
    g_activityData->newbieConsume.changed.on(life(), [this](auto&, auto&) { update(); });
    update();
}

void NewbieCost::update() {
    const data::CostProgress progress = spendingOn(accountDay());
    // Without a current step the page shows the row with id 1 as a preview. The button stays dim
    // then, since its condition asks for progress.step and not for this fallback.
    const data::Act_newbie_cost* step = progress.step ? progress.step : g_data->act_newbie_cost.find(1);
    if (!step) return;
    step_ = step->id;
    // Needed beside the step itself, because the last step is still delivered after its claim and
    // would otherwise look open.
    const bool over = claimedAllSteps(accountDay());
    setText("Text_step", g_tr(over ? "newbieCostOver" : "newbieCostStep"));
    setText("Text_threshold", gameTools::groupedCount(step->cost_price));
    setText("Text_progress", gameTools::groupedCount(progress.left) + "/" + gameTools::groupedCount(step->cost_price));
    ui<LoadingBar>("LoadingBar_1").setPercent(progress.percent);
    // Lit only for a real step that is unclaimed and paid for in full: with a cost of 500, 300
    // spent shows "300/500" and leaves it dim.
    ui<Button>("btn_claim").setBright(progress.step && !over && progress.left >= step->cost_price);
    rewards_ = contentsOf(step->drop);
    showRewardStrip(ui<ListView>("ListView_rewards"), rewards_);
}

// ---- the window of these activities

ActServerView::ActServerView(int tab) {
    loadUI("activity_main");
    closeOn("btn_close");
    for (const int id : {Id::newbieSign, Id::newbieRecharge, Id::newbieCost})
        ui<ListView>("ListView_tabs").append(std::make_shared<ActivityTab>(id, [this, id] { select(id); }));
    listen(Consts::CustomEvent::NewbieShowTip, [this](auto&&...) { showTip(); });
    // Tabs count from 1, and numbers outside 1 to 3 are pulled to the nearest end: 0 opens the
    // gifts, 9 the spending page. The sum relies on the three ids being consecutive in this order.
    select(Id::newbieSign + std::clamp(tab, 1, 3) - 1);
}

void ActServerView::select(int activityId) {
    for (const NodePtr& row : ui<ListView>("ListView_tabs").rows()) {
        // The cast holds because the constructor puts nothing but ActivityTab into this list.
        auto& tab = static_cast<ActivityTab&>(*row);
        tab.setChosen(tab.activityId() == activityId);
    }
    ui("container").removeChildren();
    ui("container").add(ActivityMainLayer::createSubActivityLayer(activityId, {}));
    // Runs after the page is built, because building the recharge page requests the progress that
    // the marks are computed from.
    showTip();
}

void ActServerView::showTip() {
    const int day = data::accountDay(g_clock->getCurServerTime(), accountCreated());
    const auto steps = data::rechargeSteps(day);
    const std::vector<int> charged = entryOf(g_activityData->newbieCharge, steps).flag;
    const auto unclaimed = [&](const auto* step) { return !std::ranges::count(charged, step->recharge_price); };

    // With 3 days reached and 2 claimed, a gift is waiting and the mark shows.
    ui<ActivityTab>("tab_2001").setMarks(daysClaimed().size() < daysReached());
    ui<ActivityTab>("tab_2002").setMarks(!charged.empty() && std::ranges::any_of(steps, unclaimed));
    // A full bar isn't enough, as the last step stays in place after its claim; the second check
    // takes the mark away.
    ui<ActivityTab>("tab_2003").setMarks(spendingOn(day).percent == 100 && !claimedAllSteps(day));
}
