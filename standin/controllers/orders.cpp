// The player's orders to armies on the world map.
#include "data/settings.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/throne.h"

namespace standin {
namespace {

// The type of march for an order, and the setting with its price in stamina.
struct Order {
    int type;
    // Names the setting and not the amount; go hands it to payForMarch as a number.
    data::Setting cost;
    bool warlike = false;  // it ends the player's shield
};
// gather and occupy send the same type of march and differ in price and in what they do to the
// shield. rally is not marked warlike, because startGather decides about the shield once the
// target is known.
constexpr Order gather{101, data::Setting::energy_cost_collect}, chase{201, data::Setting::energy_cost_npc},
    attack{301, data::Setting::energy_cost_castle, true}, rally{waitsForRally, data::Setting::energy_cost_castle},
    town{goesToTown, data::Setting::energy_cost_castle, true}, aid{goesToHelp, data::Setting::energy_cost_aid, true},
    occupy{101, data::Setting::energy_cost_judian, true};

// Landmarks are searched before contest sites, so a landmark wins if both share a place. The
// result is 0 on open ground.
long long elementAt(const Player& player, int x, int y) {
    for (const auto& marks : {landmarksFor(player, areaAt(x, y)), contestSitesOf(areaAt(x, y))})
        for (const Landmark& mark : marks)
            if (mark.x == x && mark.y == y) return mark.id;
    return 0;
}

Place askedPlace(const Call& call) { return {static_cast<int>(call.number("x")), static_cast<int>(call.number("y"))}; }

// Refuses an attack on a lord whom the player sees under a shield.
void refuseShielded(Call& call, Place at) {
    // Judges by the map as this player sees it, not by the target's own record.
    if (isUnderShield(seenIn(areaAt(at.x, at.y), call.player, call.now, &call.world), at.x, at.y))
        throw Refused{targetShielded};
}

// Sends out the army that the request names, and takes the price.
Json& go(Call& call, Order order, Place to) {
    // Requests spell the field in two ways; armyId goes first, and army_id is the fallback.
    const long long army = call.number("armyId", call.number("army_id"));
    const Json* record = findBy(call.player["PlayerArmy"], "id", army);
    // Only an army of the player's own with status 0 may leave, so one army cannot be on two
    // marches.
    if (!record || numberIn(*record, "status") != 0) throw Refused{nothingRuns};
    long long soldiers = 0;
    for (const Json& unit : call.player["PlayerArmyUnit"])
        if (numberIn(unit, "army_id") == army) soldiers += numberIn(unit, "soldier_num");
    if (soldiers <= 0) throw Refused{tooFewSoldiers};

    // All checks of the army stand above this line, so an order refused by them does not cost the
    // player the shield.
    if (order.warlike) dropShield(call);
    // The march has to exist before it is paid for, since payForMarch works on its record. Callers
    // of go get the same record and may add to it.
    Json& march = sendOut(call.player, army, order.type, to.x, to.y, elementAt(call.player, to.x, to.y), call.now);
    payForMarch(call, march, static_cast<int>(order.cost));
    // A march of the tutorial.
    if (call.number("quickMove")) march.update({{"end_time", call.now + 2}, {"way_home", 1}});
    call.change("PlayerArmy");
    return march;
}

void gotoCollection(Call& call) {
    const Place to = askedPlace(call);
    const auto isThere = [&](const Landmark& site) { return site.x == to.x && site.y == to.y; };
    // A contested site and an ordinary one come in through the same request; only the place tells
    // them apart.
    const bool stronghold = std::ranges::any_of(contestSitesOf(areaAt(to.x, to.y)), isThere);
    go(call, stronghold ? occupy : gather, to);
}

void startGather(Call& call) {
    if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
    refuseShielded(call, askedPlace(call));
    // Choices 1 to 4 become steps 0 to 3, and other values go to the nearest end: 3 gives 2, and 9
    // gives 3. The step is added to war_house_masstime1, so the four settings must follow each
    // other in the enum.
    const int longer = static_cast<int>(std::clamp(call.number("time") - 1, 0LL, 3LL));
    const auto wait = static_cast<data::Setting>(static_cast<int>(data::Setting::war_house_masstime1) + longer);
    Json& march = go(call, rally, askedPlace(call));
    // A rally against a boss keeps the shield, any other ends it. This must come after go, because
    // the target is read from the march.
    if (rallyTarget(call, march)["type"] != "attackBoss") dropShield(call);
    startRally(call, march, static_cast<std::int64_t>(data::setting(wait)));
}

void gotoAttackCity(Call& call) {
    refuseShielded(call, askedPlace(call));
    go(call, attack, askedPlace(call));
}

void gotoTown(Call& call) {
    if (numberIn(call.player["Guild"], "id") == 0) throw Refused{noAlliance};
    if (!kingWarRuns(call.player, call.now)) throw Refused{notOpenYet};
    go(call, town, askedPlace(call));
}

// On the map a castle bears the id of its lord.
void sendArmy(Call& call) {
    constexpr int cityFull = 10089;
    if (numberIn(call.player["Guild"], "id") <= 0) throw Refused{noAlliance};
    // Only a host with an account is asked for room. The check runs with the host's own call,
    // because placesForAllies counts for the player of the call it gets.
    if (Player* host = call.world.findPlayer(call.number("to_player_id")))
        atAccount(call, *host, [](Call& theirs) {
            if (placesForAllies(theirs) == 0) throw Refused{cityFull};
        });
    // Looking through the allies also proves membership: the id of a lord outside the alliance
    // ends in targetGone.
    for (const Json& ally : alliesOf(call.player)) {
        if (numberIn(ally, "player_id") != call.number("to_player_id")) continue;
        // sentByAllies finds aid by to_map_id, so it must hold the host's player id and not what
        // elementAt found there.
        go(call, aid, {ally["Player"]["x"], ally["Player"]["y"]})["to_map_id"] = ally["player_id"];
        return;
    }
    throw Refused{targetGone};
}

// The item that calls an army back, as the shop sells it. A rally needs another one.
int orderToTurn(const Json& march) {
    constexpr int forMarches = 2001, forRallies = 2002, rallying[] = {202, 502, 505, 717, 725};
    // The item is found in two steps: the shop row names a drop, and the first entry of that drop
    // is the item.
    const data::Shop* good =
        g_data->shop.find(std::ranges::count(rallying, numberIn(march, "type")) ? forRallies : forMarches);
    return g_data->drop.find(good->commodity_data)->drop_data.front().id;
}

void callbackMoveQueue(Call& call) {
    Json* march = findBy(marchesOf(call.player), "id", call.number("queueId"));
    if (!march) throw Refused{nothingRuns};
    takeItem(call, orderToTurn(*march), 1);
    // An army in a rally is handled there and must not be turned back a second time below.
    if (callBackFromRally(call, numberIn(*march, "id"))) return;
    if (!turnBack(call.player, *march, call.now)) throw Refused{nothingRuns};
}

}  // namespace

void addOrders(Methods& methods) {
    methods["map/gotoCollection"] = gotoCollection;
    // This order needs no check beyond those in go, so it has no function of its own.
    methods["map/gotoAttackNpc"] = [](Call& call) { go(call, chase, askedPlace(call)); };
    methods["map/gotoAttackCity"] = gotoAttackCity;
    methods["map/startGather"] = startGather;
    methods["map/gotoTown"] = gotoTown;
    methods["map/callbackMoveQueue"] = callbackMoveQueue;
    methods["player_help/sendArmy"] = sendArmy;
}

}  // namespace standin
