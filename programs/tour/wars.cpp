// To war, as a lord who has played for some weeks.
#include "app/registry.h"
#include "core/localization.h"
#include "game/battle/BattleMap.h"
#include "game/frame/changeMapScene.h"
#include "host/http.h"
#include "programs/tour/road.h"
#include "state/CityBattleMode.h"
#include "state/war/WarState.h"

namespace {

// A wish to the server beside the tour, about the account that plays.
void control(const char* wish) {
    const char* server = std::getenv("CONFIG_HOST");
    require(server != nullptr, "the server's address is known");
    const std::string body = std::string("{\"") + wish + "\":\"" + g_vhHttp->getUUID().text + "\"}";
    require(host::http::ask({.address = std::string(server) + "/control", .body = body}).ok, "the server obeys");
}

}  // namespace

void growUp(Walk& walk) {
    control("grown");
    comeBack(walk);
    require(g_PlayerMode->GetData()->camp_id > 0, "the lord belongs to a camp");
    // Much greets such a lord.
    walk.wait(2);
    if (walk.shows("btn_cancel")) walk.tap("btn_cancel");
    g_sceneManager->clearInterfaceForGuide();
    walk.wait(0.5);
}

void goToWar(Walk& walk) {
    const auto tapWhenShown = [&](const char* name) {
        walk.until(name, [&] { return walk.shows(name); });
        walk.wait(0.4).tap(name);
    };
    const auto awaitPhase = [&](int status) {
        walk.until("the round's phase", [&] { return CityBattleMode::GetPrepareStatus() == status; });
    };
    const auto hurry = [&] {
        control("hurry");
        walk.wait(1.2);
        CityBattleMode::round().RequestData();
    };

    tapWhenShown("Image_cz");
    walk.wait(1);
    walk.picture("camp-map");
    hurry();
    awaitPhase(Consts::CityBattleStatus::SIGN_NORMAL);
    for (const char* name : {"Button_2001", "Button_jr", "btn_sign_3"}) tapWhenShown(name);
    walk.until("the sign-up", [&] { return walk.sees(g_tr("signSucc")); });
    walk.picture("signed-up");
    walk.wait(0.5).tap("btn_close").wait(0.2).tap("btn_close");

    hurry();
    awaitPhase(Consts::CityBattleStatus::DOING);
    for (const char* name : {"Button_2001", "Button_jr"}) tapWhenShown(name);
    BattleMap& map = battleMap(War::city);
    WarState& war = warState(War::city);
    walk.until(
        "a place before the gate", [&] { return map.shown() && war.hasSelectedOnMap(); }, 30);
    while (war.status() < StatusType::STATUS_SEIGE) {
        hurry();
        require(war.info.RequestData(), "the battle goes on");
    }
    map.requestMapAllData_Manual();
    walk.wait(2);

    const auto ram = std::ranges::find_if(siegePlaces(War::city), [&](const SiegePlace& place) {
        return place.role == SiegeRole::ram && place.mapType == 1 && place.area == war.zone();
    });
    require(ram != siegePlaces(War::city).end(), "his camp has a ram");
    map.changeBigTileIndex_Manual({ram->x, ram->y}, false);
    walk.wait(1);
    map.onClickBigTileIndex({ram->x, ram->y});
    walk.wait(0.3);
    for (const char* name : {"order_168", "btn_march"}) tapWhenShown(name);
    walk.until("his army on its way", [&] {
        return std::ranges::any_of(map.getCurrentQueueDatas().Queue,
                                   [&](const auto& march) { return march.second.player_id == war.playerId(); });
    });
    walk.picture("siege");

    for (const char* name : {"Image_3", "btn_leave", "btn_ok2"}) tapWhenShown(name);
    walk.until("home", [] { return changeMapScene::getCurrentMapStatus() == m_MapEnum::home; });
    walk.wait(2);
}
