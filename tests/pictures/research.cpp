/*
 * Shows the research trees and the popup of a single science in each of its states, opening the
 * popup straight away without tapping through the tree.
 */
#include <algorithm>

#include "doors/research.h"
#include "game/research/SciencePopup.h"
#include "tests/pictures/gallery.h"

namespace research_pictures {

SCREEN(research_army) {
    ScienceLayer::open();
    play.wait(1);
}

SCREEN(research_country) {
    ScienceLayer::open(ScienceLayer::country, 8701);
    play.wait(1);
}

// Opens the popup for the first science above level 0 in that state. If there is none, the picture
// has no popup.
void openPopup(Play& play, Science::State state) {
    for (const ScienceItem& item : Science::instance().getModeData())
        if (item.level() > 0 && Science::instance().getStateByType(item.getTypeId()) == state) {
            openWindow<SciencePopup>(item.getTypeId());
            break;
        }
    play.wait(0.5);
}

SCREEN(research_first) {  // takes a second, so the button for gems is off
    play.player()["PlayerScience"] = standin::Json::array();
    // The restart makes the game load the emptied list.
    play.restart();
    openWindow<SciencePopup>(1);
    play.wait(0.5);
}
SCREEN(research_next_level) { openPopup(play, Science::learnable); }
SCREEN(research_running) { openPopup(play, Science::learning); }
SCREEN(research_done) { openPopup(play, Science::atTop); }

}  // namespace research_pictures
