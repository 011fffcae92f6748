/*
 * Opens the smithy on one of its pages and taps on to a given state. Stock that a page needs is
 * added on the server before the page opens.
 */
#include "doors/smithy.h"
#include "standin/rules.h"
#include "tests/pictures/gallery.h"

namespace forge_pictures {

using namespace SmithyBaseLayer;

SCREEN(forge_worn) {
    open(Advance);
    play.wait(0.8);
}

SCREEN(forge_idle) {
    open(Advance);
    play.wait(0.1).tap("btn_toggle").wait(0.4).tap("btn_advance").wait(0.25);
}

SCREEN(forge_breakthrough) {
    // Adds one piece of the very item that is advanced on the next line, so the two ids must stay
    // equal.
    standin::addCount(play.player()["PlayerEquipment"], "item_id", 1000105, 1);
    advance(1000105);
    play.wait(0.4);
}

SCREEN(forge_picker) {
    open(Recast);
    // Picks by position, not by name, so the point has to stay on an entry of the picker if its
    // layout changes; forge_recast relies on the same point.
    play.wait(0.1).tap("frame").wait(0.4).tapAt({400, 450}).wait(0.1);
}

SCREEN(forge_picker_universal) {
    open(Decompose);
    play.wait(0.1).tap("slot_1").wait(0.2).tap("tab_universal").wait(0.2);
}

SCREEN(forge_recast) {
    open(Recast);
    play.wait(0.1).tap("frame").wait(0.4).tapAt({400, 450}).tap("btn_confirm").wait(0.3);
}

SCREEN(forge_decompose) {
    open(Decompose);
    play.wait(0.1).tap("btn_batch").wait(0.3);
}

SCREEN(forge_compose) {
    open(Compose, {.id = 30103});
    play.wait(0.5);
}

SCREEN(forge_compose_batch) {
    open(Compose, {.id = 30103});
    play.wait(0.1).tap("btn_compose").tap("btn_plus").wait(0.2);
}

}  // namespace forge_pictures
