// The controllers "soldier" and "trap": both train in a building and are fetched there.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/city.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int idle = 1, working = 3;
constexpr int Gem = Consts::AllCurrencyType::Gem;

void begin(Call& call, Json& building, double seconds, Json content) {
    building["status"] = working;
    building["work_begin_time"] = call.now;
    building["work_finish_time"] = call.now + static_cast<std::int64_t>(seconds);
    building["work_content"] = std::move(content);
}

Json finishWork(Call& call, Json& building) {
    if (building["status"] != working || numberIn(building, "work_finish_time") > call.now) throw Refused{notDone};
    building["status"] = idle;
    building["work_begin_time"] = building["work_finish_time"] = building["need_help"] = 0;
    return std::exchange(building["work_content"], Json::array());
}

Json& idleBuilding(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    if (building["status"] != idle) throw Refused{atWork};
    return building;
}

void payTimes(Call& call, std::vector<data::Pair> costs, long long num) {
    for (data::Pair& cost : costs) cost.value = static_cast<int>(cost.value * num);
    payAll(call, costs);
}

void enlist(Call& call, long long soldier, long long num) {
    addCount(call.change("PlayerSoldier"), "soldier_id", soldier, num);
}

void recruit(Call& call) {
    Json& camp = idleBuilding(call);
    const data::Soldier* row = g_data->soldier.find(call.number("soldierId"));
    const long long num = call.number("num");
    if (!row || numberIn(camp, "build_id") < row->need_build_id || row->need_build_id / 1000 != camp["origin_build_id"])
        throw Refused{conditionMissing};
    if (num < 1 || num > 100'000) throw Refused{tooMany};
    if (call.number("useGem") == 1) {  // they are there at once
        pay(call, Gem, data::trainingGems(row->gem_cost, static_cast<int>(num)));
        enlist(call, row->id, num);
    } else {
        payTimes(call, row->cost, num);
        constexpr double inALesson = 10;
        const double seconds = buffAt(call.player, camp, "train_troops_speed").shortened(row->train_time) * double(num);
        begin(call, camp, call.fields.contains("steps") ? inALesson : seconds, {{"soldierId", row->id}, {"num", num}});
    }
    call.data = camp;
}

void finishRecruit(Call& call) {
    const Json trained = finishWork(call, buildingAt(call, call.number("position")));
    const long long num = numberIn(trained, "num");
    enlist(call, numberIn(trained, "soldierId"), num);
    countDeed(call, deed::train, num);
    const data::Soldier* row = g_data->soldier.find(numberIn(trained, "soldierId"));
    if (row && row->soldier_type == m_SoldierOriginType::infantry) countDeed(call, data::trainInfantry, num);
    if (row && row->soldier_type == m_SoldierOriginType::cavalry) countDeed(call, data::trainCavalry, num);
}

void produce(Call& call) {
    Json& workshop = idleBuilding(call);
    const data::Trap* row = g_data->trap.find(call.number("trapId"));
    const long long num = call.number("num");
    if (!row || numberIn(workshop, "build_id") < row->need_build_id) throw Refused{conditionMissing};
    if (num < 1 || num > capacity(call.player, Output::traps) - countOf(call.player["PlayerTrap"]))
        throw Refused{tooMany};
    if (call.number("useGem") == 1) {
        pay(call, Gem, data::trainingGems(row->cost_gem, static_cast<int>(num)));
        addCount(call.change("PlayerTrap"), "trap_id", row->id, num);
    } else {
        payTimes(call, row->cost, num);
        const data::BuffValue speed{.type = 1, .value = capacity(call.player, Output::trapSpeed)};
        begin(call, workshop, speed.shortened(row->train_time) * double(num), {{"trapId", row->id}, {"num", num}});
    }
    call.data = workshop;
}

void finishProduce(Call& call) {
    const Json made = finishWork(call, buildingAt(call, call.number("position")));
    addCount(call.change("PlayerTrap"), "trap_id", numberIn(made, "trapId"), numberIn(made, "num"));
    countDeed(call, deed::makeTraps, numberIn(made, "num"));
}

// Takes as many as the request names out of a block of counts, or refuses.
void giveUp(Call& call, const char* block, const char* field, long long id, Refusal lacking) {
    const long long num = call.number("num");
    Json& held = call.change(block);
    const Json* record = findBy(held, field, id);
    if (num < 1 || !record || numberIn(*record, "num") < num) throw Refused{lacking};
    addCount(held, field, id, -num);
}

void removeTrap(Call& call) { giveUp(call, "PlayerTrap", "trap_id", call.number("trapId"), tooMany); }

void accelerate(Call& call, int job) {
    constexpr int byItems = 2;
    Json& building = buildingAt(call, call.number("position"));
    const std::int64_t left = numberIn(building, "work_finish_time") - call.now;
    if (building["status"] != working || left <= 0) throw Refused{nothingRuns};
    std::int64_t saved = left;
    if (call.number("type") == byItems)
        saved = useSpeedUps(call, job);
    else
        pay(call, Gem, gemsFor(left));
    // The client takes work for done once its last second has passed.
    building["work_finish_time"] = saved < left ? call.now + left - saved : call.now - 1;
    call.data = building;
}

void dismissSoldier(Call& call) {
    giveUp(call, "PlayerSoldier", "soldier_id", call.number("soldierId"), tooFewSoldiers);
}

void lvUpSoldier(Call& call) {
    const data::Soldier* row = g_data->soldier.find(call.number("soldierId"));
    if (!row || row->upgrade_id <= 0) throw Refused{conditionMissing};
    const long long num = call.number("num");
    dismissSoldier(call);
    payTimes(call, row->upgrade_cost, num);
    enlist(call, row->upgrade_id, num);
}

// ---- the hospital

Json& hospital(Call& call) {
    Json* building = findBy(call.change("PlayerBuild"), "origin_build_id", 42);
    if (!building) throw Refused{noBuilding};
    return *building;
}

void takeWounded(Call& call) {
    Json& wounded = call.change("PlayerSoldierInjured");
    for (const Json& wish : call.fields.value("soldier_injured", Json::array())) {
        const Json* record = findBy(wounded, "soldier_id", numberIn(wish, "soldier_id"));
        const long long num = numberIn(wish, "num");
        if (!record || num < 1 || numberIn(*record, "num") < num) throw Refused{noWounded};
        addCount(wounded, "soldier_id", numberIn(wish, "soldier_id"), -num);
    }
}

void cureInjuredSoldier(Call& call) {
    Json& building = hospital(call);
    if (building["status"] != idle) throw Refused{atWork};
    const bool atOnce = call.number("gem_flag") == 1;
    takeWounded(call);
    double seconds = 0;
    std::map<int, long long> costs;
    for (const Json& wish : call.fields["soldier_injured"]) {
        const data::Soldier* row = g_data->soldier.find(numberIn(wish, "soldier_id"));
        if (!row) throw Refused{noWounded};
        const int num = static_cast<int>(numberIn(wish, "num"));
        seconds += double(row->rescue_time) * num;
        if (atOnce)
            pay(call, Gem, data::healingGems(*row, num));
        else
            for (const data::Pair& cost : row->rescue_cost) costs[cost.type] += 1LL * cost.value * num;
    }
    const data::BuffValue cheaper = buffAt(call.player, building, "cure_cost_reduce");
    for (const auto& [currency, amount] : costs)
        pay(call, currency, std::llround(std::ceil(cheaper.lowered(double(amount)))));
    if (atOnce)
        for (const Json& wish : call.fields["soldier_injured"])
            addCount(call.change("PlayerSoldier"), "soldier_id", numberIn(wish, "soldier_id"), numberIn(wish, "num"));
    else {
        begin(call, building, buffAt(call.player, building, "cure_speed").shortened(seconds),
              {{"soldier", call.fields["soldier_injured"]}});
        building["need_help"] = 2;
    }
    call.data = building;
}

void doCureInjuredSoldier(Call& call) {
    const Json healed = finishWork(call, hospital(call));
    call.data = healed.value("soldier", Json::array());
    for (const Json& soldier : call.data) {
        addCount(call.change("PlayerSoldier"), "soldier_id", numberIn(soldier, "soldier_id"), numberIn(soldier, "num"));
        countDeed(call, deed::heal, numberIn(soldier, "num"));
    }
}

void doCureInjuredSoldierWithGemOrItem(Call& call) {
    Json& building = hospital(call);
    const std::int64_t left = numberIn(building, "work_finish_time") - call.now;
    if (building["status"] != working || left <= 0) throw Refused{nothingRuns};
    if (call.fields.contains("itemList"))
        building["work_finish_time"] =
            call.now + std::max<std::int64_t>(left - useSpeedUps(call, Consts::UseItemType::Health), 0);
    else {
        pay(call, Gem, gemsFor(left));
        building["work_finish_time"] = call.now;
    }
    call.data = building;
}

}  // namespace

void addSoldier(Methods& methods) {
    methods["soldier/recruit"] = recruit;
    methods["soldier/finishrecruit"] = finishRecruit;
    methods["soldier/acceleraterecruit"] = [](Call& call) { accelerate(call, Consts::UseItemType::Soldier); };
    methods["soldier/dismisssoldier"] = dismissSoldier;
    methods["soldier/lvupsoldier"] = lvUpSoldier;
    methods["soldier/cureinjuredsoldier"] = cureInjuredSoldier;
    methods["soldier/fireinjuredsoldier"] = takeWounded;
    methods["soldier/docureinjuredsoldier"] = doCureInjuredSoldier;
    methods["soldier/docureinjuredsoldierwithgemoritem"] = doCureInjuredSoldierWithGemOrItem;
}

void addTrap(Methods& methods) {
    methods["trap/produce"] = produce;
    methods["trap/finishproduce"] = finishProduce;
    methods["trap/removetrap"] = removeTrap;
    methods["trap/accelerateproduce"] = [](Call& call) { accelerate(call, Consts::UseItemType::Trap); };
}

}  // namespace standin
