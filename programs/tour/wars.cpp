// The wars, as a lord who has played for some weeks.
#include "app/registry.h"
#include "core/localization.h"
#include "doors/frame.h"
#include "game/battle/BattleMap.h"
#include "programs/tour/road.h"
#include "state/CityBattleMode.h"
#include "state/war/WarState.h"

namespace {

// The server ends each wait before the fight, and `look` asks for the result.
void hurryUntil(Walk& walk, const std::string& awaited, const std::function<bool()>& look) {
    // Looks before it hurries, so a phase that has already come isn't pushed past. Between two
    // looks the client plays on for 1.2 seconds, which gives the hurry time to show its effect.
    walk.until(awaited, [&] {
        if (look()) return true;
        control("hurry");
        walk.wait(1.2);
        return false;
    });
}

// Leaves the client on the battle map with the fight on, as manTheRam needs it. The status is
// compared with `>=`, so a hurry that carries the war beyond `status` still ends the wait.
void awaitFight(Walk& walk, War which, int status) {
    BattleMap& map = battleMap(which);
    WarState& war = warState(which);
    walk.until("a place on the map", [&] { return map.shown() && war.hasSelectedOnMap(); });
    hurryUntil(walk, "the first fight", [&] { return war.info.RequestData() && war.status() >= status; });
    // The map is asked for again after the status has changed, and settle() lets the answer be
    // laid out before the caller looks for a siege place.
    map.requestMapAllData_Manual();
    walk.wait(2).settle();
}

// Sends the player's army to the first ram that `isOurs` accepts, and ends once that army is on
// its way.
void manTheRam(Walk& walk, War which, const std::function<bool(const SiegePlace&)>& isOurs) {
    BattleMap& map = battleMap(which);
    const auto ram = std::ranges::find_if(
        siegePlaces(which), [&](const SiegePlace& place) { return place.role == SiegeRole::ram && isOurs(place); });
    // `ram` is compared with the end from a second call, so siegePlaces() must give the same
    // container both times.
    require(ram != siegePlaces(which).end(), "the player's side has a ram");
    map.changeBigTileIndex_Manual({ram->x, ram->y}, false);
    // The click is part of the condition: it is repeated at each look until the order shows, so
    // one click without effect doesn't end the tour.
    walk.until("the ring of the ram", [&] {
        map.onClickBigTileIndex({ram->x, ram->y});
        return walk.settle().shows("order_168");
    });
    walk.tap("order_168").tap("btn_march");
    // Only a march with the player's own id counts. Those of others in the queue don't end the
    // wait.
    walk.until("the player's army on its way", [&] {
        return std::ranges::any_of(map.getCurrentQueueDatas().Queue, [&](const auto& march) {
            return march.second.player_id == warState(which).playerId();
        });
    });
    walk.wait(1).picture("siege");
}

void leaveTheBattle(Walk& walk) {
    walk.tap("Image_3", "guildwar_01").tap("btn_leave").tap("btn_ok2");
    // The map's status alone isn't enough: the next step may tap only when the change of scene is
    // over too.
    walk.until("home", [] {
        return changeMapScene::getCurrentMapStatus() == m_MapEnum::home && !changeMapScene::isChanging();
    });
}

}  // namespace

void besiegeACity(Walk& walk) {
    // Unlike awaitFight, this needs exactly the given phase. A round hurried beyond it doesn't
    // match, and the wait throws when its patience runs out.
    const auto awaitPhase = [&](int status) {
        hurryUntil(walk, "the round's phase", [&] {
            return CityBattleMode::round().RequestData() && CityBattleMode::GetPrepareStatus() == status;
        });
    };
    walk.tap("Image_cz").await("Button_2001").settle().picture("camp-map");
    awaitPhase(Consts::CityBattleStatus::SIGN_NORMAL);
    walk.tap("Button_2001").tap("Button_jr").tap("btn_sign_3");
    walk.until("the sign-up", [&] { return walk.sees(g_tr("signSucc")); });
    walk.settle().picture("signed-up");
    // Leads back to the camp map, where Button_2001 is tapped a second time once the battle is on.
    walk.tap("btn_close").tap("btn_close");

    awaitPhase(Consts::CityBattleStatus::DOING);
    walk.tap("Button_2001").tap("Button_jr");
    awaitFight(walk, War::city, StatusType::STATUS_SEIGE);
    // A ram counts as the player's only if it stands on map type 1 and in the player's own zone.
    manTheRam(walk, War::city,
              [](const SiegePlace& place) { return place.mapType == 1 && place.area == warState(War::city).zone(); });
    leaveTheBattle(walk);
}

void fightForTheAlliance(Walk& walk) {
    walk.tap("Image_kf1").tap("Button_1", "ActivityMainLayer");
    walk.until("the sign-up", [&] { return walk.sees(g_tr("signSucc")); });
    walk.settle().picture("match");
    hurryUntil(walk, "the call to battle",
               [&] { return g_activityData->crossBasicInfo.RequestData() && walk.shows("Button_5"); });
    walk.tap("Button_5");
    walk.tap("zone_1").settle().picture("zones");
    walk.tap("btn_ok2");
    awaitFight(walk, War::guild, StatusType::STATUS_ATTACK);
    // Any ram will do here, so the first one in the list is taken.
    manTheRam(walk, War::guild, [](const SiegePlace&) { return true; });
    leaveTheBattle(walk);
}
