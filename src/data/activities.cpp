/*
 * Answers questions about activities from the tables in g_data: which are listed without the
 * server, which ladder steps are open, when ladders end and how far a player has come. Nothing
 * here keeps state; callers pass in times, counts and claims. accountDay gives the day number by
 * which the step functions filter, and costProgress walks the steps that costSteps finds for that
 * day.
 */
#include "data/activities.h"

#include <algorithm>
#include <limits>

#include "data/tables.h"

namespace data {
namespace {

constexpr long long secondsADay = 86400;

// Both bounds are inclusive: open_date 2 and close_date 4 match days 2, 3 and 4. The pointers lead
// into the table and last only as long as its rows.
template <class Row>
std::vector<const Row*> stepsOn(const Table<Row>& table, int day) {
    std::vector<const Row*> steps;
    for (const Row& row : table)
        if (row.open_date <= day && day <= row.close_date) steps.push_back(&row);
    return steps;
}

}  // namespace

std::vector<int> ownActivities(const OwnActivities& state) {
    std::vector<int> own;
    if (state.targetsRun) own.push_back(ActivityId::sevenDayTargets);
    if (state.firstRechargeOpen) own.push_back(ActivityId::firstRecharge);
    if (state.newServer)
        own.insert(own.end(), {ActivityId::newbieSign, ActivityId::newbieRecharge, ActivityId::newbieCost});
    for (const Activity& row : g_data->activity) {
        constexpr int kPermanent = 1;
        if (row.date_type != kPermanent) continue;
        if (row.id == ActivityId::growthFund && state.growthFundFinished) continue;
        if (row.id == ActivityId::share && state.region == "zhcn") continue;
        own.push_back(row.id);
    }
    return own;
}

int showOrder(int activity) {
    const Activity* row = g_data->activity.find(activity);
    return row ? row->show_order : std::numeric_limits<int>::max();
}

// Rounds up, so 86400 seconds after creation is still day 1 and 86401 is day 2. The minimum of one
// second keeps the result at 1 when `now` is not after `created`.
int accountDay(long long now, long long created) {
    return static_cast<int>((std::max(now - created, 1LL) + secondsADay - 1) / secondsADay);
}

std::vector<const Act_newbie_recharge*> rechargeSteps(int accountDay) {
    return stepsOn(g_data->act_newbie_recharge, accountDay);
}

std::vector<const Act_newbie_cost*> costSteps(int accountDay) { return stepsOn(g_data->act_newbie_cost, accountDay); }

long long signEnd(long long created) {
    // The days of this activity begin at midnight in China, wherever the server is.
    constexpr long long kChina = 8 * 3600;
    // The remainder is the time since midnight in China. With seven rows, an account made at 10:00
    // there ends 6 days and 14 hours after its creation.
    return created - (created + kChina) % secondsADay +
           static_cast<long long>(g_data->act_newbie_sign.size()) * secondsADay;
}

long long rechargeEnd(long long created, int accountDay) {
    int last = 0;
    for (const auto* step : rechargeSteps(accountDay)) last = std::max(last, step->close_date);
    return created + last * secondsADay;
}

long long costEnd(long long created) {
    int last = 0;
    for (const Act_newbie_cost& step : g_data->act_newbie_cost) last = std::max(last, step.close_date);
    return created + last * secondsADay;
}

CostProgress costProgress(int accountDay, long long spent, const std::function<int(int)>& claims) {
    CostProgress progress{.left = spent};
    bool open = false;
    for (const Act_newbie_cost* step : costSteps(accountDay)) {
        const int times = claims(step->id);
        progress.left -= static_cast<long long>(step->cost_price) * times;
        // Stops at the first unclaimed step, so this must run before `open` changes; if all are
        // claimed, the last one stays. With 250 spent and prices 100 (claimed once) and 300, 150
        // is left and percent becomes 50.
        if (!open) progress.step = step;
        open = open || times == 0;
    }
    if (progress.step && progress.step->cost_price > 0)
        progress.percent = static_cast<int>(std::clamp(progress.left * 100 / progress.step->cost_price, 0LL, 100LL));
    return progress;
}

bool growthFundFinished(std::size_t levelClaims, std::size_t numberClaims) {
    return levelClaims == g_data->growth_level_reward.size() && numberClaims == g_data->growth_number_reward.size();
}

// The last row counts as the full bar, which relies on the rows ascending by number.
double growthBar(long long players) {
    const auto& steps = g_data->growth_number_reward;
    const int full = steps.empty() ? 0 : steps.back().number;
    return full > 0 ? std::clamp(static_cast<double>(players) / full, 0.0, 1.0) : 0;
}

int targetDrop(const Target& target, int day) {
    if (day <= 1) return target.drop.empty() ? 0 : target.drop.front();
    const int later[] = {target.drop_2, target.drop_3, target.drop_4, target.drop_5, target.drop_6, target.drop_7};
    // Day 2 reads index 0; day 7 and later days read index 5, drop_7.
    return later[std::min(day, 7) - 2];
}

bool lastTargets(int day) { return g_data->target.empty() || day >= g_data->target.back().open_time; }

}  // namespace data
