// The controllers "award", "mission" and "target": rewards for logins and for tasks.
#include "core/Consts.h"
#include "data/prices.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/controllers.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "standin/siege/spoils.h"

namespace standin {
namespace {

// Hands out the gifts for time online and for signing in, and the rewards of missions and targets.
// Each reward handler finds the player's record, refuses if the reward is not due, gives the goods
// and notes that they were taken. Online gifts and sign-in days are taken in record order, because
// the first record with status 0 is the next one. Missions and targets pair a player's record with
// a table row that holds the conditions and the drop. A daily task can also be swapped for a
// price.
void giveTriples(Call& call, const Json& triples) {
    for (const Json& triple : triples) give(call, {triple[0], triple[1], triple[2]});
}

void doGetOnlineAward(Call& call) {
    Json& gifts = call.change("PlayerOnlineAward");
    Json* gift = findBy(gifts, "status", 0);
    if (!gift) throw Refused{alreadyTaken};
    // A gift that started at 1000 and lasts 300 can be taken from 1300 on.
    if (numberIn(*gift, "time_start") + numberIn(*gift, "online_award_duration") > call.now) throw Refused{notDone};
    giveTriples(call, (*gift)["award_item"]);
    (*gift)["status"] = 1;
    // The wait for the next gift begins when this one is taken. The search must follow the status
    // change, or it would find the same gift again.
    if (Json* next = findBy(gifts, "status", 0)) (*next)["time_start"] = call.now;
}

void doGetSignAward(Call& call) {
    Json& days = call.change("PlayerSignAward");
    Json* day = findBy(days, "status", 0);
    const std::int64_t midnight = lastMidnight(call.now);
    Json& lord = call.change("Player");
    // sign_date holds the midnight of the day of the last claim, so an equal value means that
    // today's gift is gone.
    if (!day || numberIn(lord, "sign_date") >= midnight) throw Refused{alreadyTaken};
    giveTriples(call, (*day)["award_item"]);
    (*day)["status"] = 1;
    (*day)["get_award_time"] = call.now;
    lord["sign_date"] = midnight;  // the client offers the next gift 24 hours later
    lord["sign_times"] = numberIn(lord, "sign_times") + 1;
    // sign_times has already been raised, so today's claim counts towards the points.
    const auto points = data::signInPoints(int(numberIn(lord, "vip_level")), buff(call.player, "vip_active").value > 0,
                                           int(numberIn(lord, "sign_times")));
    if (points) give(call, {Consts::DropType::Resource, 10000 + 100 * Consts::AllCurrencyType::VipExp, *points});
}

void getMissionReward(Call& call) {
    // The client sends the id of the player's record. The table row is found through the record's
    // mission_id.
    Json* mission = findBy(call.change("PlayerMission"), "id", call.number("current_id"));
    const data::Mission* row = mission ? g_data->mission.find(numberIn(*mission, "mission_id")) : nullptr;
    // Only a complete task pays out, and the new status set below keeps it from paying twice. A
    // missing record leaves row null, so the status is not read then.
    if (!row || numberIn(*mission, "status") != taskStatus::complete) throw Refused{notDone};
    giveDrops(call, row->drop);
    const bool main = data::isMainTask(row->mission_type);
    (*mission)["status"] = int(main ? taskStatus::allFinished : taskStatus::finished);
    if (main) settle(call.player, call.now);  // begins the next main task
}

// Replaces a task by another one of the same kind.
void refreshDailyMission(Call& call) {
    constexpr int price = 110;
    Json* mission = findBy(call.change("PlayerMission"), "id", call.number("current_id"));
    const data::Mission* row = mission ? g_data->mission.find(numberIn(*mission, "mission_id")) : nullptr;
    // A main task or one whose reward was taken cannot be replaced. A complete one with an untaken
    // reward can.
    if (!row || data::isMainTask(row->mission_type) || numberIn(*mission, "status") == taskStatus::finished)
        throw Refused{alreadyTaken};
    std::vector<const data::Mission*> kind;
    for (const data::Mission& other : g_data->mission)
        if (other.mission_type == row->mission_type) kind.push_back(&other);
    const auto at = static_cast<std::size_t>(std::ranges::find(kind, row) - kind.begin());
    // Takes the next row in table order and wraps around: with 5 rows, index 4 is followed by 0. A
    // kind with a single row gets the same task again.
    const data::Mission& next = *kind[(at + 1) % kind.size()];
    const data::Amount cost = data::priceOf(price).value();
    // Payment comes before the letter and the update, so a refusal here leaves the task as it was.
    pay(call, cost.currency, cost.num);
    // This must run before the update, which overwrites the status. row still describes the old
    // task.
    if (numberIn(*mission, "status") == taskStatus::complete)
        sendUntaken(call, row->drop, "换下的每日任务已经完成，奖励随信送上。");
    // The record's own id stays, so the client can go on using the same current_id for the new
    // task.
    mission->update({{"mission_id", next.id},
                     {"current_mission_number", 0},
                     {"max_mission_number", next.mission_number},
                     {"status", int(taskStatus::started)}});
}

// The alliance's task of the week.
void showGuildMission(Call& call) {
    if (numberIn(call.player["Guild"], "id") <= 0) throw Refused{noAlliance};
    call.data = {{"guildMission", siege::weeklyTask(call.player)}};
}

void getTargetAward(Call& call) {
    Json* target = findBy(call.change("PlayerTarget"), "id", call.number("current_id"));
    const data::Target* row = target ? g_data->target.find(numberIn(*target, "target_id")) : nullptr;
    // Past target_end_time even a reached target pays nothing.
    if (!row || numberIn(call.player["PlayerInfo"], "target_end_time") <= call.now) throw Refused{alreadyTaken};
    if (numberIn(*target, "current_value") < row->target_value) throw Refused{notDone};
    // A missing or zero sub_day counts as day 1.
    const int day = std::max(1, static_cast<int>(numberIn(call.player["PlayerInfo"], "sub_day")));
    // The target is noted by its table row's id, not the record's id. The note has to be in place
    // before settleTargets runs.
    call.player.hidden["targetsTaken"].push_back(row->id);
    call.data = {{"drop", asRecords(giveDrops(call, {data::targetDrop(*row, day)}))}};
    settleTargets(call.player, call.now);
}

}  // namespace

void addAward(Methods& methods) {
    methods["award/doGetOnlineAward"] = doGetOnlineAward;
    methods["award/doGetSignAward"] = doGetSignAward;
}

void addMission(Methods& methods) {
    methods["mission/getMissionReward"] = getMissionReward;
    methods["mission/refreshDailyMission"] = refreshDailyMission;
    methods["Guild_Mission/showGuildMission"] = showGuildMission;
    methods["target/getTargetAward"] = getTargetAward;
}

}  // namespace standin
