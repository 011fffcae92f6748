// What the player orders his armies to do on the world map.
#include "data/settings.h"
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/throne.h"

namespace standin {
namespace {

// How a march that was asked for begins, and the setting that says what it costs in stamina.
struct Order {
    int type;
    data::Setting cost;
    bool hostile = false;
};
constexpr Order gather{101, data::Setting::energy_cost_collect}, hunt{201, data::Setting::energy_cost_npc},
    attack{301, data::Setting::energy_cost_castle, true}, rally{waitsForRally, data::Setting::energy_cost_castle, true},
    town{goesToTown, data::Setting::energy_cost_castle, true};

long long elementAt(const Player& player, int x, int y) {
    const int area = y / areaSide * areas + x / areaSide;
    for (const auto& marks : {landmarksFor(player, area), contestSitesOf(area)})
        for (const Landmark& mark : marks)
            if (mark.x == x && mark.y == y) return mark.id;
    return 0;
}

// Gems stand in for the points that a forced march lacks.
void payStamina(Call& call, long long cost) {
    constexpr int gemsPerPoint = 40;
    const long long points = call.number("useMove") ? std::min(cost, restoreStamina(call)) : cost;
    pay(call, Consts::AllCurrencyType::Move, points);
    pay(call, Consts::AllCurrencyType::Gem, (cost - points) * gemsPerPoint);
}

// The army that stands ready for it, paid for and on its way.
Json& go(Call& call, Order order) {
    const long long army = call.number("armyId", call.number("army_id"));
    const Json* record = findBy(call.player["PlayerArmy"], "id", army);
    if (!record || numberIn(*record, "status") != 0) throw Refused{nothingRuns};
    long long soldiers = 0;
    for (const Json& unit : call.player["PlayerArmyUnit"])
        if (numberIn(unit, "army_id") == army) soldiers += numberIn(unit, "soldier_num");
    if (soldiers <= 0) throw Refused{tooFewSoldiers};

    constexpr int quick = 5;  // more stamina for a forced march
    const long long cost = static_cast<long long>(data::setting(order.cost)) + (call.number("useMove") ? quick : 0);
    payStamina(call, cost);
    if (order.hostile) dropShield(call);

    const int x = static_cast<int>(call.number("x")), y = static_cast<int>(call.number("y"));
    Json& march = sendOut(call.player, army, order.type, x, y, elementAt(call.player, x, y), call.now);
    if (call.number("useMove")) march["end_time"] = (numberIn(march, "end_time") + call.now) / 2;
    if (call.number("quickMove")) march.update({{"end_time", call.now + 2}, {"way_home", 1}});  // in a lesson
    call.change("PlayerArmy");
    return march;
}

void startGather(Call& call) {
    if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
    const int longer = static_cast<int>(std::clamp(call.number("time") - 1, 0LL, 3LL));
    const auto wait = static_cast<data::Setting>(static_cast<int>(data::Setting::war_house_masstime1) + longer);
    startRally(call, go(call, rally), static_cast<std::int64_t>(data::setting(wait)));
}

void gotoTown(Call& call) {
    if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
    if (!kingWarRuns(call.player, call.now)) throw Refused{notOpenYet};
    go(call, town);
}

// A castle is known on the map by its lord.
void sendArmy(Call& call) {
    if (numberIn(call.player["Guild"], "id") <= 0) throw Refused{noAlliance};
    go(call, {401, data::Setting::energy_cost_aid});
    Json& march = marchesOf(call.player).back();
    if (numberIn(march, "to_map_id") == 0) march["to_map_id"] = call.number("to_player_id");
}

// The item that brings an army back, as the shop sells it: a rally takes another one.
int orderToTurn(const Json& march) {
    constexpr int forMarches = 2001, forRallies = 2002, rallying[] = {202, 502, 505, 717, 725};
    const data::Shop* good =
        g_data->shop.find(std::ranges::count(rallying, numberIn(march, "type")) ? forRallies : forMarches);
    return g_data->drop.find(good->commodity_data)->drop_data.front().id;
}

void callbackMoveQueue(Call& call) {
    Json* march = findBy(marchesOf(call.player), "id", call.number("queueId"));
    if (!march) throw Refused{nothingRuns};
    takeItem(call, orderToTurn(*march), 1);
    if (!turnBack(call.player, *march, call.now)) throw Refused{nothingRuns};
}

}  // namespace

void addOrders(Methods& methods) {
    methods["map/gotocollection"] = [](Call& call) { go(call, gather); };
    methods["map/gotoattacknpc"] = [](Call& call) { go(call, hunt); };
    methods["map/gotoattackcity"] = [](Call& call) { go(call, attack); };
    methods["map/startgather"] = startGather;
    methods["map/gototown"] = gotoTown;
    methods["map/callbackmovequeue"] = callbackMoveQueue;
    methods["player_help/sendarmy"] = sendArmy;
}

}  // namespace standin
