/*
 * Shows windows kept under game/retired: the collecting queue, the gods and the tavern. The
 * helpers shrine and tavern open a window and return what the wait returns, so a screen can go on
 * tapping in one chain.
 */
#include "game/retired/CollectResourceLayer.h"
#include "game/retired/GeneralRecruitLayer.h"
#include "game/retired/GodGeneralGodLayer.h"
#include "tests/pictures/gallery.h"

namespace retired_pictures {

Person& shrine(Play& play, int god) {
    GodGeneralGodLayer::open(god);
    return play.wait(0.3);
}

Person& tavern(Play& play) {
    GeneralRecruitLayer::open(14005);
    return play.wait(1.6);
}

SCREEN(retired_queue) {
    CollectResourceLayer::open();
    play.wait(0.3);
    // Takes the point (50, 50) inside the node, which is its middle if it measures 100 by 100.
    const auto middle = [&](const char* name) { return play.find(name)->toWorld({50, 50}); };
    // Drags both sources onto the building in turn. Each touch is lifted before the next one
    // begins, since both use finger 0.
    for (const char* source : {"btn_2", "btn_5"}) {
        stage::director().touchBegin(0, middle(source));
        stage::director().touchMove(0, middle("pic_building"));
        stage::director().touchEnd(0, middle("pic_building"));
    }
    play.wait(0.1);
}

SCREEN(retired_god) {
    shrine(play, 10023).tap("btn_feed").wait(0.2).tap("item_51025").tap("btn_use").wait(3).tap("btn_close").wait(1.2);
}
SCREEN(retired_god_conditions) { shrine(play, 10031); }
SCREEN(retired_god_experience) { shrine(play, 10023).tap("btn_feed").wait(0.3); }
SCREEN(retired_god_skills) { shrine(play, 10006).tap("btn_skill").wait(0.3); }
SCREEN(retired_tavern) { tavern(play); }
SCREEN(retired_tavern_newcomer) { tavern(play).tap("btn_recruit_1").wait(4.5); }
SCREEN(retired_codex) { tavern(play).tap("btn_codex").wait(0.3); }

}  // namespace retired_pictures
