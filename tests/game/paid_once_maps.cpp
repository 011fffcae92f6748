// The orders of the world map and of the two wars that cost something.
#include "data/worldmap.h"
#include "doors/army.h"
#include "doors/items.h"
#include "doors/world.h"
#include "game/battle/BattleMap.h"
#include "game/battle/battleDialogs.h"
#include "game/world/mapRingClick.h"
#include "standin/siege/battle.h"
#include "standin/siege/schedule.h"
#include "state/war/WarState.h"
#include "tests/game/paid_once.h"
#include "tests/play/war_steps.h"

namespace paidOnce {
namespace {

using Kind = data::m_MapOriginType;
namespace siege = standin::siege;

// ---- the world

bool isUnshielded(const BuildServerData& castle) {
    // The shield is a property of the owner, not of the castle, so it is looked up by player_id.
    // at() throws if the owner is missing from the current area's data.
    return !g_worldMap->sync()->getCurrentAreaDatas().Player.at(castle.player_id).avoid_battle;
}
// Picks a target on the map by type. The type is a template argument, so the lambda can use it
// without a capture.
template <int kind>
BuildServerData strange() {
    return mapSteps::element([](const BuildServerData& build) {
        // A home qualifies if its guild_id is above 9000 and its owner has no shield; the guild is
        // tested first, so owners of other homes are not looked up. Any other type qualifies when
        // its player_id is 0, meaning nobody is on it. A wood field with player_id 0 passes, one
        // with a gatherer does not.
        return build.map_element_origin_id == kind &&
               (kind == Kind::player_home ? build.guild_id > 9000 && isUnshielded(build) : !build.player_id);
    });
}
// Moves the map to the target before tapping it and waits a moment for the move. The target is
// held as a copy, so the move cannot take it away.
template <int kind>
void tapNearby(Play& play) {
    const BuildServerData build = strange<kind>();
    g_worldMap->changeBigTileIndex_Manual({build.x, build.y}, false);
    play.wait(0.1);
    g_worldMap->onClickBuild_buildServerData(build);
}
void aHunter(Play& play) { play.player()["Player"]["monster_lv"] = 60; }
// Lowers the boss level by eight steps before the search is ordered.
void aLesserBoss(Play& play) {
    for (int i = 0; i < 8; ++i) play.tap("btn_minus");
}
// Stamina comes back with time, so the starting moment is set to the present along with the
// points. With an older moment, points could be credited at once and btn_quick would have nothing
// to make up for.
void noStamina(Play& play) {
    play.player()["Player"].update({{"move", 0}, {"move_in_time", g_clock->getCurServerTime()}});
}
void toAnAlly(Play&) { battleManager::gotoSendArmy(strange<Kind::player_home>(), 1002107); }
// The town can be attacked only while the war is on, so this waits for the war and then skips a
// further 125 before toATown opens the window.
void aKingsWar(Play& play) {
    warSteps::awaitWar(play);
    play.skip(125);
}
void toATown(Play&) { battleManager::gotoBattleTown({.x = warSteps::town().x, .y = warSteps::town().y}); }
void toOpenLand(Play&) { mapRingClick::onClick(133, {.tile = mapSteps::openLand()}); }

// Searches from the highest key down and returns the first march of the player's side as a copy.
// It works on the current map, so the world and the wars share it. Having no march throws, which
// fails the test with a clear message.
QueueServerData ownMarch() {
    for (const auto& [id, march] : std::views::reverse(currentMap().getCurrentQueueDatas().Queue))
        if (currentMap().side().owns(march)) return march;
    throw std::runtime_error("the player has no march");
}
// Sends an army out so that hurry, recall and tapTheMarch find a march. These steps call ownMarch,
// which throws without one, so prepare has to run before open.
template <int type>
void aMarch(Play& play) {
    mapSteps::sendOut(play, type, {660, 640});
}
// The march goes out first and the bag is emptied afterwards. With no items left, speeding up or
// recalling means buying one, which is why both rows expect player/shopbuy and not a queue method.
void aMarchAndNoItems(Play& play) {
    aMarch<QueueTypes::TYPE_CITYASSIST_GOTO>(play);
    play.player()["PlayerItem"] = standin::Json::object();
}
void hurry(Play&) { battleManager::speedDialog(ownMarch()); }
void recall(Play&) { battleManager::gotoBackQueue(ownMarch()); }
// The ring of a march has the button that calls it back.
void tapTheMarch(Play&) { currentMap().onClickTeam_queueServerData(ownMarch()); }

// ---- the wars

template <War war>
void change(Play& play, const std::function<void(siege::Battle&)>& edit) {
    const standin::Json none = standin::Json::object();
    standin::Call call{play.server, play.player(), none, g_clock->getCurServerTime()};
    siege::withBattle(call, war, edit);
    battleMap(war).requestMapAllData_Manual();
}
// Puts the player's first army on its way to a gate, for the rows that speed a march up or call it
// back. The bag gets five of item 21500 beforehand, so the call back has its item.
template <War war>
void marching(Play& play) {
    constexpr int orderToTurn = 21500;
    play.player()["PlayerItem"][std::to_string(orderToTurn)] = {{"item_id", orderToTurn}, {"num", 5}};
    change<war>(play, [](siege::Battle& battle) {
        // The gate is found by its role, so its coordinates come from the battle itself. The
        // battle needs to have one, for the result is dereferenced.
        const auto gate = std::ranges::find(battle.buildings, SiegeRole::gate, &siege::Building::role);
        siege::order(battle, battle.player(), battle.player().armies[0], gate->x, gate->y);
        // The march just ordered is the last in the list. Its arrival is put off by 60 so that it
        // is still under way when the row taps it.
        battle.marches.back().end += 60;
    });
}
void fallenInTheCity(Play& play) {
    change<War::city>(play, [](siege::Battle& battle) {
        // The last fighter strikes the player's home with damage equal to a home's whole wall,
        // which brings it down at one blow. The revive window is opened only after the map has
        // been loaded again.
        siege::strikeHome(battle, battle.fighters.back(), battle.player(), siege::wallOfAHome);
    });
    GuildWarResurgenceLayer::open(War::city, "");
}
// Puts the last move far in the past, so no waiting time stands between the player and the next
// change of place.
void rested(Play& play) {
    change<War::city>(play, [](siege::Battle& battle) { battle.player().movedAt = 1; });
}
// An empty reserve leaves soldiers to be bought; the two cross/buysoldier rows do so with gems and
// with honour.
void noReserve(Play& play) {
    change<War::guild>(play, [](siege::Battle& battle) { battle.player().reserve = 0; });
}

// Most world rows open with a tap on a target: tapNearby<Kind::player_home> brings up the ring,
// order_115 btn_ok2 btn_1 leads on to the army window, and btn_march gives the order. Where
// prepare and open are both set, open depends on what prepare left behind, as hurry does on the
// march from aMarch. War rows share tapTheMarch with the world: order_136 speeds a march up and
// order_134 calls it back, and the template argument decides whether the method begins with cross
// or city_battle.
const Order mapOrders[] = {
    {"map/gotocollection", "game_world", "order_104", "btn_march", {}, tapNearby<Kind::world_wood>},
    {"map/gotocollection", "game_world", "order_104", "btn_quick", noStamina, tapNearby<Kind::world_wood>},
    {"map/gotoattacknpc", "game_world", "btn_attack", "btn_march", aHunter, tapNearby<Kind::monster_small>},
    {"map/gotoattackcity", "game_world", "order_114 btn_ok2", "btn_quick", {}, tapNearby<Kind::player_home>},
    {"map/startgather", "game_world", "order_115 btn_ok2 btn_1", "btn_march", {}, tapNearby<Kind::player_home>},
    {"map/gotogather", "warhall", "left btn_free btn_ok2", "btn_quick"},
    {"map/gototown", "game_world", "btn_ok2", "btn_march", aKingsWar, toATown},
    {"player_help/sendarmy", "game_world", "btn_ok2", "btn_march", {}, toAnAlly},
    {"player/spy", "game_world", "order_113", "btn_scout", {}, tapNearby<Kind::player_home>},
    {"map/accequeue", "game_world", "", "btn_finish", aMarch<QueueTypes::TYPE_NPCBATTLE_GOTO>, hurry},
    {"map/accequeue", "mapwin_speed_up", "", "btn_use"},
    {"player/shopbuy", "game_world", "", "btn_buy", aMarchAndNoItems, hurry},
    {"map/callbackmovequeue", "game_world", "", "order_134", aMarch<QueueTypes::TYPE_NPCBATTLE_GOTO>, tapTheMarch},
    {"player/shopbuy", "game_world", "", "btn_ok2", aMarchAndNoItems, recall},
    {"map/changecastlelocation", "game_world", "", "btn_place", {}, toOpenLand},
    {"map/finditem", "mapwin_search_no_boss", "", "btn_search_boss", aLesserBoss},

    {"guild_mission/cityshopbuy", "wars_shop", "", "buy_3001 btn_buy", {}, {}, "guild_mission/getcityshop"},
    {"city_battle/sciencedonate", "wars_science", "", "btn_donate_3"},
    {"city_battle/signcitybattle", "wars_sign_up", "", "btn_sign_3", {}, {}, "city_battle/getsigninfo"},
    {"cross/buysoldier", "war_armies_guild", "", "btn_gems", noReserve},
    {"cross/buysoldier", "war_armies_guild", "", "btn_honour", noReserve},
    {"cross/changelocation", "panel_guild_1_choice", "", "zone_1"},

    {"city_battle/meleechangelocation", "panel_city_5_plan", "", "zone_3", rested},
    {"cross/accequeue", "panel_guild_2_attack", "", "order_136", marching<War::guild>, tapTheMarch},
    {"city_battle/accequeue", "panel_city_2_gate", "", "order_136", marching<War::city>, tapTheMarch},
    {"cross/callbackmovequeue", "panel_guild_2_attack", "", "order_134", marching<War::guild>, tapTheMarch},
    {"city_battle/callbackmovequeue", "panel_city_2_gate", "", "order_134", marching<War::city>, tapTheMarch},
    {"cross/useskill", "panel_skill", "Panel_jn1", "btn_use"},
    {"cross/revive", "panel_revive", "", "btn_revive"},
    {"city_battle/siegerevive", "panel_city_2_gate", "", "btn_revive", fallenInTheCity},
    {"city_battle/meleerevive", "panel_city_5_melee", "", "btn_revive", fallenInTheCity},
};

// OnTheMaps keeps these names apart from the other two tables' runs of PaidOnce.
INSTANTIATE_TEST_SUITE_P(OnTheMaps, PaidOnce, testing::ValuesIn(mapOrders), nameOf);

}  // namespace
}  // namespace paidOnce
