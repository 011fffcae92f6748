/*
 * Keeps gift ladders, weekly rounds and seven-day targets in step with the clock and the lord's
 * deeds. settleActivities does this every other second and renewGifts once a day, while
 * countNewbieSpending follows a purchase. What the client sees lies in the player's blocks; marks
 * of what was paid, told or closed lie in `hidden`, so that nothing is given twice. Rounds have no
 * timer: roundOf closes an expired one and begins the next when it is asked. When a period, a
 * round or the week of targets ends, rewards that were reached but not taken are gathered for a
 * mail.
 */
#include "standin/activities.h"

#include "data/activities.h"
#include "data/tables.h"
#include "standin/post.h"

namespace standin {
namespace {

constexpr int activityOver = 10092;

long long levelsLearnt(const Json& sciences) {
    long long levels = 0;
    // The last two digits of the id are the level: 10103 and 20205 together count as 3 + 5 = 8.
    for (const Json& science : sciences) levels += numberIn(science, "science_id") % 100;
    return levels;
}

// The lord's progress with a target of that type.
long long reached(Player& player, int type) {
    using namespace m_BuildOriginType;
    // Generals from the start don't count as progress. Five generals give 2, and fewer than three
    // give 0, not a negative number.
    constexpr int firstGenerals = 3;
    const auto done = [&](int deed) { return numberIn(player.hidden["deeds"], std::to_string(deed).c_str()); };
    const auto count = [&](const char* block) { return static_cast<long long>(player[block].size()); };
    switch (type) {
        case 1:
        case 5:
            return levelOf(player, mainCity);
        case 2:
            return levelOf(player, gold);
        case 3:
            return numberIn(player["Player"], "level");
        case 4:
            return std::max(count("PlayerGeneral") - firstGenerals, 0LL);
        case 6:
            return numberIn(player["Player"], "monster_lv");
        case 7:
            return done(deed::train);
        case 8:
            return levelsLearnt(player["PlayerScience"]);
        case 9:
            return count("PlayerMasterSkill");
        case 10:
        case 11:
            return done(deed::advance);
        case 12:
            return done(deed::donate);
        case 13:
            return done(deed::buyInStore);
        case 14:
            return done(deed::helpAllies);
        case 15:
            return done(deed::heal);
        case 16:
            return done(deed::makeTraps);
        case 17:
            return numberIn(player["Player"], "vip_level");
        case 18:
            return levelOf(player, tower);
        case 19:
            // Being in an alliance counts as 1, being in none as 0.
            return numberIn(player["Guild"], "id") > 0;
        default:
            return 0;
    }
}

int ageOf(Call& call) { return data::accountDay(call.now, numberIn(call.player["Player"], "create_time")); }

// Both conditions must hold: a server from number 9 on, and a lord of the level that the setting
// asks for.
bool seesGiftsOfNewServer(const Call& call) {
    constexpr int newServers = 9;
    const Json& lord = call.player["Player"];
    return numberIn(lord, "server_id") >= newServers &&
           numberIn(lord, "level") >= data::setting(data::Setting::act_server_open_lv);
}

// Tells in words which page holds a gift, because the button that leads there glows for all of its pages alike.
void tellOfGift(Call& call, const std::string& page) {
    sendNote(call, "一份开服赠礼已备好：点城中右上的「开服」，再选左侧的「" + page + "」，便可领取。");
}

// A new server's gifts come in periods; `runs` is 0 after the last. Gifts that were ready when a period ended and never
// taken follow by mail.
void closePeriod(Call& call, int runs) {
    const long long before = numberIn(call.player.hidden, "giftPeriod");
    if (before == runs) return;
    // Noted at once, so that later calls in the same period return early and the mail goes out
    // only once.
    call.player.hidden["giftPeriod"] = runs;
    // Gathers the steps that were paid for and not claimed. With 300 gems and steps of 100, 300
    // and 500, of which 100 is claimed, only the gift for 300 is left. Without an entry for the
    // old period there is nothing to gather.
    const Json* entry = findBy(call.player["PlayerNewbieActivityCharge"], "period", before);
    std::vector<int> drops;
    for (const data::Act_newbie_recharge& row : g_data->act_newbie_recharge)
        if (entry && row.period == before && row.recharge_price <= numberIn(*entry, "gem") &&
            !isClaimed((*entry)["flag"], row.recharge_price))
            drops.insert(drops.end(), row.drop.begin(), row.drop.end());
    sendUntaken(call, drops, "上一期开服充值已结束，尚未领取的赠礼现一并送上。");
}

// Nobody can pay here. So on a new server each day counts as if the lord had bought gems for one more step of the
// period's ladder.
void countNewbieRecharge(Call& call) {
    if (!seesGiftsOfNewServer(call)) return;
    const int age = ageOf(call);
    const auto steps = data::rechargeSteps(age);
    // Stands before the return for an empty ladder, because that is just when the last period ends
    // and its gifts must be sent.
    closePeriod(call, steps.empty() ? 0 : steps.front()->period);
    if (steps.empty()) return;
    const int period = steps.back()->period, daysOfIt = age - steps.front()->open_date;
    // One step for each day, held at the last one. In a period that opened on day 8, day 10 gives
    // index 2, the third step.
    const long long bought = steps[std::min<std::size_t>(daysOfIt, steps.size() - 1)]->recharge_price;
    const Json* before = findBy(call.player["PlayerNewbieActivityCharge"], "period", period);
    // The count only rises within a period, and the block is marked as changed only when it does.
    if (!before || numberIn(*before, "gem") < bought) {
        Json& periods = call.change("PlayerNewbieActivityCharge");
        Json* entry = findBy(periods, "period", period);
        if (!entry) entry = &periods.emplace_back(Json{{"period", period}, {"flag", Json::array()}});
        (*entry)["gem"] = bought;
        call.player.hidden["untoldGift"] = true;
    }
    // The mark outlives this call. While the first gift still waits, the note is put off, and a
    // later call sends it.
    if (!call.player.hidden.contains("untoldGift") || firstGiftWaits(call.player)) return;
    call.player.hidden.erase("untoldGift");
    tellOfGift(call, "开服充值");
}

// The week of the targets is over. Rewards that were reached and never taken follow by mail.
void closeTargets(Call& call) {
    const auto targets = call.player.blocks.find("PlayerTarget");
    if (targets == call.player.blocks.end() || targets->empty()) return;
    // The drop depends on the day that the lord had reached, which is taken as 1 at least.
    const int lastDay = std::max(1, static_cast<int>(numberIn(call.player["PlayerInfo"], "sub_day")));
    std::vector<int> drops;
    for (const Json& target : *targets)
        if (const data::Target* row = g_data->target.find(numberIn(target, "target_id"));
            row && numberIn(target, "current_value") >= row->target_value)
            drops.push_back(data::targetDrop(*row, lastDay));
    // Emptied only after the drops are gathered from it. An empty list ends the next call at its
    // start, so the rewards aren't sent again.
    call.change("PlayerTarget") = Json::array();
    sendUntaken(call, drops, "七日目标已结束，尚未领取的奖励现一并送上。");
}

// "felled" holds, for each beaten monster, the time at which the next one comes in its place.
void handOutChests(Call& call) {
    // Read once, before the loop, because the times may come in any order. With 150 paid and the
    // times 300 and 200, both earn a chest and the mark ends at 300. Compared with the moving
    // mark, 200 would be lost.
    const long long paid = numberIn(call.player.hidden, "chestsUpTo");
    for (const long long felled : call.player.hidden.value("felled", Json::object())) {
        if (felled <= paid || !seesActivities(call.player)) continue;
        give(call, monstersChest);
        call.player.hidden["chestsUpTo"] = std::max(felled, numberIn(call.player.hidden, "chestsUpTo"));
    }
}

// Rewards that were reached in a round that is over, and never taken, follow by mail.
void closeRound(Call& call, std::int64_t end) {
    // An end of 0 means that there was no round yet.
    if (end == 0 || !seesActivities(call.player)) return;
    // With the clock at `end - 1`, a call of roundOf finds the old round still running and doesn't
    // close it a second time.
    Call then{call.world, call.player, call.fields, end - 1};  // as it was while the round ran
    Drops left = untakenSteps(then);
    std::ranges::copy(untakenChests(then), std::back_inserter(left));
    sendUntaken(call, asTriples(left), "上一轮活动已结束，您达成而未领取的奖励现一并送上。");
}

}  // namespace

Json& roundOf(Call& call) {
    Json& round = call.player.hidden["round"];
    // Also true for an account without a round, whose end is 0. The old round must be closed
    // before it is overwritten, since its rewards are worked out from it.
    if (const std::int64_t end = numberIn(round, "end"); end <= call.now) {
        closeRound(call, end);
        // The whole record is replaced, so marks and activity records of the old round go with it.
        // The window spans seven days, one behind and six ahead, which fits the two days of logins
        // counted at the start. Gems spent earlier are noted so that they can be left out.
        round = {{"begun", call.now},
                 {"start", call.now - day},
                 {"end", call.now + 6 * day},
                 {"days", 2},
                 {"spentBefore", numberIn(call.player.hidden, "gemsSpent")}};
    }
    return round;
}

bool seesActivities(const Player& player) { return levelOf(player, m_BuildOriginType::mainCity) >= 8; }

Json& openRound(Call& call) {
    // Refused before roundOf is asked, so that a beginner's call doesn't begin a round.
    if (!seesActivities(call.player)) throw Refused{activityOver};
    return roundOf(call);
}

Json activityRecord(Call& call, int activityId, Json settings) {
    const Json& round = roundOf(call);
    return {{"id", activityId},
            {"activity_id", activityId},
            {"activity_para", std::move(settings)},
            {"show_time", round["start"]},
            {"start_time", round["start"]},
            {"end_time", round["end"]}};
}

// The first four targets that aren't claimed are on offer. A target whose time runs out is offered anew.
bool settleTargets(Player& player, std::int64_t now) {
    constexpr std::size_t offered = 4;
    const std::int64_t end = numberIn(player["PlayerInfo"], "target_end_time");
    // After the week the list is left as it is; closeTargets empties it.
    if (end <= now) return false;
    const Json& taken = player.hidden["targetsTaken"];
    Json list = Json::array();
    for (const data::Target& row : g_data->target) {
        // Leaves the loop at the first row that isn't open yet, so the table must be sorted by
        // opening time.
        if (list.size() == offered || row.open_time > numberIn(player["PlayerInfo"], "sub_day")) break;
        if (std::ranges::count(taken, Json(row.id))) continue;
        const Json* before = findBy(player["PlayerTarget"], "id", row.id);
        // A target that is already on offer keeps its deadline. A new or expired one gets its full
        // time, cut off at the end of the week.
        const std::int64_t runsTo = before ? numberIn(*before, "date_end") : 0;
        list.push_back({{"id", row.id},
                        {"target_id", row.id},
                        {"current_value", std::min<long long>(reached(player, row.type), row.target_value)},
                        {"target_value", row.target_value},
                        {"award_status", 0},
                        {"date_end", runsTo > now ? runsTo : std::min(now + row.time, end)}});
    }
    // The list is copied into the block, not moved, because it is still needed for the comparison
    // with the old one.
    return std::exchange(player["PlayerTarget"], list) != list;
}

void countNewbieSpending(Call& call) {
    const long long spent = numberIn(call.player.hidden, "gemsSpent");
    if (spent == 0) return;
    const auto steps = data::costSteps(ageOf(call));
    if (steps.empty()) return;
    Json& periods = call.player["PlayerNewbieActivityConsume"];
    Json* entry = findBy(periods, "period", steps.back()->period);
    if (!entry) entry = &periods.emplace_back(Json{{"period", steps.back()->period}, {"flag", Json::object()}});
    const long long before = numberIn(*entry, "gem");
    if (before == spent) return;
    (*entry)["gem"] = spent;
    // Each step costs extra on top of those before it. With prices of 100, 200 and 500, 350 gems
    // leave 250, then 50, then -450, so two steps are paid.
    const auto stepsPaid = [&](long long gems) {
        return std::ranges::count_if(steps, [&](const auto* step) { return (gems -= step->cost_price) >= 0; });
    };
    // A note is sent only when another step is reached, but the block goes out whenever the sum
    // has changed.
    if (seesGiftsOfNewServer(call) && stepsPaid(spent) > stepsPaid(before)) tellOfGift(call, "开服消费");
    call.change("PlayerNewbieActivityConsume");
}

void renewGifts(Call& call) {
    const auto renew = [&](const char* block) {
        for (Json& gift : call.change(block)) gift.update({{"status", 0}, {"time_start", call.now}});
    };
    renew("PlayerOnlineAward");
    // The calendar starts again only when every gift in it has been taken.
    if (!findBy(call.player["PlayerSignAward"], "status", 0)) renew("PlayerSignAward");
    // An account that has had no round yet doesn't get one through the daily renewal.
    if (call.player.hidden.contains("round")) {
        Json& round = roundOf(call);
        round["days"] = numberIn(round, "days") + 1;
    }
    Json& logins = call.change("PlayerInfo")["newbie_login"];
    // Without one the button would glow for nothing.
    const bool isGiftLeft = logins.size() < g_data->act_newbie_sign.size();
    // Login days are numbered in a row: a list holding 1 gets 2 next. It grows no longer than the
    // table of gifts, and only while a spending period runs.
    if (isGiftLeft && !data::costSteps(ageOf(call)).empty()) logins.push_back(logins.size() + 1);

    constexpr int buyersEachDay = 100;  // made-up lords who buy the growth fund
    Json& fund = call.change("PlayerGrowth");
    fund["total_num"] = numberIn(fund, "total_num") + buyersEachDay;
}

void settleActivities(Call& call) {
    constexpr int idleBeat = 2;  // seconds between two looks
    if (call.now % idleBeat != 0) return;

    countNewbieRecharge(call);
    if (seesActivities(call.player)) tellOfLadders(call);
    handOutChests(call);

    const std::int64_t left = numberIn(call.player["PlayerInfo"], "target_end_time") - call.now;
    // Counts the days from what is left. A full week gives 7 - 6 = 1 and the last second 7 - 0 =
    // 7. Taking one second off makes the day change exactly after 24 hours.
    const long long targetDay = 7 - (left - 1) / day;
    if (left > 0 && targetDay > numberIn(call.player["PlayerInfo"], "sub_day"))
        call.change("PlayerInfo")["sub_day"] = targetDay;
    // Comes before settleTargets, which returns false once the week is over and so leaves the
    // emptied list alone.
    if (left <= 0) closeTargets(call);
    if (settleTargets(call.player, call.now)) call.change("PlayerTarget");
}

}  // namespace standin
