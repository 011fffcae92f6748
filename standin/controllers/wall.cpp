// The part of the controller "player" about attacks on the city: its wall, and who is on the way.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

// A burning wall loses a point every few seconds.
void burn(Json& lord, std::int64_t now) {
    constexpr int secondsAPoint = 18;
    const std::int64_t since = numberIn(lord, "durability_last_update_time"), end = numberIn(lord, "fire_end_time");
    const std::int64_t lost = std::max<std::int64_t>(std::min(now, end) - since, 0) / secondsAPoint;
    lord["wall_durability"] = std::max<std::int64_t>(numberIn(lord, "wall_durability") - lost, 0);
    lord["durability_last_update_time"] = end > now ? since + lost * secondsAPoint : now;
}

Json& wallNow(Call& call) {
    Json& lord = call.change("Player");
    burn(lord, call.now);
    return lord;
}

void restoreWallDurability(Call& call) {
    Json& lord = wallNow(call);
    if (call.now - numberIn(lord, "last_repair_time") < data::setting(data::Setting::wall_hp_add_time))
        throw Refused{requirementMissing};
    const long long most = numberIn(lord, "wall_durability_max");
    const int points =
        buff(call.player, "wall_repair_plus").raised(static_cast<int>(data::setting(data::Setting::wall_hp_add_num)));
    lord["wall_durability"] = std::min(most, numberIn(lord, "wall_durability") + points);
    lord["last_repair_time"] = call.now;
}

void clearFire(Call& call) {
    Json& lord = wallNow(call);
    if (numberIn(lord, "fire_end_time") <= call.now) throw Refused{nothingRuns};
    pay(call, Consts::AllCurrencyType::Gem, 50);
    lord["fire_end_time"] = 0;
}

void refreshWall(Call& call) { wallNow(call); }

// Attackers or scouts who are still on the way. The account holds two lists: groups of marches, and scouts.
Json stillComing(Call& call, const char* list) {
    Json coming = Json::array();
    for (const Json& entry : call.player.hidden.value(list, Json::array()))
        if (numberIn(entry.is_array() ? entry[0] : entry, "end_time") > call.now) coming.push_back(entry);
    return coming;
}

void viewAttackArmy(Call& call) { call.data = stillComing(call, "attackers"); }
void viewSpyInfo(Call& call) { call.data = stillComing(call, "scouts"); }

}  // namespace

void addWall(Methods& methods) {
    methods["player/restoreWallDurability"] = restoreWallDurability;
    methods["player/clearFire"] = clearFire;
    methods["player/refreshWall"] = refreshWall;
    methods["Player/viewAttackArmy"] = viewAttackArmy;
    methods["player/viewSpyInfo"] = viewSpyInfo;
}

}  // namespace standin
