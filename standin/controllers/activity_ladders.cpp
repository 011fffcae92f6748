// The ladders of rewards in the controller "activity": the operator's three, and those of a new server.
#include "core/localization.h"
#include "data/activities.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/post.h"

namespace standin {
namespace {

using Id = data::ActivityId;

// Describes a ladder once for showing, claiming, reminding and handing out what is left. The
// thresholds must rise, because tellOfLadders searches them with upper_bound and a threshold's
// position is the rung that sets its reward.
struct Ladder {
    int activityId;
    // `progress` names the object in the answer and `field` the number inside it. claim also reads
    // the threshold asked for from the request's parameter called `field`.
    const char *progress, *field;
    // A plain function pointer, so the lambdas put here can't capture anything and must find all
    // they need in the call.
    long long (*count)(Call&);
    std::vector<int> thresholds;
};

Ladder logins() {
    return {
        Id::loginLadder, "login", "days", [](Call& call) { return numberIn(roundOf(call), "days"); }, {1, 2, 3, 5, 7}};
}
// Nobody can pay here. Each day counts as if the lord had bought gems for one more step.
Ladder purchases() {
    // Being static, the array can be indexed in the lambda below without a capture, which a
    // function pointer wouldn't allow.
    static constexpr int steps[] = {60, 300, 1000, 3000, 6000};
    const auto bought = [](Call& call) -> long long {
        // The day is clamped to 1 to 5 before it serves as an index: day 0 counts as 60 gems, day
        // 3 as 1000 and day 9 still as 6000.
        return steps[std::clamp<long long>(numberIn(roundOf(call), "days"), 1, std::ssize(steps)) - 1];
    };
    return {Id::rechargeLadder, "charge", "gem", bought, {std::begin(steps), std::end(steps)}};
}
// gemsSpent runs on across rounds, so what stood there before the round is subtracted. With 900
// before and 1500 now, 600 count, which reaches the thresholds 100 and 500.
Ladder spending() {
    const auto spent = [](Call& call) {
        return numberIn(call.player.hidden, "gemsSpent") - numberIn(roundOf(call), "spentBefore");
    };
    return {Id::consumeLadder, "charge", "gem", spent, {100, 500, 1000, 2000, 4000}};
}

Drops rewardOf(const Ladder& ladder, int rung) {
    const int own = ladder.activityId == Id::loginLadder      ? 52003
                    : ladder.activityId == Id::rechargeLadder ? 52005
                                                              : 52002;
    Drops rewards = {{2, own, 1 + rung}, {2, 20801 + rung, 3}, {2, 20201 + rung, 2},  {2, 20701, 5 * (1 + rung)},
                     {2, 22501, rung},   {2, 40105, 5 * rung}, {1, 10700, 100 * rung}};
    // Rung 0 keeps three entries and rung 4 all seven. The cut also removes the entries that would
    // have an amount of 0 on rung 0. With a sixth threshold, resize would append empty entries, so
    // the list above must grow along with the ladder.
    rewards.resize(3 + static_cast<std::size_t>(rung));
    return rewards;
}

// Turns a missing list into an empty array, so that the client is sent [] and not null. The
// reference leads into the round, which is how claim's entry is kept.
Json& claimedOf(Call& call, const Ladder& ladder) {
    Json& claimed = openRound(call)[std::to_string(ladder.activityId)];
    return claimed.is_null() ? claimed = Json::array() : claimed;
}

// The ladder is a template argument, so that each instance is an ordinary handler taking only the
// call.
template <Ladder (*which)()>
void show(Call& call) {
    const Ladder ladder = which();
    Json rewards = Json::object();
    int rung = 0;
    for (const int threshold : ladder.thresholds)
        rewards[std::to_string(threshold)]["drop"] = asTriples(rewardOf(ladder, rung++));
    call.data = {{"activity", activityRecord(call, ladder.activityId, {{"reward", rewards}})},
                 {ladder.progress, {{ladder.field, ladder.count(call)}, {"flag", claimedOf(call, ladder)}}}};
}

template <Ladder (*which)()>
void claim(Call& call) {
    const Ladder ladder = which();
    // The number must be a threshold itself and not merely one that was reached: on the login
    // ladder 4 is refused even after five days.
    const auto rung = std::ranges::find(ladder.thresholds, call.number(ladder.field));
    if (rung == ladder.thresholds.end() || *rung > ladder.count(call)) throw Refused{requirementMissing};
    claimOnce(claimedOf(call, ladder), *rung);
    // The distance from the first threshold is the rung that show used for the same threshold, so
    // the reward given is the one displayed.
    for (const auto& reward : rewardOf(ladder, static_cast<int>(rung - ladder.thresholds.begin()))) give(call, reward);
}

// ---- the ladders of a new server

void newbieLoginReward(Call& call) {
    const data::Act_newbie_sign* row = g_data->act_newbie_sign.find(call.number("days"));
    // The entries of newbie_login are counted, so three of them open days 1 to 3 in whatever order
    // they are claimed.
    if (!row || row->id > std::ssize(call.player["PlayerInfo"]["newbie_login"])) throw Refused{requirementMissing};
    claimOnce(call.change("PlayerNewbieActivityLogin")["flag"], row->id);
    giveDrops(call, row->drop);
}

void newbieChargeReward(Call& call) {
    const data::Act_newbie_recharge* row = g_data->act_newbie_recharge.find(call.number("id"));
    Json* entry = row ? findBy(call.change("PlayerNewbieActivityCharge"), "period", row->period) : nullptr;
    if (!entry || numberIn(*entry, "gem") < row->recharge_price) throw Refused{requirementMissing};
    // Claims are noted by price within the entry of the row's period, so two rows of one period
    // need different prices.
    claimOnce((*entry)["flag"], row->recharge_price);
    giveDrops(call, row->drop);
}

void newbieConsumeReward(Call& call) {
    const data::Act_newbie_cost* row = g_data->act_newbie_cost.find(call.number("id"));
    Json* entry = row ? findBy(call.change("PlayerNewbieActivityConsume"), "period", row->period) : nullptr;
    if (!entry) throw Refused{requirementMissing};
    // Here "flag" is an object from a row's id to the number of its claims. The lambda also serves
    // costProgress, which needs to know the steps already taken.
    const auto claims = [entry](int step) {
        return static_cast<int>(numberIn((*entry)["flag"], std::to_string(step).c_str()));
    };
    if (claims(row->id) > 0) throw Refused{alreadyTaken};
    const int age = data::accountDay(call.now, numberIn(call.player["Player"], "create_time"));
    const data::CostProgress progress = data::costProgress(age, numberIn(*entry, "gem"), claims);
    // The row asked for must be the step at which costProgress now stands, so no step can be
    // skipped, and the gems left over for that step must cover its price.
    if (progress.step != row || progress.left < row->cost_price) throw Refused{requirementMissing};
    (*entry)["flag"][std::to_string(row->id)] = 1;
    giveDrops(call, row->drop);
}

}  // namespace

// Gathers the rewards of rungs reached but not claimed on all three ladders. It doesn't mark them
// as claimed; that is left to the caller.
Drops untakenSteps(Call& call) {
    Drops left;
    for (const Ladder& ladder : {logins(), purchases(), spending()}) {
        const Json& claimed = claimedOf(call, ladder);
        for (int rung = 0; const int threshold : ladder.thresholds) {
            const Drops rewards = rewardOf(ladder, rung++);
            if (threshold <= ladder.count(call) && !isClaimed(claimed, threshold))
                left.insert(left.end(), rewards.begin(), rewards.end());
        }
    }
    return left;
}

void tellOfLadders(Call& call) {
    constexpr int untilReminded = 180;  // seconds in which most players look there themselves
    Json& round = roundOf(call);
    if (call.now < numberIn(round, "begun") + untilReminded) return;
    // Holds for each ladder how many rungs were reached at the last look, so that a rung is
    // mentioned once and not at every call.
    Json& told = round["told"];
    std::string waiting;
    for (const Ladder& ladder : {logins(), purchases(), spending()}) {
        const std::string id = std::to_string(ladder.activityId);
        // Counts the thresholds at or below the progress: 4 days on {1, 2, 3, 5, 7} give 3.
        const auto reached =
            std::ranges::upper_bound(ladder.thresholds, ladder.count(call)) - ladder.thresholds.begin();
        // A ladder is named only if a rung has been added since the last look and fewer rungs are
        // claimed than reached. A lord who has already taken everything hears nothing.
        if (reached > numberIn(told, id.c_str()) && reached > std::ssize(claimedOf(call, ladder)))
            waiting += "「" + g_tr(g_data->activity.find(ladder.activityId)->activity_name) + "」";
        told[id] = reached;
    }
    if (!waiting.empty()) sendNote(call, "活动" + waiting + "有奖励可领：点城中右上的「活动」，在左侧便能找到。");
}

void addActivityLadders(Methods& methods) {
    methods["activity/login"] = show<logins>;
    methods["activity/loginReward"] = claim<logins>;
    methods["activity/charge"] = show<purchases>;
    methods["activity/chargeReward"] = claim<purchases>;
    methods["activity/consume"] = show<spending>;
    methods["activity/consumeReward"] = claim<spending>;
    methods["activity/newbieLoginReward"] = newbieLoginReward;
    methods["activity/newbieChargeReward"] = newbieChargeReward;
    methods["activity/newbieConsumeReward"] = newbieConsumeReward;
}

}  // namespace standin
