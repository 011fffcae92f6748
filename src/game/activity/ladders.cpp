/*
 * Runs three reward ladders with one page class. A constant Ladder supplies what differs: the
 * texts, the requests and the counter to read. fetch() asks for the state and build() turns the
 * reply into rungs; a claim marks its rung and then fetches again.
 */
#include "game/activity/ladders.h"

#include "core/localization.h"
#include "data/activities.h"
#include "doors/frame.h"
#include "game/activity/ActivityMode.h"
#include "game/activity/replies.h"
#include "game/activity/rewardCells.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"

// `count` is a pointer to a member, so build() can read either counter with the same line: `days`
// for logins, `gem` for the other two.
struct LadderPage::Ladder {
    int activityId;
    LoginItemView::Kind kind;
    const char *info, *progress;
    long long activity::Progress::*count;
    void (*fetch)(const ActivityMode::Done&);
    void (*claim)(int threshold, const ActivityMode::Done&);
};

namespace {

using namespace ActivityMode;
using Id = data::ActivityId;
using activity::Progress;

constexpr LadderPage::Ladder logins{Id::loginLadder, LoginItemView::login, "actLoginInfo", "login",
                                    &Progress::days, loginCharge,          loginReward};
constexpr LadderPage::Ladder purchases{
    Id::rechargeLadder, LoginItemView::charge, "actChargeInfo", "charge", &Progress::gem, charge, chargeReward};
constexpr LadderPage::Ladder spending{
    Id::consumeLadder, LoginItemView::consume, "actConsumeInfo", "charge", &Progress::gem, consume, consumeReward};

}  // namespace

LoginRewardView::LoginRewardView() : LadderPage(logins) {}
MoreChargeView::MoreChargeView() : LadderPage(purchases) {}
WaistView::WaistView() : LadderPage(spending) {}

// The page keeps a reference to the ladder, which must therefore outlive it; the constants above
// last for the whole run.
LadderPage::LadderPage(const Ladder& ladder) : ActivityPage("Cumulative_main1", ladder.activityId), ladder_(ladder) {
    setText("Text_info", g_tr(ladder.info));
    whenCaughtUp([this] { fetch(); });
    fetch();
}

void LadderPage::fetch() {
    ladder_.fetch(bound([this](const Value& reply) { build(reply); }));
}

void LadderPage::build(const Value& reply) {
    const Value record = reply["activity"];
    // A reply without a record changes nothing, so rungs from an earlier reply stay visible.
    if (!record.isObject()) return;
    const auto progress = reply[ladder_.progress].as<Progress>();
    const long long count = progress.*ladder_.count;
    ListView& list = ui<ListView>("ListView_rungs");
    refill(list, [&] {
        for (const auto& [threshold, prize] : settingsOf(record)["reward"].as<activity::Prizes>())
            list.append(std::make_shared<LoginItemView>(
                LoginItemView::Rung{ladder_.kind, threshold, count, count >= threshold, progress.claimed(threshold),
                                    prize.drop},
                [this, threshold = threshold, won = prize.drop](LoginItemView&) { claim(threshold, won); }));
    });
    // At the end only the login ladder loses its rungs; the other two keep theirs on display.
    countDownTo(record["end_time"].integer(), {}, [this, &list] {
        if (ladder_.kind == LoginItemView::login) list.clear();
    });
}

void LadderPage::claim(int threshold, const std::vector<data::DropTriple>& rewards) {
    // The lambda refers to this call's parameters, so it may only run before the claim request
    // returns.
    ladder_.claim(threshold, [&](const Value&) {
        toast("fetchSucess");
        AwardsToast::show(rewards);
        // Marks the old rung as claimed, because the new list may be late or never come.
        ui<LoginItemView>("rung_" + std::to_string(threshold)).markClaimed();
        // Comes last, because rebuilding the list can destroy the rung whose closure owns
        // `rewards`.
        fetch();
    });
}
