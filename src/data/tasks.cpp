/*
 * Looks up VIP levels, advisor targets and power rankings in the tables of g_data. Each call
 * searches the rows anew, so no state is kept here, but g_data has to be set first. For the
 * advisor, advisorTarget supplies a target, advisorPercent relates a value to it, and advisorGrade
 * judges the lowest of such percentages. The surpassed percentages come from the power table
 * alone, not from other players.
 */
#include "data/tasks.h"

#include <cmath>

#include "data/tables.h"

namespace data {
namespace {
const Power* powerAt(int mainCityLevel) {
    const auto row = std::ranges::find(g_data->power, mainCityLevel, &Power::level);
    return row == g_data->power.end() ? nullptr : &*row;
}

// The limits apply before the cast, so even a huge share fits an int and gives 99.
int surpassed(double share) { return static_cast<int>(std::clamp(share * 100, 1.0, 99.0)); }

HintKind kindOf(const Secretary& hint) {
    return hint.type <= 2 ? HintKind::troops : hint.type <= 5 ? HintKind::generals : HintKind::research;
}
}  // namespace

VipPoints vipPoints(int vipLevel, int points) {
    // At the top, min keeps this on the last level: level 12 looks up 12, not 13.
    const Vip* next = g_data->vip.find(std::min(vipLevel + 1, topVip));
    const int needed = next ? next->vip_exp : 0;
    return {vipLevel >= topVip ? needed : points, needed};
}

std::optional<int> signInPoints(int vipLevel, bool vipActive, int streakDay) {
    // A streak beyond day 7 keeps the points of day 7, so day 9 looks up 7.
    for (const Vip_Exp_Daily& row : g_data->vip_exp_daily)
        if (row.vip_level == vipLevel && (row.if_vip_actived > 0) == vipActive &&
            row.continue_sign_days == std::min(streakDay, 7))
            return row.vipexp;
    return {};
}

std::vector<const Vip_Privilege*> vipPrivileges(int vipLevel) {
    std::vector<const Vip_Privilege*> privileges;
    for (const Vip_Privilege& row : g_data->vip_privilege)
        if (row.vip_lv == vipLevel) privileges.push_back(&row);
    std::ranges::stable_sort(privileges, std::greater(), &Vip_Privilege::privilege_type);
    return privileges;
}

int vipPrivilege(int vipLevel, int kind) {
    for (const Vip_Privilege& row : g_data->vip_privilege)
        if (row.vip_lv == vipLevel && row.privilege_type == kind) return row.buff_num;
    return 0;
}

std::optional<double> advisorTarget(int group, int mainCityLevel) {
    for (const Score& row : g_data->score)
        if (row.target_group == group && row.level == mainCityLevel) return row.score;
    return {};
}

int advisorPercent(double value, double target) {
    if (target <= 0) return 100;
    return static_cast<int>(std::floor(std::min(value / target, 1.0) * 100));
}

int advisorGrade(int lowestPercent) { return lowestPercent >= 70 ? 1 : lowestPercent > 50 ? 2 : 3; }

std::vector<const Secretary*> advisorHints(int group, int mainCityLevel, HintKind kind) {
    std::vector<const Secretary*> hints;
    for (const Secretary& hint : g_data->secretary)
        if (hint.target_group == group && hint.level == mainCityLevel && hint.condition != 0 && kindOf(hint) == kind)
            hints.push_back(&hint);
    return hints;
}

int surpassedByPower(double power, int mainCityLevel) {
    const Power* row = powerAt(mainCityLevel);
    // Twice the row's power counts as 100%: with 100000 in the row, a power of 150000 gives 75.
    return row ? surpassed(power / (row->power * 2.0)) : 1;
}

int surpassedToday(double gain, int mainCityLevel) {
    const Power* row = powerAt(mainCityLevel);
    if (!row) return 1;
    // The step up from the row before counts as 100%: between 400000 and 500000, a gain of 25000
    // gives 25. The first row is measured from 250000.
    const Power* before = g_data->power.find(row->id - 1);
    return surpassed(std::max(gain, 1.0) / (row->power - (before ? before->power : 250000)));
}

}  // namespace data
