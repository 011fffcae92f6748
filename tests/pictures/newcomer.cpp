// The frame as somebody sees it who has just begun.
#include "core/sceneManager.h"
#include "doors/barracks.h"
#include "doors/buildings.h"
#include "doors/frame.h"
#include "host/clock.h"
#include "state/TaskMode.h"
#include "tests/pictures/gallery.h"

namespace {

standin::Player& beginAnew(Play& play) {
    standin::Player& player = play.server.players.begin()->second;
    player.blocks = player.hidden = standin::Json::object();
    standin::makeNewPlayer(player, host::clock::seconds());
    player["PlayerInfo"]["skip_newbie"] = 1;
    return player;
}

void load(Play& play) {
    g_sceneManager->setScene(sceneMode::loading);
    while (g_sceneManager->getCurrentSceneMode() == sceneMode::loading) play.wait(0.1);
    play.wait(1);
}

}  // namespace

SCREEN(game_newcomer) {
    beginAnew(play);
    load(play);
}

SCREEN(game_newcomer_world) {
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
    player["Player"]["current_exp"] = 450;
    player["PlayerMission"][0]["status"] = TaskStatusType::COMPLETE;
    load(play);
    play.tap("Image_12").wait(4.5);
}
