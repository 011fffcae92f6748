// Tasks, shops, activities and games of the grown account.
#include "data/tables.h"
#include "standin/accounts/grown.h"
#include "standin/activities.h"
#include "standin/morning.h"

namespace standin::grown {
namespace {

// Puts the account in the middle of its daily life: tasks at several stages, awards partly taken,
// shops used, and games and studies under way. The helpers build single records from tables or
// fixed values, and addErrands() stores them in the player. Times are offsets from now, so the
// account looks equally fresh whenever it is made. The generals must be there first, because the
// arena picks three of them by their place in the list.
Json missions(const Player& player, std::int64_t now) {
    using taskStatus::started, taskStatus::complete, taskStatus::finished;
    struct Task {
        int id, reached, status;
    };
    // One number for each task: how far it has come, written as current_mission_number. The
    // statuses are mixed so that unfinished, complete and finished tasks appear side by side.
    constexpr Task tasks[] = {{1133, 0, started},      {5003, 64, started}, {5013, 2, complete},
                              {5024, 50000, complete}, {5033, 12, started}, {5043, 10, finished},
                              {5053, 3, started},      {5063, 3, complete}, {5073, 0, started}};
    Json list = Json::array();
    for (const Task& task : tasks) {
        const data::Mission* row = g_data->mission.find(task.id);
        // A task that the table does not know is left out, so the list may be shorter than this
        // one.
        if (!row) continue;
        // Main tasks get an empty date, the others the date of now.
        list.push_back(taskRecord(player, *row, data::isMainTask(row->mission_type) ? "" : dateText(now)));
        // Replaces what taskRecord() set for these fields. The record's own id is 7000 more than
        // the task's, so task 1133 has record 8133.
        list.back().update({{"id", 7000 + task.id}, {"current_mission_number", task.reached}, {"status", task.status}});
    }
    return list;
}

// Takes the first seven rows of the table, or fewer if it is shorter. Three days are signed and
// the rest are open.
Json signAwards(std::int64_t now) {
    Json list = Json::array();
    for (const data::Sign_Award& row : g_data->sign_award) {
        if (list.size() == 7) break;
        // The size before the new entry is the day's number, counted from 0. Days 0, 1 and 2 were
        // signed three, two and one days ago, so none has been signed today.
        const int signedDays = 3, number = static_cast<int>(list.size());
        list.push_back({{"id", row.id},
                        {"award_item", triples(row.drop, mainLevel)},
                        {"status", number < signedDays ? 1 : 0},
                        {"get_award_time", number < signedDays ? now - (signedDays - number) * day : 0}});
    }
    return list;
}

// Awards with id 1 and 2 are taken. The waiting time of the others comes from the table and counts
// from a minute ago, the same start for the whole list.
Json onlineAwards(std::int64_t now) {
    Json list = Json::array();
    for (const data::Online_Award& row : g_data->online_award)
        list.push_back({{"id", row.id},
                        {"status", row.id <= 2 ? 1 : 0},
                        {"time_start", now - 60},
                        {"online_award_duration", row.get_time},
                        {"award_item", triples(row.drop, mainLevel)}});
    return list;
}

// The next free turn is two hours away, so the pub opens with the wait still running.
Json pub(std::int64_t now) {
    return {{"generals", {2003401, 2005501, 2008201}}, {"next_free_time", now + 2 * hour}, {"pay_day_counter", 1}};
}

// Needs at least five generals, as it takes the first, the second and the fifth. The round lasts
// 30 days, of which 10 are over, and the daily reset ran 8 hours ago.
Json arena(const Json& generals, std::int64_t now) {
    return {
        {"score", 420},
        {"duel_rank_id", 5},
        {"prev_duel_rank_id", 5},
        {"general_1", generals[0]["general_id"]},
        {"general_2", generals[1]["general_id"]},
        {"general_3", generals[4]["general_id"]},
        {"daily_score", 405},
        {"current_day_match_times", 1},
        {"current_day_gain_id", 1},
        {"current_day_buy_times", 0},
        {"free_search_times_per_day", 4},
        {"gain_daily_award_date", now - day},
        {"award_exec_date", now - 8 * hour},
        {"daily_award_status", 0},
        {"daily_reset_exec_date", now - 8 * hour},
        {"round_info", {{"status", 1}, {"start_time", now - 10 * day}, {"end_time", now + 20 * day}}},
    };
}

void addGames(Player& player, std::int64_t now) {
    // The last turn was an hour ago and the record is 30 days old, in keeping with an account in
    // mid-game.
    player["PlayerLotteryInfo"] = {{"id", 1},
                                   {"player_id", player.id},
                                   {"free_times", 2},
                                   {"current_position", 6},
                                   {"last_date", now - hour},
                                   {"coin_num", 12400},
                                   {"jade_num", 35},
                                   {"draw_card_id", 0},
                                   {"create_time", now - 30 * day}};
    // No card game is open. The two orders are texts that hold an empty list, not lists
    // themselves.
    player["PlayerDrawCard"] = {
        {"id", 1},     {"chest_type_id", 1},      {"is_start", 0}, {"card_order", "[]"}, {"open_order", "[]"},
        {"status", 0}, {"create_time", now - day}};
}

}  // namespace

// Must run after addCity(), which supplies the generals for the arena.
void addErrands(Player& player, std::int64_t now) {
    player["PlayerMission"] = missions(player, now);
    // The list is emptied and the taken targets are noted before settleTargets() runs, so that it
    // starts from this state. Target 3 is left out of the taken ones on purpose of having a gap:
    // they need not form an unbroken row.
    player["PlayerTarget"] = Json::array();
    player.hidden["targetsTaken"] = {1, 2, 4, 5};
    settleTargets(player, now);
    player["PlayerSignAward"] = signAwards(now);
    player["PlayerOnlineAward"] = onlineAwards(now);
    player["PlayerShop"] = {{{"shop_id", 1001}, {"num", 1}}, {{"shop_id", 2005}, {"num", 2}}};
    // The assignment yields the stored record, so stockMarket() is handed the market in the
    // player, with its counter already at 1.
    stockMarket(player["PlayerMarket"] = {{"counter", 1}}, now);
    // The two reward lists differ in form: num_reward holds numbers, level_reward holds texts.
    player["PlayerGrowth"] = {
        {"buy", 1}, {"total_num", 820}, {"num_reward", {1, 2}}, {"level_reward", {"1", "2", "3", "4", "5"}}};
    player["PlayerNewbieActivityLogin"] = {{"flag", {1, 2}}};
    player["PlayerNewbieActivityCharge"] = {{{"period", 1}, {"gem", 600}, {"flag", {"60"}}}};
    // The flag is an object here, with the key "1", while in the charge record above it is a list
    // of texts.
    player["PlayerNewbieActivityConsume"] = {{{"period", 1}, {"gem", 900}, {"flag", {{"1", 1}}}}};
    // Work began 1200 seconds ago, which is less than the time of any single item in the list. The
    // items show three different statuses.
    player["PlayerMill"] = {{"begin_time", now - 1200},
                            {"num", 5},
                            {"item_ids",
                             {{{"item_id", 30102}, {"second", 1800}, {"status", 1}},
                              {{"item_id", 30301}, {"second", 1800}, {"status", 1}},
                              {{"item_id", 30501}, {"second", 3600}, {"status", 2}},
                              {{"item_id", 30201}, {"second", 1800}, {"status", 0}}}}};
    player["PlayerPub"] = pub(now);
    // The first place has a study of four hours with one hour gone. The second is empty, but is
    // still listed, with zeros.
    player["PlayerStudy"] = {
        {{"position", 1},
         {"type", 2},
         {"gain_exp", 4800},
         {"start_time", now - hour},
         {"end_time", now + 3 * hour},
         {"general_id", 20022}},
        {{"position", 2}, {"type", 0}, {"gain_exp", 0}, {"start_time", 0}, {"end_time", 0}, {"general_id", 0}}};
    // Reads the generals from the player's own record, so the arena shows generals that the
    // account really has.
    player["PkPlayerInfo"] = arena(player["PlayerGeneral"], now);
    player["PlayerCitybattleDonate"] = {{"button1_counter", 2}, {"button2_counter", 0}, {"button3_counter", 1}};
    addGames(player, now);
}

}  // namespace standin::grown
