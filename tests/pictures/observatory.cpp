/*
 * Shows the observatory's tabs, the rankings and the adviser's windows. The observatory screens
 * share withArmour and the adviser's main window goes through advise; both write to the server's
 * player, have the game request the data again and open the window after that. Rankings and the
 * remaining adviser windows open directly, and taps lead on to their inner pages.
 */
#include "doors/observatory.h"
#include "doors/advisor.h"
#include "doors/rankings.h"
#include "state/BagMode.h"
#include "state/PlayerInfoData.h"
#include "tests/pictures/gallery.h"

namespace observatory_pictures {

using enum CornucopiaView::Tab;

void withArmour(Play& play, CornucopiaView::Tab tab) {
    // The counts come from the remainder by 9: pieces 51001 to 51006 get 7, 8, 0, 1, 2 and 3, so
    // one piece has a count of zero.
    for (int piece = 51001; piece <= 51006; ++piece)
        play.player()["PlayerItem"][std::to_string(piece)] = {{"id", piece}, {"item_id", piece}, {"num", piece % 9}};
    g_BagMode->RequestData();
    CornucopiaView::open(tab);
    play.wait(0.6);
}

// The status decides which page the same window shows: 0 gives the choice of an adviser, 1 the
// targets.
void advise(Play& play, int status) {
    play.player()["PlayerInfo"]["secretary_status"] = status;
    g_playerInfoData->RequestData();
    RaidersMainView::open();
    play.wait(1.5);
}

SCREEN(observatory_stars) { withArmour(play, astrology); }
SCREEN(observatory_drawing) {
    withArmour(play, astrology);
    play.tap("btn_one").wait(0.8);
}
SCREEN(observatory_meteors) { withArmour(play, meteors); }
SCREEN(observatory_combine) { withArmour(play, combine); }
SCREEN(observatory_altars) { withArmour(play, sacrifice); }
SCREEN(observatory_sacrifice) {
    withArmour(play, sacrifice);
    // Changes the server's flags with the window already open, just before the tap.
    play.player()["PlayerInfo"].update({{"sacrifice_flag", 1}, {"sacrifice_free_flag", 0}});
    play.tap("btn_camp").wait(0.3);
}
SCREEN(observatory_smelt) {
    withArmour(play, decompose);
    play.tap("btn_batch").tap("slot_2").wait(0.2);
}
SCREEN(observatory_smelt_counts) {
    withArmour(play, decompose);
    // A second tap on the same slot is the one difference from observatory_smelt.
    play.tap("btn_batch").tap("slot_2").tap("slot_2").wait(0.2);
}

SCREEN(rankings_alliances) {
    RankView::open();
    play.wait(0.5);
}
SCREEN(rankings_lords) {
    RankView::open();
    play.wait(0.2).tap("Button_h3").wait(0.5);
}
SCREEN(rankings_cross_kills) {
    RankCrossView::open();
    play.wait(0.5);
}
SCREEN(rankings_cross_pairings) {
    RankCrossView::open();
    play.wait(1.2).tap("Button_2").wait(0.4);
}

SCREEN(advisor_choice) { advise(play, 0); }
SCREEN(advisor_turn_off) {
    advise(play, 0);
    play.tap("btn_noHelp").wait(0.2);
}
SCREEN(advisor_targets) { advise(play, 1); }
SCREEN(advisor_power) {
    PowerView::open();
    play.wait(0.1).tap("chapter_2").wait(0.2);
}
SCREEN(advisor_questions) {
    FaqView::open();
    play.wait(0.2);
}

}  // namespace observatory_pictures
