/*
 * Stages sieges of the guild and city wars and pictures their maps. A picture first calls staged,
 * then edits places, homes and marches, and then calls lookAt, which enters the siege and moves
 * the view; blows and pointers follow, since they play on the map already in view. The last waits
 * pick the frame of such an effect. The entering and round pictures skip lookAt and go through
 * changeBattleScene instead, to catch the transition itself.
 */
#include "core/sceneManager.h"
#include "game/battle/battleNews.h"
#include "tests/pictures/gallery.h"
#include "tests/play/staged_siege.h"

namespace battle_maps_pictures {

using enum SiegeRole;

// The prepared siege answers until the picture is taken.
StagedSiege& staged(Play& play, War war, int status = StatusType::STATUS_ATTACK) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    const auto siege = std::make_shared<StagedSiege>(play, war, status);
    // The handler does nothing but hold the shared pointer. That keeps the siege alive after this
    // function returns, so the reference handed out is valid only while this answer stays in
    // place.
    play.server.answers["keeps/siege"] = [siege](standin::Call&) {};
    return *siege;
}

// Entering comes before moving the view, and the wait lets the map settle. Changes meant to be
// there from the start belong before this call.
void lookAt(StagedSiege& siege, Tile tile) {
    siege.enter();
    siege.map().changeBigTileIndex_Manual(tile, false);
    siege.play.wait(3.2);
}

// Fields of a place held by a player. The side serves as both guild and camp, and the last attack
// lies 9 before now with a cooldown of 30, so 21 are left.
standin::Json manned(long long player, int side) {
    return {{"player_id", player},
            {"guild_id", side},
            {"camp_id", side},
            {"player_num", 3},
            {"attack_time", StagedSiege::now() - 9},
            {"attack_cd", 30}};
}

// Builds one assault around a gate, with the camp and home set relative to the view so that they
// stay in the picture. For view 36, 61 the march starts at 33, 65 and the home stands at 40, 64.
void storm(Play& play, War war, int number, Tile view) {
    StagedSiege& siege = staged(play, war);
    const SiegePlace &door = siege.place(gate, number), &engine = siege.place(ram, number);
    const Tile camp{view.x - 3, view.y + 4};
    siege.reply["battleInfo"]["attack_area"] = {1, 2, 3, 4};
    siege.home(2'000'011, 1, {view.x + 4, view.y + 3});
    siege.change(engine.id, manned(StagedSiege::me, 1));
    // Picks the crossbow by gate: gate 1 takes number 2 and gate 3 takes number 4, because the
    // minimum caps the factor at 2.
    siege.change(siege.place(crossbow, 2 * std::min(number, 2)).id, manned(2'000'012, 2));
    siege.change(door.id, {{"durability", 450}, {"guild_id", 2}, {"camp_id", 2}});
    siege.march(1, BattleQueueTypes::TYPE_ATTACKDOOR_GOTO, 2'000'011, 1, camp, {door.x, door.y}, 30);
    lookAt(siege, view);
    // The blow is struck after lookAt, and the wait below stops while it is still to be seen.
    siege.strike("hammerAttackDoor", engine, {door.x, door.y}, 2480);
    play.wait(2.05);
}

SCREEN(battle_guild_gate) { storm(play, War::guild, 1, {36, 61}); }
SCREEN(battle_guild_inner_gate) { storm(play, War::guild, 3, {39, 25}); }
SCREEN(battle_city_west_gate) { storm(play, War::city, 1, {21, 24}); }
SCREEN(battle_city_east_gate) { storm(play, War::city, 3, {60, 25}); }

SCREEN(battle_guild_ladder) {
    StagedSiege& siege = staged(play, War::guild);
    siege.change(siege.place(ladder).id, {{"resource", 10000}});
    lookAt(siege, {55, 43});
}

SCREEN(battle_guild_crossbow) {
    StagedSiege& siege = staged(play, War::guild, StatusType::STATUS_DEFEND);
    const SiegePlace& bow = siege.place(crossbow, 4);
    lookAt(siege, {bow.x, bow.y});
    // The clicked tile is the one the view was just centred on, so both follow the crossbow if its
    // place changes.
    siege.map().onClickBigTileIndex({bow.x, bow.y});
    battleNews::tipMsg("甲门被攻破，大军涌入城中！");
    play.wait(1.5);
}

SCREEN(battle_guild_breach) {
    StagedSiege& siege = staged(play, War::guild);
    siege.reply["battleInfo"]["attack_area"] = {1, 2, 3};
    // The gate is broken before the siege is entered, so the map shows the breach from the start.
    siege.change(siege.place(gate).id, {{"durability", 0}});
    lookAt(siege, {33, 61});
}

SCREEN(battle_guild_base) { lookAt(staged(play, War::guild, StatusType::STATUS_DEFEND), {52, 24}); }

SCREEN(battle_guild_pointers) {
    StagedSiege& siege = staged(play, War::guild);
    lookAt(siege, {35, 66});
    siege.map().play_arrow({30, 64});
    siege.map().play_area_guide({40, 70});
    siege.map().play_fire_attack_effect(350, siege.map().side().home);
    // The three pointers start together, and this short wait has to suit them all.
    play.wait(0.42);
}

SCREEN(battle_city_streets) {
    StagedSiege& siege = staged(play, War::city, StatusType::STATUS_MELEE);
    siege.home(2'000'012, 2, {42, 45});
    siege.change(siege.place(catapult).id, manned(StagedSiege::me, 1));
    // The march leaves from the tile of the home set above, which is also where the catapult
    // strikes below; the three must be moved together.
    siege.march(1, BattleQueueTypes::TYPE_CITYBATTLE_GOTO, 2'000'012, 2, {42, 45}, {38, 43}, 30);
    lookAt(siege, {42, 44});
    siege.strike("catapultAttack", siege.place(catapult), {42, 45}, 3100);
    play.wait(1.9);
}

SCREEN(battle_city_quarter) { lookAt(staged(play, War::city, StatusType::STATUS_MELEE), {48, 48}); }

SCREEN(battle_guild_entering) {
    staged(play, War::guild);
    changeBattleScene::changeToWorld(War::guild);
    play.wait(1.5);
}

SCREEN(battle_guild_round) {
    staged(play, War::guild);
    changeBattleScene::changeToWorld(War::guild);
    // The same transition as in battle_guild_entering, only 4.3 seconds later.
    play.wait(5.8);
}

SCREEN(battle_city_entering) {
    staged(play, War::city);
    changeBattleScene::changeToWorld(War::city);
    play.wait(1.5);
}

}  // namespace battle_maps_pictures
