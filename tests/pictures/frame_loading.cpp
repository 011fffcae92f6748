/*
 * Switches the game to a whole scene, such as loading, opening, city or world, and then feeds it
 * the events that make its notices appear. The scene is set first and given time, as the events
 * are meant for what it puts up.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "tests/pictures/gallery.h"

namespace frame_loading_pictures {

// Wraps the text as a notice of type 0. The text may carry colour marks, with a bar between its
// pieces, as in game_world.
void announce(const char* text) {
    g_gameCommon->dispatchEvent(Consts::CustomEvent::MerryGoRound,
                                toValue({{"data", {{"type", 0}, {"gm_notice", text}}}}));
}

SCREEN(loading_screen) {
    g_sceneManager->setScene(sceneMode::loading);
    play.wait(0.1);
}

SCREEN(opening) {
    g_sceneManager->setScene(sceneMode::cg);
    play.wait(7);
}

SCREEN(game_home) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    g_gameCommon->dispatchEvent(Consts::CustomEvent::Attacked);
    g_gameCommon->dispatchEvent(Consts::CustomEvent::Item);
    mainSurfaceMenu::doGuildTipUpdate(true);
    mainSurfaceMenu::showGatherIcon(toValue(
        {{"Data", {{"info", {{"type", "attackPlayer"}, {"nick", "云中子"}, {"target_player_nick", "北地枪王"}}}}}}));
    play.wait(4);
}

SCREEN(game_world) {
    g_sceneManager->setScene(sceneMode::game);
    // A short pause between setting the game scene and leaving it for the world map.
    play.wait(0.01);
    changeMapScene::changeToWorld();
    play.wait(4);
    g_gameCommon->dispatchEvent(Consts::CustomEvent::Attacked);
    announce("<#240,150,120#>今夜子时|开仓放粮，各位城主切勿错过！");
    play.wait(4);
}

}  // namespace frame_loading_pictures
