/*
 * Shows the pages of the god generals. The chosen id decides what state the window opens in, and
 * shrine hands the player back so that a screen can go on tapping in one chain.
 */
#include "doors/gods.h"
#include "tests/pictures/gallery.h"

namespace gods_pictures {

Person& shrine(Play& play, int god) {
    GodGeneralEnhance::open(god);
    return play.wait(0.3);
}

SCREEN(god_level) { shrine(play, 10023).tap("material_51025").wait(0.1).tap("material_51025").wait(0.6); }
SCREEN(god_skill) { shrine(play, 10006).tap("tab_god_skill").tap("btn_raise").wait(0.6); }
SCREEN(god_battle_skills) { shrine(play, 10001).tap("tab_battle_skill").wait(0.3); }
SCREEN(god_wash) { shrine(play, 10001).tap("tab_wash").tap("slot_2").wait(0.3); }
SCREEN(god_wash_skills) { shrine(play, 10001).tap("tab_wash").tap("btn_all_skills").wait(0.3); }
SCREEN(god_conditions) { shrine(play, 10031); }
SCREEN(god_turning) { shrine(play, 10050).tap("Button_hs").wait(2.4); }

SCREEN(god_new_star) {
    shrine(play, 10023);
    // Five taps with a pause of 0.2 after each; with the 1.3 below, the picture comes 1.5 after
    // the last tap.
    for (int step = 0; step < 5; ++step) play.tap("Button_starup").wait(0.2);
    play.wait(1.3);
}

}  // namespace gods_pictures
