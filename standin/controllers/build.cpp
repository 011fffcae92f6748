// The controller "build": the home city's buildings.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/city.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/jobs.h"
#include "standin/rules.h"

namespace standin {
namespace {

using namespace Consts::AllCurrencyType;

// Builds, raises, cancels and speeds up the city's buildings, stations generals in them and hands
// over what the fields produce. Most handlers fetch a building by its position, change the record
// in place and answer with a copy. Costs, times and conditions come from rows of the build table.
// Handlers that start or shorten a raise call settle before they copy the building, so the answer
// shows the state after it. Fields keep no running amount: their output is worked out from time
// stamps when it is collected.
data::LevelOfKind levels(const Call& call) {
    return [&player = call.player](int kind) { return levelOf(player, kind); };
}

// Throws for an unknown build_id, so callers can use the reference without a check.
const data::Build& rowOf(const Json& building) {
    const data::Build* row = g_data->build.find(numberIn(building, "build_id"));
    if (!row) throw Refused{noBuilding};
    return *row;
}

// The first free queue. The hired queue only takes work that ends before the hire does.
int freeQueue(Call& call, std::int64_t seconds) {
    const Json& city = call.player["PlayerBuild"];
    const Json hired = call.player["PlayerBuff"].value("build_queue", Json::object()).value("tmp", Json::array());
    // A hire with 3600 seconds left takes a raise of 3599 seconds, but not one of 3600.
    const int queues = !hired.empty() && numberIn(hired[0], "expire_time") > call.now + seconds ? 2 : 1;
    for (int queue = 1; queue <= queues; ++queue)
        if (std::ranges::none_of(city, [&](const Json& b) {
                // Only buildings being raised occupy a queue. An index left on any other building
                // does not count.
                return numberIn(b, "status") == raising && numberIn(b, "queue_index") == queue;
            }))
            return queue;
    throw Refused{queueFull};
}

void checkAndPay(Call& call, const data::Build& row) {
    // The condition is checked before anything is taken.
    if (!data::ownsAllBuilds(row.pre_build_id, levels(call))) throw Refused{conditionMissing};
    if (row.cost_item_id > 0 && row.cost_item_num > 0) takeItem(call, row.cost_item_id, row.cost_item_num);
    payAll(call, row.cost, buff(call.player, "build_cost_reduce"));
}

void lvUp(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    if (numberIn(building, "status") == raising) throw Refused{alreadyRaising};
    if (numberIn(building, "status") == working) throw Refused{tooBusyToRaise};
    const data::Build* next = data::nextLevel(rowOf(building));
    if (!next) throw Refused{topLevel};
    // With gems the raise needs no queue and takes neither resources nor items, but the required
    // buildings must still stand.
    if (call.number("useGem") == 1) {
        if (!data::ownsAllBuilds(next->pre_build_id, levels(call))) throw Refused{conditionMissing};
        pay(call, Gem, data::instantGems(*next));
        start(call, upgradeOf(building), 0);
    } else {
        // The buff is applied once, at the start, and a fraction of a second is dropped.
        const auto seconds =
            static_cast<std::int64_t>(buffAt(call.player, building, "build_speed").shortened(next->construction_time));
        // A full queue must be noticed before checkAndPay takes anything.
        const int queue = freeQueue(call, seconds);
        checkAndPay(call, *next);
        start(call, upgradeOf(building), double(seconds));
        building["queue_index"] = queue;
        building["need_help"] = numberIn(call.player["Guild"], "id") > 0 ? 1 : 0;
    }
    // Set for both ways before settle runs. An instant raise was started with 0 seconds, so it has
    // no time left to wait.
    building["status"] = int(raising);
    settle(call);
    call.data = building;
}

// A new building stands at once. A resource field begins at the level of the city's other fields, and costs as much.
void construct(Call& call) {
    const data::Build* row = g_data->build.find(call.number("buildId"));
    const data::Build_position* place = g_data->build_position.find(call.number("position"));
    Json& city = call.change("PlayerBuild");
    // The place must exist, accept this building and be empty.
    if (!row || !place || std::ranges::find(place->build_id, row->id) == place->build_id.end() ||
        findBy(city, "position", place->id))
        throw Refused{wrongPlace};
    // Places of this type take a building only if the city has none of its kind yet.
    if (place->build_type == 1 && levelOf(call.player, row->origin_build_id) > 0) throw Refused{wrongPlace};
    // The row is replaced before payment, so price, level and power all belong to the level that
    // is really built.
    row = data::constructionRow(*row, levelOf(call.player, m_BuildOriginType::mainCity));
    checkAndPay(call, *row);

    long long id = 100;
    // The new id is one above the highest in use and at least 101. With 101 and 105 present it is
    // 106, so it cannot hit an existing key.
    for (const Json& building : city) id = std::max(id, numberIn(building, "id"));
    Json record = buildingRecord(static_cast<int>(++id), row->origin_build_id, row->build_level, place->id);
    // The field's clock starts now, so its first harvest covers only the time since it was built.
    if (numberIn(record, "resource_in") > 0) record["resource_start_time"] = call.now;
    call.data = city[std::to_string(id)] = std::move(record);
    call.change("Player")["power"] = numberIn(call.player["Player"], "power") + row->power;
    scoreInMatch(call.player, "building_upgrade", row->power);
}

// Half of the price is paid back.
void cancel(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    if (numberIn(building, "status") != raising) throw Refused{nothingRuns};
    // The refund uses the buff as it is now. A price lowered to 900 gives back 450. An item paid
    // for the raise is not in next->cost and does not come back.
    const data::BuffValue saved = buff(call.player, "build_cost_reduce");
    if (const data::Build* next = data::nextLevel(rowOf(building)))
        for (const data::Pair& cost : next->cost)
            give(call, {Consts::DropType::Resource, cost.type, static_cast<int>(saved.lowered(cost.value) / 2)});
    building["status"] = int(idle);
    building["build_begin_time"] = building["build_finish_time"] = building["queue_index"] = building["need_help"] = 0;
    call.data = building;
}

// The last minutes are free.
void accelerateBuilding(Call& call) {
    constexpr int free = 2;
    // The limit is in seconds, so without an active VIP the last five minutes are free.
    const int lastMinutes =
        buff(call.player, "vip_active").value > 0 ? buff(call.player, "instant_building").value : 300;
    Json& building = buildingAt(call, call.number("position"));
    if (call.number("type") != free) {
        hurry(call, upgradeOf(building), Consts::UseItemType::Build);
    } else {
        const std::int64_t left = secondsLeft(call, upgradeOf(building));
        // With a limit of 300, a raise with 299 seconds left can be ended for free and one with
        // 300 cannot.
        if (left >= lastMinutes) throw Refused{requirementMissing};
        shorten(call, upgradeOf(building), left);
    }
    settle(call);
    call.data = building;
}

void stationGeneral(Call& call) {
    Json& building = buildingAt(call, call.number("position"));
    Json& generals = call.change("PlayerGeneral");
    const long long wanted = call.number("generalId");
    Json* general = wanted ? findBy(generals, "general_id", wanted) : nullptr;
    if (wanted && !general) throw Refused{noGeneral};
    // A general may be named again for the building he is already in, but has to leave another one
    // first.
    if (general && numberIn(*general, "build_id") > 0 && (*general)["build_id"] != building["id"])
        throw Refused{generalStationed};
    // The old general is released before the new one is entered. If both are the same person, the
    // opposite order would leave him without a building.
    if (Json* before = findBy(generals, "general_id", numberIn(building, "general_id_1"))) (*before)["build_id"] = 0;
    if (general) {
        (*general)["build_id"] = building["id"];
        (*general)["stay_start_time"] = call.now;
    }
    building["general_id_1"] = wanted;
    building["last_change_general_time"] = call.now;
    call.data = building;
}

// ---- fields and mines

// Hands over what a field has produced and returns the amount. While a boost runs, the field produces and stores
// several times as much.
int harvest(Call& call, Json& building) {
    constexpr std::int64_t fullAfter = 10 * 3600;
    // A start in the future is pulled back to now. This also keeps begin at or below now, which
    // the clamp in the next line requires.
    const std::int64_t begin = std::min<std::int64_t>(numberIn(building, "resource_start_time"), call.now);
    const std::int64_t boostEnd = std::clamp<std::int64_t>(numberIn(building, "ex_addition_end_time"), begin, call.now);
    // The boosted and the normal stretch are each capped at ten hours. With a factor of 3, a boost
    // over the first 2 of 14 hours gives 2 * 3 + 10 = 16 hours' worth of output.
    const std::int64_t seconds =
        std::min(boostEnd - begin, fullAfter) * std::llround(data::setting(data::Setting::resource_capacity_multi)) +
        std::min(call.now - boostEnd, fullAfter);
    const auto [currency, got] = harvestOf(call.player, building, seconds);
    // A currency of 0 means that there is nothing to collect, and the clock stays as it was.
    if (currency == 0) throw Refused{nothingToTake};
    give(call, {Consts::DropType::Resource, currency, got});
    building["resource_start_time"] = call.now;
    return got;
}

void gainResource(Call& call) {
    call.data = {{"PlayerBuild", Json::array()}};
    // One request can name several fields. An entry that is not a number is looked up as position
    // 0.
    for (const Json& place : call.fields.value("position", Json::array())) {
        Json& building = buildingAt(call, place.is_number() ? place.get<long long>() : 0);
        const int got = harvest(call, building);
        // The building is copied after the harvest, so the client gets the restarted clock.
        call.data["PlayerBuild"].push_back({{"buildInfo", building}, {"getResource", got}});
        countDeed(call, deed::collect);
    }
}

// Raises a field's output for eight hours, for an item or for gems.
void increaseProduce(Call& call) {
    constexpr int lasts = 8 * 3600;
    Json& building = buildingAt(call, call.number("position"));
    const int kind = static_cast<int>(numberIn(building, "origin_build_id"));
    // The item depends on the kind of field. A building without such an item is refused before
    // anything is paid.
    const data::Item* item = g_data->item.find(Consts::ResAddSpeedItemId(kind));
    if (!item) throw Refused{badRequest};
    if (call.number("useGem") == 1)
        pay(call, Gem, data::boostGems(*item));
    else
        takeItem(call, item->id, 1);
    harvest(call, building);  // the resources in the field were produced at the old rate
    // A running boost is extended, not replaced: with one hour left the new end is nine hours
    // away, and after an expired one it is eight.
    building["ex_addition_end_time"] =
        std::max<std::int64_t>(numberIn(building, "ex_addition_end_time"), call.now) + lasts;
    call.data = building;
}

// The present state of a building. The client asks for it when a timer of the building should have ended.
void reWriteBuildInfo(Call& call) { call.data = buildingAt(call, call.number("position")); }

}  // namespace

void addBuild(Methods& methods) {
    methods["build/lvUp"] = lvUp;
    methods["build/construct"] = construct;
    methods["build/cancel"] = cancel;
    methods["build/accelerate"] = accelerateBuilding;
    methods["build/setGeneral"] = stationGeneral;
    methods["build/gainResource"] = gainResource;
    methods["build/increaseProduce"] = increaseProduce;
    methods["build/reWriteBuildInfo"] = reWriteBuildInfo;
}

}  // namespace standin
