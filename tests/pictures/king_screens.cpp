/*
 * Stages the war hall and the king's screens. Helpers first bring the war to a given point, with a
 * rally started, a town taken or the crown won, then open the matching window and return the
 * player, so that a screen adds just its own taps. The order matters: the windows show what has
 * happened so far, so the war steps come before the opening.
 */
#include "doors/activity.h"
#include "doors/king.h"
#include "doors/warhall.h"
#include "game/king/kingNoticeLayer.h"
#include "state/ActivityData.h"
#include "tests/pictures/gallery.h"
#include "tests/play/skill_log.h"
#include "tests/play/war_steps.h"

namespace king_screens_pictures {

using namespace warSteps;

// The second argument is how far time is skipped after the rally starts. The screens use 30 to see
// the rally still under way and 700 to find it in the log.
Person& warHall(Play& play, int later) {
    startRally();
    play.skip(later);
    BattleHallView::open();
    return play.wait(0.3);
}

Person& reportFrom(Play& play, int row) {
    warHall(play, 700).tap("btn_record").wait(0.2).tap("btn_battle").wait(1);
    // The cast to a reference throws std::bad_cast if the node found is not a list, so a changed
    // layout fails here and not later.
    dynamic_cast<ListView&>(*play.find("ListView_1")).showRow(row);
    return play.wait(0.1);
}

Person& court(Play& play) {
    winCrown(play);
    play.wait(5);
    // The crown is won on the server, so the king's data is requested again before the court
    // opens.
    g_kingInfo->RequestData();
    kingEnthroneLayer::open();
    return play.wait(0.3);
}

Person& kingWar(Play& play) {
    takeTown(play);
    kingActivityLayer::open();
    return play.wait(0.4);
}

SCREEN(warhall) { warHall(play, 30); }
SCREEN(warhall_rally) { warHall(play, 30).tap("right").wait(0.3); }
SCREEN(warhall_invitation) { warHall(play, 30).tap("btn_invite").wait(0.3).tap("btn_member").wait(0.1); }
SCREEN(warhall_log) { warHall(play, 700).tap("btn_record").wait(0.2); }
SCREEN(warhall_log_report) { warHall(play, 700).tap("btn_record").wait(0.2).tap("btn_battle").wait(1); }
SCREEN(warhall_log_troops) { reportFrom(play, 3); }
SCREEN(warhall_log_details) {
    reportFrom(play, 3);
    // The list is first moved to row 3, and the button is then taken from row 4, so the row must
    // be there by that time.
    const Node& button = dynamic_cast<ListView&>(*play.find("ListView_1")).row(4)->get("Button_1");
    play.tapAt(button.toWorld({10, 10})).wait(0.3);
}
SCREEN(warhall_log_skills) { openLogOfSkills(play); }
// The log is opened while the argument is worked out, so it is on the screen before the tap. The
// point is measured from the button found in it.
SCREEN(warhall_log_skill_details) { play.tapAt(openLogOfSkills(play).get("Button_1").toWorld({10, 10})).wait(0.3); }
SCREEN(warhall_rally_to_join) { warHall(play, 30).tap("left").wait(0.3); }
SCREEN(king_war) { kingWar(play); }
SCREEN(king_points) { kingWar(play).tap("Button_1").wait(0.2); }
SCREEN(king_town) { showTakenTown(play); }
SCREEN(king_info) {
    kingInfoLayer::open();
    play.wait(0.3);
}
SCREEN(king_history) {
    // The difference from king_info is that a war has been awaited first, so the same window has a
    // past to show.
    awaitWar(play);
    kingInfoLayer::open();
    play.wait(0.3);
}
SCREEN(king_page) {
    g_activityData->RequestData();
    ActivityMainLayer::show(data::ActivityId::kingWar);
    play.wait(0.6);
}
SCREEN(king_notice) {
    // The parsed value is used without a test, so the text must remain valid JSON.
    kingNoticeLayer::createLayer(*Value::parse(R"({"king_nick": "燕云骑"})"));
    play.wait(0.6);
}
SCREEN(king_court) { court(play); }
SCREEN(king_court_gifts) { court(play).tap("tab_gift").wait(0.3); }
SCREEN(king_post) { court(play).tap("post_2").wait(0.2); }
SCREEN(king_picker) { court(play).tap("post_2").wait(0.2).tap("btn_appoint").wait(0.2); }
SCREEN(king_picker_members) {
    court(play).tap("post_2").wait(0.2).tap("btn_appoint").wait(0.2).tap("btn_guild").wait(0.3);
}

}  // namespace king_screens_pictures
