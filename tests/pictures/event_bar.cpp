/*
 * Enters the city and opens the bars at its edge. The player's data is requested before the scene
 * is set, and a long wait follows so that the city has settled before a button is looked up.
 */
#include "core/sceneManager.h"
#include "state/requestManager.h"
#include "tests/pictures/gallery.h"

namespace event_bar_pictures {

void enterCity(Play& play) {
    g_requestManager->RequestDataIndex({"Player", "PlayerBuild", "PlayerHelp", "PlayerOnlineAward", "PlayerInfo",
                                        "PlayerTarget", "PlayerSoldierInjured", "PlayerScience"});
    g_sceneManager->setScene(sceneMode::game);
    play.wait(12);
}

// Taps the button in that layout, because several layouts use the same names.
void tapIn(Play& play, const char* layout, const char* button) {
    // The point is 20 by 20 inside the button, turned into window coordinates.
    play.tapAt(play.find(layout)->find(button)->toWorld({20, 20}));
    play.wait(0.6);
}

SCREEN(feature_buttons) { enterCity(play); }

SCREEN(event_bar) {
    enterCity(play);
    tapIn(play, "RightButton", "Button_1");
}

SCREEN(event_bar_help) {
    enterCity(play);
    tapIn(play, "RightButton", "Button_3");
    tapIn(play, "RightButton", "Button_3");
}

}  // namespace event_bar_pictures
