// The controllers of the activity centre and its games: "activity", "lottery" and "limit_match"; and what the game asks
// of others to know whether an event has begun.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int Gem = Consts::AllCurrencyType::Gem;

void getActivity(Call& call) { call.data = {{"activityList", call.player.hidden.value("activities", Json::array())}}; }

// ---- the flash sale: one round a day that runs all day
struct PanicGood {
    int id, item, num, price, limit;
};
constexpr PanicGood panicGoods[] = {
    {1, 20702, 5, 90, 20}, {2, 21804, 1, 400, 5}, {3, 52002, 1, 180, 10}, {4, 22503, 2, 60, 30}};

long long boughtInPanic(Call& call, int id) {
    return numberIn(call.player.hidden["panic"], std::to_string(id).c_str());
}

void panicShow(Call& call) {
    Json items = Json::array();
    for (const PanicGood& good : panicGoods)
        items.push_back({{"id", good.id},
                         {"drop", Json::array({Json::array({2, good.item, good.num})})},
                         {"price", good.price},
                         {"limit", good.limit},
                         {"num", boughtInPanic(call, good.id)}});
    Json round = {{"beginTime", call.now - 3600}, {"endTime", call.now + 7200}, {"items", std::move(items)}};
    Json day = {{"ar", Json::array({std::move(round)})}, {"time", 1}, {"gem", 100}};
    call.data = {
        {"activity", {{"end_time", call.now + 86400}, {"activity_para", {{"reward", Json::array({std::move(day)})}}}}}};
}

void doPanic(Call& call) {
    const auto good = std::ranges::find(panicGoods, call.number("buyId"), &PanicGood::id);
    if (good == std::end(panicGoods) || boughtInPanic(call, good->id) >= good->limit) throw Refused{soldOut};
    pay(call, Gem, good->price);
    const data::DropTriple reward{Consts::DropType::Props, good->item, good->num};
    give(call, reward);
    const long long bought = boughtInPanic(call, good->id) + 1;
    call.player.hidden["panic"][std::to_string(good->id)] = bought;
    call.data = {{"drop", asRecords({reward})}, {"panicNum", bought}};
}

// ---- the growth fund

void growthBuy(Call& call) {
    constexpr int price = 601;
    Json& fund = call.change("PlayerGrowth");
    if (numberIn(fund, "buy") == 1) throw Refused{alreadyTaken};
    payByCount(call, price);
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
    for (const Json& taken : claimed)
        if (taken == id || taken == std::to_string(id)) throw Refused{alreadyTaken};
    claimed.push_back(id);
    giveDrops(call, {levelRow ? levelRow->drop : numberRow->drop});
}

// ---- games

void checkPlayerLotteryInfo(Call& call) {
    call.data = {{"PlayerLotteryInfo", call.player.blocks.value("PlayerLotteryInfo", Json::object())},
                 {"PlayerDrawCard", call.player.blocks.value("PlayerDrawCard", Json::object())}};
}

void checkQuickMoneyTimes(Call& call) {
    call.data = call.player.hidden.value("quickMoney", Json{{"times", 0}, {"end_time", "2020-1-1 0:0:0"}});
}

// The war of the camps begins once a server is an hour old.
void getFirstCityBattleDate(Call& call) {
    constexpr int anHour = 3600;
    call.data = {{"date", numberIn(call.player["Player"], "create_time") + anHour}};
}

// The rebels come every four hours, to alliances that have a fortress.
void getHjNpc(Call& call) {
    constexpr int interval = 4 * 3600;
    const bool member = numberIn(call.player["Guild"], "id") > 0;
    const std::int64_t next = (call.now / interval + 1) * interval;
    call.data = {{"hasBase", member},
                 {"pos", {{"x", 640}, {"y", 612}}},
                 {"guildHuangjin", {{"status", member ? 1 : 2}}},
                 {"npc", Json::array()}};
    if (member)
        call.data["npc"] = {{{"npcId", 3}, {"arrive_time", next}}, {{"npcId", 4}, {"arrive_time", next + interval}}};
}

void showLimitMatch(Call& call) { call.data = call.player.hidden.value("match", Json::object()); }

}  // namespace

void addActivity(Methods& methods) {
    methods["activity/getactivity"] = getActivity;
    methods["activity/panicshow"] = panicShow;
    methods["activity/dopanic"] = doPanic;
    methods["activity/growthbuy"] = growthBuy;
    methods["activity/growthgain"] = growthGain;
    methods["city_battle/getfirstcitybattledate"] = getFirstCityBattleDate;
    methods["map/gethjnpc"] = getHjNpc;
}

void addLottery(Methods& methods) {
    methods["lottery/checkplayerlotteryinfo"] = checkPlayerLotteryInfo;
    methods["lottery/checkquickmoneytimes"] = checkQuickMoneyTimes;
    methods["limit_match/showlimitmatch"] = showLimitMatch;
}

}  // namespace standin
