// The screens of a player who has just begun.
#include "core/sceneManager.h"
#include "data/tasks.h"
#include "doors/army.h"
#include "doors/barracks.h"
#include "doors/buildings.h"
#include "doors/frame.h"
#include "host/clock.h"
#include "state/TaskMode.h"
#include "tests/pictures/gallery.h"

namespace newcomer_pictures {

// Turns the server's first player into a new one, in place. The game learns of it through load, so
// a screen makes its own changes to the returned player between the two calls.
standin::Player& beginAnew(Play& play) {
    standin::Player& player = play.server.players.begin()->second;
    player.blocks = player.hidden = standin::Json::object();
    standin::makeNewPlayer(player, host::clock::seconds());
    player["PlayerInfo"]["skip_newbie"] = 1;
    return player;
}

// Goes through the loading scene again so that the game takes in the changed player. The loop ends
// only when that scene gives way to another; the last second lets the new scene settle.
void load(Play& play) {
    g_sceneManager->setScene(sceneMode::loading);
    while (g_sceneManager->getCurrentSceneMode() == sceneMode::loading) play.wait(0.1);
    play.wait(1);
}

SCREEN(game_newcomer) {
    beginAnew(play);
    load(play);
}

SCREEN(game_newcomer_world) {
    // Runs the whole body of the game_newcomer screen as a first step, so a change there also
    // changes this picture.
    show_game_newcomer(play);
    changeMapScene::changeToWorld();
    play.wait(10);
}

SCREEN(camp_newcomer) {
    show_game_newcomer(play);
    SoldierTraningLayer::createLayer(4001);
    play.wait(0.5);
}

SCREEN(camp_newcomer_upgrade) {
    show_game_newcomer(play);
    buildingUpgrade::open(4001, {}, g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::infantry));
    play.wait(0.5);
}

SCREEN(lord_level_up) {
    standin::Player& player = beginAnew(play);
    // These values and the finished task go in before load. The tap on Image_12 then collects the
    // reward, which brings the new level.
    player["Player"]["current_exp"] = 49950;
    player["Player"]["level"] = 8;
    player["PlayerMission"][0]["status"] = TaskStatusType::COMPLETE;
    load(play);
    play.tap("Image_12").wait(4.5);
}

// The task leads to a field that has to be harvested first. After that, the ring menu still marks the button for the
// task.
SCREEN(task_harvest) {
    standin::Player& player = beginAnew(play);
    player["PlayerMission"][0].update({{"mission_id", 1002}, {"mission_type", 1}});
    // Sets the start of production back by an hour in each building, so there is something to
    // harvest.
    for (auto& building : player["PlayerBuild"]) building["resource_start_time"] = host::clock::seconds() - 3600;
    load(play);
    play.tap("Image_12").wait(1.5);
}

SCREEN(task_after_harvest) {
    show_task_harvest(play);
    // The field takes two taps: the first harvests, the second opens the ring menu.
    for (int taps = 0; taps < 2; ++taps) play.tap("3001").wait(1.5);
}

SCREEN(game_newcomer_armies) {
    // Set before load, because the army window is opened from what the game has loaded.
    beginAnew(play)["PlayerBuff"]["corps_in_control"]["v"] = 1;
    load(play);
    battleSettingView::createLayer({.x = 20, .y = 20}, [](long long, bool) {});
    play.wait(1);
}

SCREEN(game_newcomer_second_army) {
    show_game_newcomer_armies(play);
    play.tap("btn_unled").wait(1);
}

SCREEN(task_second_army) {
    standin::Player& player = beginAnew(play);
    player["PlayerBuff"]["corps_in_control"]["v"] = 1;
    // Overwrites just these two fields of the first task; its other fields stay as makeNewPlayer
    // left them.
    player["PlayerMission"][0].update({{"mission_id", 1012}, {"mission_type", data::raiseArmy}});
    load(play);
    play.tap("Image_12").wait(2);
}

}  // namespace newcomer_pictures
