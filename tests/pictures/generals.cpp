/*
 * Opens the tavern and the office of the generals and taps to their tabs and follow-up views.
 */
#include "doors/generals.h"
#include "game/generals/PubCollectionReward.h"
#include "tests/pictures/gallery.h"

namespace generals_pictures {

SCREEN(tavern) {
    PubLayer::open();
    play.wait(1);
}

SCREEN(tavern_recruited) {
    PubLayer::open();
    play.wait(0.5).tap("tab_recruited").wait(1);
}

SCREEN(tavern_stars) {
    PubCollectionReward::open([] {});
    play.wait(0.5);
}

SCREEN(office) {
    OfficeLayer::open();
    play.wait(1);
}

SCREEN(office_god) {
    OfficeLayer::open();
    play.wait(1).tap("tab_god").wait(0.5);
}

SCREEN(tavern_pieces) {
    PubLayer::open();
    // The wait is finished before the list is looked up, because C++ evaluates the object of a
    // call before its arguments. The point is relative to the list.
    play.wait(0.5).tapAt(play.find("list")->toWorld({200, 120})).wait(0.3);
}

SCREEN(tavern_newcomer) {
    PubLayer::open();
    play.wait(0.5).tap("btn_recruit").wait(4.6);
}

}  // namespace generals_pictures
