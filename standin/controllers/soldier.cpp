// The controllers "soldier" and "trap": both are trained in a building and are collected there.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/city.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/jobs.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Finds the building at the requested position and refuses if it is busy, so that new work cannot
// replace work in progress.
Json& idleBuilding(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    if (numberIn(building, "status") != idle) throw Refused{atWork};
    return building;
}

// The costs are passed by value because they are multiplied in place; the price in the table must
// stay that of a single unit.
void payTimes(Call& call, std::vector<data::Pair> costs, long long num) {
    for (data::Pair& cost : costs) cost.value = static_cast<int>(cost.value * num);
    payAll(call, costs);
}

// Only adds to the army. Healing and upgrading use it directly, so they do not count as training.
void enlist(Call& call, long long soldier, long long num) {
    addCount(call.change("PlayerSoldier"), "soldier_id", soldier, num);
}

// Used for both ways of training, at once or after waiting, so deeds and match points are counted
// when the soldiers arrive and not when they are ordered.
void enlistTrained(Call& call, const data::Soldier& row, long long num) {
    enlist(call, row.id, num);
    countDeed(call, deed::train, num);
    // The cast comes before the division, which keeps fractions: 300 soldiers with a power of 20
    // score 0.6.
    scoreInMatch(call.player, "soldier_training", static_cast<double>(row.power * num) / 10'000);
    if (row.soldier_type == m_SoldierOriginType::infantry) countDeed(call, data::trainInfantry, num);
    if (row.soldier_type == m_SoldierOriginType::cavalry) countDeed(call, data::trainCavalry, num);
}

void recruit(Call& call) {
    Json& camp = idleBuilding(call);
    const data::Soldier* row = g_data->soldier.find(call.number("soldierId"));
    const long long num = call.number("num");
    // The thousands of need_build_id name the kind of building: 12005 belongs to origin 12.
    // Comparing ids alone would let a building of a higher-numbered kind pass, so the kind is
    // tested as well.
    if (!row || numberIn(camp, "build_id") < row->need_build_id || row->need_build_id / 1000 != camp["origin_build_id"])
        throw Refused{conditionMissing};
    // The upper bound also makes the casts of num to int below exact.
    if (num < 1 || num > 100'000) throw Refused{tooMany};
    if (call.number("useGem") == 1) {  // paid with gems, so they are there at once
        pay(call, Gem, data::trainingGems(row->gem_cost, static_cast<int>(num)));
        enlistTrained(call, *row, num);
    } else {
        payTimes(call, row->cost, num);
        const data::BuffValue speed = buffAt(call.player, camp, "train_troops_speed");
        // The buff shortens the time of one soldier, which is then multiplied by the number. The
        // soldier and the number are stored with the work, since finishRecruit takes them from
        // there and not from its request.
        beginWork(call, camp, speed.shortened(row->train_time) * double(num), {{"soldierId", row->id}, {"num", num}});
    }
    call.data = camp;
}

void finishRecruit(Call& call) {
    // The stored order is kept as a value of its own. If it names no known soldier, nobody is
    // enlisted.
    const Json trained = finishWork(call, buildingAt(call, call.number("position")));
    if (const data::Soldier* row = g_data->soldier.find(numberIn(trained, "soldierId")))
        enlistTrained(call, *row, numberIn(trained, "num"));
}

void addTraps(Call& call, const data::Trap& row, long long num) {
    addCount(call.change("PlayerTrap"), "trap_id", row.id, num);
    countDeed(call, deed::makeTraps, num);
    // Unlike the points for soldiers, these are not divided by 10,000.
    scoreInMatch(call.player, "trap_building", static_cast<double>(row.power * num));
}

void produce(Call& call) {
    Json& workshop = idleBuilding(call);
    const data::Trap* row = g_data->trap.find(call.number("trapId"));
    const long long num = call.number("num");
    if (!row || numberIn(workshop, "build_id") < row->need_build_id) throw Refused{conditionMissing};
    // Only the free places can be filled: with room for 500 traps and 470 held, at most 30 are
    // accepted. When the store is full, even one is refused.
    if (num < 1 || num > capacity(call.player, Output::traps) - countOf(call.player["PlayerTrap"]))
        throw Refused{tooMany};
    if (call.number("useGem") == 1) {
        pay(call, Gem, data::trainingGems(row->cost_gem, static_cast<int>(num)));
        addTraps(call, *row, num);
    } else {
        payTimes(call, row->cost, num);
        // The speed comes from the output of buildings and is wrapped as a rate, so that shortened
        // can be applied here as in recruit.
        const data::BuffValue speed{.type = data::BuffKind::rate, .value = capacity(call.player, Output::trapSpeed)};
        beginWork(call, workshop, speed.shortened(row->train_time) * double(num), {{"trapId", row->id}, {"num", num}});
    }
    call.data = workshop;
}

void finishProduce(Call& call) {
    const Json made = finishWork(call, buildingAt(call, call.number("position")));
    const data::Trap* row = g_data->trap.find(numberIn(made, "trapId"));
    // The number comes from the stored order, as in finishRecruit.
    if (row) addTraps(call, *row, numberIn(made, "num"));
}

// Takes the number that the request names out of a block of counts, or refuses.
void giveUp(Call& call, const char* block, const char* field, long long id, Refusal lacking) {
    const long long num = call.number("num");
    Json& held = call.change(block);
    const Json* record = findBy(held, field, id);
    // A number below 1 must be refused, because subtracting a negative one would add to the block.
    if (num < 1 || !record || numberIn(*record, "num") < num) throw Refused{lacking};
    addCount(held, field, id, -num);
}

void removeTrap(Call& call) { giveUp(call, "PlayerTrap", "trap_id", call.number("trapId"), tooMany); }

void hurryWork(Call& call, Json& building, int items) {
    // Hurrying only changes the running work; collecting the result is left to the finishing
    // methods. The building goes back as the answer.
    hurry(call, workOf(building), items);
    call.data = building;
}

// The kind of item is a template argument, so each kind yields a plain function of Call that fits
// the table of methods.
template <int items>
void accelerate(Call& call) {
    hurryWork(call, buildingAt(call, call.number("position")), items);
}

void dismissSoldier(Call& call) {
    giveUp(call, "PlayerSoldier", "soldier_id", call.number("soldierId"), tooFewSoldiers);
}

void lvUpSoldier(Call& call) {
    const data::Soldier* row = g_data->soldier.find(call.number("soldierId"));
    if (!row || row->upgrade_id <= 0) throw Refused{conditionMissing};
    const long long num = call.number("num");
    // Dismissing reads the same soldierId and num from the request and refuses a number that is
    // below 1 or more than is held. It has to come before the payment, which multiplies the costs
    // by num without a check of its own.
    dismissSoldier(call);
    payTimes(call, row->upgrade_cost, num);
    enlist(call, row->upgrade_id, num);
}

// ---- the hospital

Json& hospital(Call& call) {
    // The hospital is found by its kind, so requests for it need no position.
    Json* building = findBy(call.change("PlayerBuild"), "origin_build_id", 42);
    if (!building) throw Refused{noBuilding};
    return *building;
}

void takeWounded(Call& call) {
    Json& wounded = call.change("PlayerSoldierInjured");
    for (const Json& wish : call.fields.value("soldier_injured", Json::array())) {
        // The record is looked up anew for each wish, so a soldier listed twice is checked against
        // what is left: with 10 wounded, 6 and another 6 are refused at the second wish.
        const Json* record = findBy(wounded, "soldier_id", numberIn(wish, "soldier_id"));
        const long long num = numberIn(wish, "num");
        if (!record || num < 1 || numberIn(*record, "num") < num) throw Refused{noWounded};
        addCount(wounded, "soldier_id", numberIn(wish, "soldier_id"), -num);
    }
}

void addHealed(Call& call, const Json& soldiers) {
    for (const Json& some : soldiers) {
        enlist(call, numberIn(some, "soldier_id"), numberIn(some, "num"));
        countDeed(call, deed::heal, numberIn(some, "num"));
    }
}

void cureInjuredSoldier(Call& call) {
    Json& building = hospital(call);
    // The hospital must be idle even for healing with gems, which starts no work.
    if (numberIn(building, "status") != idle) throw Refused{atWork};
    const bool atOnce = call.number("gem_flag") == 1;
    // This also checks each wish, so the loop below can rely on numbers of at least 1 that were
    // really held.
    takeWounded(call);
    double seconds = 0;
    // Costs are gathered by currency over all wishes, so that the reduction and the rounding apply
    // once to each total and not to every kind of soldier.
    std::map<int, long long> costs;
    for (const Json& wish : call.fields["soldier_injured"]) {
        const data::Soldier* row = g_data->soldier.find(numberIn(wish, "soldier_id"));
        if (!row) throw Refused{noWounded};
        const int num = static_cast<int>(numberIn(wish, "num"));
        // Times add up as if the wounded were treated one after another: 10 at 30 seconds and 5 at
        // 60 make 600 before the buff.
        seconds += double(row->rescue_time) * num;
        if (atOnce)
            pay(call, Gem, data::healingGems(*row, num));
        else
            for (const data::Pair& cost : row->rescue_cost) costs[cost.type] += 1LL * cost.value * num;
    }
    const data::BuffValue cheaper = buffAt(call.player, building, "cure_cost_reduce");
    for (const auto& [currency, amount] : costs)
        pay(call, currency, std::llround(std::ceil(cheaper.lowered(double(amount)))));
    if (atOnce) {
        addHealed(call, call.fields["soldier_injured"]);
    } else {
        // The wish list is stored with the work, because the wounded have already left their block
        // and doCureInjuredSoldier needs to know whom to return.
        beginWork(call, building, buffAt(call.player, building, "cure_speed").shortened(seconds),
                  {{"soldier", call.fields["soldier_injured"]}});
        building["need_help"] = m_BuildNeedHelpType::treatment;
    }
    call.data = building;
}

void doCureInjuredSoldier(Call& call) {
    const Json healed = finishWork(call, hospital(call));
    // The answer is the list of the healed, and the same list is then enlisted.
    call.data = healed.value("soldier", Json::array());
    addHealed(call, call.data);
}

void doCureInjuredSoldierWithGemOrItem(Call& call) { hurryWork(call, hospital(call), Consts::UseItemType::Health); }

}  // namespace

void addSoldier(Methods& methods) {
    methods["Soldier/recruit"] = recruit;
    methods["Soldier/finishRecruit"] = methods["soldier/finishRecruit"] = finishRecruit;
    methods["Soldier/accelerateRecruit"] = methods["soldier/accelerateRecruit"] =
        accelerate<Consts::UseItemType::Soldier>;
    methods["soldier/dismissSoldier"] = dismissSoldier;
    methods["soldier/lvUpSoldier"] = lvUpSoldier;
    methods["soldier/cureInjuredSoldier"] = cureInjuredSoldier;
    // Dismissing the wounded is just the first half of a cure: they are taken from their block and
    // not enlisted.
    methods["soldier/fireInjuredSoldier"] = takeWounded;
    methods["soldier/doCureInjuredSoldier"] = doCureInjuredSoldier;
    methods["soldier/doCureInjuredSoldierWithGemOrItem"] = doCureInjuredSoldierWithGemOrItem;
}

void addTrap(Methods& methods) {
    methods["trap/produce"] = produce;
    methods["trap/finishProduce"] = finishProduce;
    methods["trap/removeTrap"] = removeTrap;
    methods["trap/accelerateProduce"] = accelerate<Consts::UseItemType::Trap>;
}

}  // namespace standin
