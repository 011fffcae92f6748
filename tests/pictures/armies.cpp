/*
 * Opens the drill window in its different states and two smaller army windows, waiting before a
 * tap so that the button is there to be hit.
 */
#include "doors/army.h"
#include "game/army/PrepareArmyView.h"
#include "game/army/noArmyConfirm.h"
#include "tests/pictures/gallery.h"

namespace armies_pictures {

SCREEN(armies_first) {
    DrillView::open();
    play.wait(1);
}

SCREEN(armies_away) {
    DrillView::open(2);
    play.wait(1);
}

SCREEN(armies_general) {
    DrillView::open(3);
    play.wait(1).tap("btn_general").wait(1);
}

SCREEN(armies_soldiers) {
    DrillView::open(3);
    play.wait(1).tap("btn_army").wait(1);
}

SCREEN(armies_idle) {
    PrepareArmyView::open();
    play.wait(0.5);
}

SCREEN(armies_none) {
    noArmyConfirm();
    play.wait(0.5);
}

}  // namespace armies_pictures
