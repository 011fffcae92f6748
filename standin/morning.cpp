/*
 * Runs the daily renewal of a player when the stored date differs from today's: rewards left from
 * the last visit go out by mail, then daily tasks, donation counters, market, shop and free uses
 * start afresh. The passes over the tasks build on one another: settle marks the finished ones,
 * their rewards are collected, and then the same rows are set back to zero. Days on which the
 * player stayed away are not made up one by one.
 */
#include "standin/morning.h"

#include "data/settings.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/alliances.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "standin/siege/spoils.h"

namespace standin {
namespace {

// One letter carries the rewards of the finished daily tasks together. Main tasks are left out,
// because renewDay doesn't reset them.
void sendEarnedByTasks(Call& call) {
    std::vector<int> drops;
    for (const Json& mission : call.player["PlayerMission"]) {
        const data::Mission* row = g_data->mission.find(numberIn(mission, "mission_id"));
        if (row && !data::isMainTask(row->mission_type) && numberIn(mission, "status") == taskStatus::complete)
            drops.insert(drops.end(), row->drop.begin(), row->drop.end());
    }
    sendUntaken(call, drops, "此前完成的每日任务尚有奖励未领，现一并送上。");
}

// Whether the lord has what the deed of a daily task needs.
bool isPossible(const Player& player, int deed) {
    switch (deed) {
        case deed::heal:
            return levelOf(player, m_BuildOriginType::hospital) > 0;
        case deed::makeTraps:
            return levelOf(player, m_BuildOriginType::workshop) > 0;
        case deed::donate:
            return static_cast<double>(numberIn(player.blocks.at("Player"), "level")) >=
                   data::setting(data::Setting::guild_donate_lv_open);
        default:
            return true;
    }
}

}  // namespace

void renewDay(Call& call) {
    const std::string today = dateText(call.now);
    const Json last = std::exchange(call.player.hidden["tasksOfDay"], today);
    if (last == today) return;
    const Json week = weekNumber(call.now);
    // Stands before the check for a first visit, so that a new account, which has no week stored
    // yet, also begins a hunt.
    if (std::exchange(call.player.hidden["week"], week) != week) siege::beginHunt(call.player);
    if (last.is_null()) return;

    settle(call);  // the player's armies may have ended a task since their last visit
    // Has to run before the loop below sets the status to 0, or finished tasks could no longer be
    // told apart.
    sendEarnedByTasks(call);
    sendDonationChests(call, last);
    for (Json& mission : call.change("PlayerMission"))
        if (!data::isMainTask(static_cast<int>(numberIn(mission, "mission_type"))))
            mission.update({{"current_mission_number", 0}, {"status", 0}, {"date_limit", today}});
    addDailyTasks(call.player, call.now);
    call.change("PlayerCitybattleDonate") = {{"button1_counter", 0}, {"button2_counter", 0}, {"button3_counter", 0}};
    Json& market = call.change("PlayerMarket");
    stockMarket(market, call.now);
    market["counter"] = 0;
    call.change("PlayerShop") = Json::array();
    call.change("PlayerInfo")
        .update({{"bowl_type1_cnt_cur_day", 0}, {"sacrifice_flag", 1}, {"sacrifice_free_flag", 1}});
    renewGifts(call);
    refillStore(call);
    riseInAlliance(call);
    siege::callOfficers(call);
}

void addDailyTasks(Player& player, std::int64_t now) {
    for (const data::Mission& row : g_data->mission) {
        // The id has to end in 2: 1012 qualifies, 1013 doesn't.
        const bool firstOfKind = !data::isMainTask(row.mission_type) && row.id % 10 == 2;
        if (!firstOfKind || !isPossible(player, row.mission_type)) continue;
        if (findBy(player["PlayerMission"], "mission_type", row.mission_type)) continue;
        player["PlayerMission"].push_back(taskRecord(player, row, dateText(now)));
    }
}

}  // namespace standin
