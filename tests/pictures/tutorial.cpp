// One screen for each kind of step in the tutorial.
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/alliance.h"
#include "game/guide/guideHelper.h"
#include "host/clock.h"
#include "state/requestManager.h"
#include "tests/pictures/gallery.h"
#include "tests/play/hand.h"

namespace tutorial_pictures {

// A new player who has finished the guides up to `after` follows the hand to that step.
void learnUpTo(Play& play, int after, int step) {
    standin::Player& player = play.server.players.begin()->second;
    player.blocks = player.hidden = standin::Json::object();
    standin::makeNewPlayer(player, host::clock::seconds());
    // Records the last finished guide. It goes in before RequestPlayer, which brings the record to
    // the game, and before resume, which continues from there.
    player.hidden["steps"] = {{"step", after}, {"step_set", standin::Json::array()}};
    g_requestManager->RequestPlayer();
    g_guideManager->resume();
    g_sceneManager->setScene(sceneMode::game);
    // Stops at the wanted step or after 60 taps, so a step that is never reached gives a picture
    // of the wrong step instead of an endless loop.
    for (int taps = 0; taps < 60 && shownStep() != step; ++taps) followTheHand(play);
    play.wait(1.3);
}

// Plays the animation of one step without learning up to it. The step must be in the table, since
// the result of find is used at once.
void animate(Play& play, int step) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    guideHelper::playAnimation(*g_data->guidesteps.find(step), guideHelper::createTouchLayer(), [] {});
    play.wait(0.7);
}

SCREEN(tutorial_place) { learnUpTo(play, 0, 100201); }
SCREEN(tutorial_button) { learnUpTo(play, 0, 100203); }
SCREEN(tutorial_ring) { learnUpTo(play, 100101, 101703); }
SCREEN(tutorial_picture) { learnUpTo(play, 100201, 101806); }
SCREEN(tutorial_spoils) {
    // Step ids do not rise in playing order: finishing guide 100701 leads to step 100601.
    learnUpTo(play, 100701, 100601);
    play.wait(11);  // the adviser waits for the battle to end
}
SCREEN(tutorial_harvest) { learnUpTo(play, 100801, 100702); }
SCREEN(tutorial_tile) { learnUpTo(play, 100601, 100503); }
SCREEN(tutorial_founder) {
    constexpr int lastGuide = 101001, territory = 300403;
    // With 0 as the target, the hand is followed until shownStep gives 0 or the taps run out.
    learnUpTo(play, lastGuide, 0);
    // Founds the alliance by a direct request, before its window opens.
    g_vhHttp->ask("guild/createGuild", {{"create_guild_data", {{"name", "新盟会"}, {"short_name", "新"}}}});
    AllianceMainLayer::open();
    for (int taps = 0; taps < 30 && shownStep() != territory; ++taps) followTheHand(play);
    play.wait(1);
}
SCREEN(tutorial_new_buttons) { animate(play, 301102); }
SCREEN(tutorial_territory) { animate(play, 300202); }
SCREEN(tutorial_gods) { animate(play, 300602); }

}  // namespace tutorial_pictures
