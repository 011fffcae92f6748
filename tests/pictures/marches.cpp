#include "standin/marches.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "doors/lord.h"
#include "host/clock.h"
#include "standin/records.h"
#include "state/kingInfoData.h"
#include "tests/pictures/gallery.h"

namespace marches_pictures {

void toWorld(Play& play) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.2);
    changeMapScene::changeToWorld(true);
    play.wait(1.5);
}

void sendArmies(Play& play) {
    standin::Player& player = play.server.players.begin()->second;
    const std::int64_t now = host::clock::seconds();
    // Removes the player's earlier marches, so just the three below are on the map.
    standin::marchesOf(player).clear();
    sendOut(player, 501, 101, 640, 610, 0, now - 130);
    sendOut(player, 502, 601, 690, 660, 0, now - 100);
    sendOut(player, 503, 201, 625, 602, 0, now - 20);
}

SCREEN(game_marches) {
    sendArmies(play);
    toWorld(play);
}

SCREEN(game_marches_all_and_king_war) {
    play.server.answers["king/getinfo"] = [](standin::Call& call) {
        // The war began 900 seconds ago and ends in 4100, so the present falls inside it.
        call.data["King"] = {{"status", 1},
                             {"start_time", standin::timeText(call.now - 900)},
                             {"end_time", standin::timeText(call.now + 4100)}};
    };
    g_kingInfo->RequestData();
    sendArmies(play);
    toWorld(play);
    play.tap("Panel_6").wait(0.5);
}

SCREEN(lord_active_skills) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.2);
    mianSkillView::createLayer();
    play.wait(0.5);
}

}  // namespace marches_pictures
