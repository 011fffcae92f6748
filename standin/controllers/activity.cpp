// The activity centre, and what the client asks of other controllers to know whether an event has begun.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/controllers.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"

namespace standin {
namespace {

// A test may set the list itself: "activities" among the player's hidden data.
void getActivity(Call& call) {
    siege::leaveBattlefield(call);  // only the home city sends this request
    using Id = data::ActivityId;
    constexpr int weekly[] = {Id::allianceMissions, Id::wealthDraw, Id::boardWalk,     Id::loginLadder,
                              Id::rechargeLadder,   Id::npcDrop,    Id::consumeLadder, Id::bigWheel,
                              Id::exchange,         Id::flashSale,  Id::sacrifice,     Id::region,
                              Id::archery,          Id::kingWar};
    constexpr std::int64_t year = 365 * 86400;
    Json list = Json::array();
    if (seesActivities(call.player))
        for (const int id : weekly) list.push_back(activityRecord(call, id, "{}"));
    for (const int war : {Id::guildWar, Id::cityBattle})
        list.emplace_back(activityRecord(call, war, "{}"))["end_time"] = call.now + year;
    call.data = {{"activityList", call.player.hidden.value("activities", list)}};
}

void npcDrop(Call& call) {
    const Json settings = {{"name", "流寇献宝"},
                           {"memo", "活动期间击败世界地图上的流寇，即可缴获他们劫走的宝箱，打开可得下列物品。"},
                           {"npc", {{"drop", asTriples({monstersChest})}}}};
    call.data = {{"activity", activityRecord(call, data::ActivityId::npcDrop, settings)}};
}

// ---- the growth fund

void growthBuy(Call& call) {
    constexpr int price = 601;
    Json& fund = call.change("PlayerGrowth");
    if (numberIn(fund, "buy") == 1) throw Refused{alreadyTaken};
    payByCount(call, price, 0);  // the price is the same for every purchase
    fund["buy"] = 1;
    fund["total_num"] = numberIn(fund, "total_num") + 1;
}

void growthGain(Call& call) {
    constexpr int byLevel = 1;
    const bool level = call.number("type") == byLevel;
    Json& fund = call.change("PlayerGrowth");
    Json& claimed = fund[level ? "level_reward" : "num_reward"];
    const long long id = call.number("id");
    const data::Growth_Level_reward* levelRow = level ? g_data->growth_level_reward.find(id) : nullptr;
    const data::Growth_Number_reward* numberRow = level ? nullptr : g_data->growth_number_reward.find(id);
    const bool reached = (levelRow && levelRow->level <= levelOf(call.player, 1)) ||
                         (numberRow && numberRow->number <= numberIn(fund, "total_num"));
    if (!reached || numberIn(fund, "buy") != 1) throw Refused{requirementMissing};
    claimOnce(claimed, id);
    giveDrops(call, {levelRow ? levelRow->drop : numberRow->drop});
}

// The war of the camps begins once a server is an hour old.
void getFirstCityBattleDate(Call& call) {
    constexpr int anHour = 3600;
    call.data = {{"date", numberIn(call.player.hidden, "founded") + anHour}};
}

}  // namespace

void addActivity(Methods& methods) {
    methods["Activity/getActivity"] = getActivity;
    methods["activity/npcDrop"] = npcDrop;
    methods["activity/growthBuy"] = growthBuy;
    methods["activity/growthGain"] = growthGain;
    methods["city_battle/getFirstCityBattleDate"] = getFirstCityBattleDate;
}

}  // namespace standin
