/*
 * Compares the growth fund's claimed rewards with the reward tables to tell what is claimed and
 * what can be claimed. Each check is false while there is no fund data.
 */
#include "state/PlayerGrownFundData.h"

#include "data/activities.h"
#include "data/tables.h"
#include "state/PlayerBuildMode.h"

bool PlayerGrownFundData::checkIsBuy() {
    const Ptr fund = GetData();
    return fund && fund->buy == 1;
}

bool PlayerGrownFundData::checkIsGetedLvAward(int id) {
    const Ptr fund = GetData();
    return fund && std::ranges::count(fund->level_reward, id) > 0;
}

bool PlayerGrownFundData::checkIsGetedNumAward(int id) {
    const Ptr fund = GetData();
    return fund && std::ranges::count(fund->num_reward, id) > 0;
}

// Only the number rewards depend on `buy`; the level rewards are tested against the main city's
// level either way. With 120 buyers, an unclaimed row of number 100 counts.
bool PlayerGrownFundData::checkIsHaveAward() {
    const Ptr fund = GetData();
    if (!fund) return false;
    const auto forBuyers = [&](const data::Growth_Number_reward& row) {
        return row.number <= fund->total_num && !std::ranges::count(fund->num_reward, row.id);
    };
    if (fund->buy != 0 && std::ranges::any_of(g_data->growth_number_reward, forBuyers)) return true;

    const int level = g_PlayerBuildMode->getMainCityBuilding_lv();
    return std::ranges::any_of(g_data->growth_level_reward, [&](const data::Growth_Level_reward& row) {
        return row.level <= level && !std::ranges::count(fund->level_reward, row.id);
    });
}

bool PlayerGrownFundData::isFinished() {
    const Ptr fund = GetData();
    // Passes only how many rewards of each sort are claimed, not which ones.
    return fund && data::growthFundFinished(fund->level_reward.size(), fund->num_reward.size());
}
