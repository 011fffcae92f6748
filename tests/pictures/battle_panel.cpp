// A battle of each war, phase by phase, and the windows over its map.
#include "core/clock.h"
#include "core/localization.h"
#include "doors/battle.h"
#include "game/battle/BattleMap.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/battleDialogs.h"
#include "game/wars/CityTechnologyLayer.h"
#include "standin/siege/schedule.h"
#include "tests/pictures/gallery.h"
#include "tests/play/staged_siege.h"

namespace battle_panel_pictures {

namespace siege = standin::siege;
using S = StatusType;

void change(Play& play, War war, const std::function<void(siege::Battle&)>& edit) {
    const standin::Json none = standin::Json::object();
    standin::Call call{play.server, play.player(), none, g_clock->getCurServerTime()};
    if (!siege::roundOf(play.player(), war).contains("battle")) siege::openBattle(call, war);
    siege::withBattle(call, war, edit);
}

// Shows the stand-in's battle in that phase, after a fight of so many seconds. In zone 0 the player has yet to choose.
void enter(Play& play, War war, int status, int zone = 1, int fought = 0) {
    // The scene comes first, then the battle is prepared and fought on the server side, and only
    // then does the client fetch it and change to its map.
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    change(play, war, [&](siege::Battle& battle) {
        siege::begin(battle, g_clock->getCurServerTime());
        // The first leap goes to the phase in which the seconds are to be fought: STATUS_DEFEND
        // for a status more than one past STATUS_ATTACK_CLAC, otherwise STATUS_ATTACK. The minimum
        // keeps this leap from passing the status asked for, so an earlier phase is entered
        // directly.
        siege::leapTo(battle,
                      std::min<int>(status, status > S::STATUS_ATTACK_CLAC + 1 ? S::STATUS_DEFEND : S::STATUS_ATTACK));
        if (zone) siege::moveHome(battle, battle.player(), zone);
    });
    // Time passes between the two leaps, so the fight leaves its traces before the battle moves
    // on. With status STATUS_FINISH and 60, a minute is fought in the earlier phase and the result
    // then has something to show.
    play.skip(fought);
    change(play, war, [&](siege::Battle& battle) { siege::leapTo(battle, status); });
    // Requested after the last leap; data fetched earlier would still describe the phase before
    // it.
    warState(war).RequestAllData();
    changeBattleScene::changeToWorld(war, true);
    play.wait(3.5);
}

// Hands the event straight to the client's listeners for that war. The battle on the server is not
// changed by it, so a broken door or a kill pushed here is a message only.
void push(War war, const standin::Json& event) {
    g_gameCommon->dispatchEvent(warMode(war).event, StagedSiege::valueOf({{"Data", event}}));
}

// The name of another player on the map, a friend or a foe.
std::string nickOf(War war, bool friendly) {
    const BattleMap& map = battleMap(war);
    const MapSide us = map.side();
    const AreaDatas& land = map.getCurrentAreaDatas();
    // Takes the first home that fits, in the order of the map. The player's own home is passed
    // over, since it would otherwise count as a friend.
    for (const auto& [id, home] : land.Map)
        if (home.map_element_origin_id == us.homeKind && !us.owns(home) && us.shares(home) == friendly)
            return land.Player.at(home.player_id).nick;
    // With no such home on the map the name is left empty, and the message still goes out.
    return "";
}

// Needs the war's map to be shown already, so it comes after enter.
void openRing(Play& play, War war, Tile tile) {
    battleMap(war).changeBigTileIndexAndOpenInterface_Manual(tile, false);
    play.wait(2);
}

SCREEN(panel_guild_1_choice) { enter(play, War::guild, S::STATUS_ATTACK_READY, 0); }
SCREEN(panel_guild_1_ready) { enter(play, War::guild, S::STATUS_ATTACK_READY); }
SCREEN(panel_guild_2_attack) {
    enter(play, War::guild, S::STATUS_ATTACK, 1, 15);
    openRing(play, War::guild, {37, 63});
}
SCREEN(panel_guild_3_round) { enter(play, War::guild, S::STATUS_ATTACK_CLAC, 1, 150); }
SCREEN(panel_guild_5_defend) {
    // Zone 3 and 20 seconds of fighting; the names pushed below are looked up on the map that this
    // call has loaded.
    enter(play, War::guild, S::STATUS_DEFEND, 3, 20);
    battlePanel::showBeacon(true);
    push(War::guild,
         {{"type", "playerDead"}, {"from_nick", nickOf(War::guild, false)}, {"to_nick", nickOf(War::guild, true)}});
    push(War::guild, {{"type", "doorBroken"}, {"x", 37}, {"y", 59}});
    push(War::guild, {{"type", "continuekill"}, {"nick", "张文远"}, {"avatar", 3}, {"num", 10}});
    // The second streak names the player, read from the war state, while the one before it names
    // somebody else and brings an avatar along.
    push(War::guild, {{"type", "continuekill"}, {"nick", warState(War::guild).player.held()->nick}, {"num", 3}});
    play.wait(0.8);
}
SCREEN(panel_guild_7_result) { enter(play, War::guild, S::STATUS_FINISH, 3, 60); }

SCREEN(panel_city_2_gate) { enter(play, War::city, S::STATUS_SEIGE, 1, 25); }
SCREEN(panel_city_2_plan) {
    enter(play, War::city, S::STATUS_SEIGE, 1, 50);
    GuildWarFuHuoDianLayer::show(War::city);
    play.wait(0.3);
}
SCREEN(panel_city_4_report) { enter(play, War::city, S::STATUS_READY_MELEE, 1, 90); }
SCREEN(panel_city_5_melee) {
    enter(play, War::city, S::STATUS_MELEE, 1);
    // The order is given only now, after enter has reached the melee. The skipped 20 seconds let
    // the army act on it, and the second of waiting lets the client catch up.
    change(play, War::city,
           [](siege::Battle& battle) { siege::order(battle, battle.player(), battle.player().armies[0], 41, 41); });
    play.skip(20).wait(1);
}
SCREEN(panel_city_5_plan) {
    enter(play, War::city, S::STATUS_MELEE, 1, 30);
    // Same window as in panel_city_2_plan, but with the flag set for the melee.
    GuildWarFuHuoDianLayer::show(War::city, true);
    play.wait(0.3);
}
SCREEN(panel_city_7_result) { enter(play, War::city, S::STATUS_FINISH, 1, 90); }

SCREEN(panel_spy) {
    enter(play, War::guild, S::STATUS_ATTACK);
    // Spies on the player's own position, so the tile stays right wherever moveHome has put the
    // home.
    const auto [x, y] = warState(War::guild).GetPosition();
    battleSpyView::open(War::guild, x, y);
    play.wait(0.3);
}
SCREEN(panel_skill) {
    enter(play, War::guild, S::STATUS_ATTACK);
    play.tap("Panel_jn1").wait(0.3);
}
SCREEN(panel_buildings) {
    enter(play, War::city, S::STATUS_SEIGE, 1, 40);
    GuildWarSpBuildList::open(War::city, 4, warMode(War::city).kinds.crossbow);
    play.wait(0.3);
}
SCREEN(panel_settings) {
    enter(play, War::city, S::STATUS_SEIGE);
    play.tap("Image_3").wait(0.3);
}
SCREEN(panel_revive) {
    enter(play, War::guild, S::STATUS_ATTACK);
    // The last fighter strikes the player's home. Taking back() needs at least one fighter in the
    // battle.
    change(play, War::guild, [](siege::Battle& battle) {
        siege::strikeHome(battle, battle.fighters.back(), battle.player(), siege::wallOfAHome);
    });
    // The strike happened on the server alone, so the map must fetch its data again before the
    // window opens over it.
    battleMap(War::guild).requestMapAllData_Manual();
    GuildWarResurgenceLayer::open(War::guild, g_tr("guild_war_fh_desc", {{"nick", "张文远"}}));
    play.wait(1.2);
}
SCREEN(panel_sciences) {
    // This window is opened without a battle, so the picture needs only the game scene and not
    // enter.
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.01);
    CityTechnologyLayer::open();
    play.wait(1);
}

}  // namespace battle_panel_pictures
