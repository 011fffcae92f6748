/*
 * Takes the first day's gift from the sign-in calendar and checks that it was counted.
 */
#include "programs/tour/road.h"
#include "state/PlayerMode.h"

void signIn(Walk& walk) {
    walk.tap("Image_Sign");
    walk.until("the calendar", [&] {
        return walk.shows("Panel_day1") && !walk.find("Panel_day1")->get("Panel_icon").children().empty();
    });
    walk.settle().picture("sign-in");
    walk.tap("Panel_day1");
    walk.until("today's gift", [&] { return walk.shows("Panel_taken"); });
    // Exactly 1, so the stretch needs an account whose count was still 0.
    require(g_PlayerMode->GetData()->sign_times == 1, "the sign-in is counted");
    walk.wait(4);  // until the gifts have flown into the bag
    walk.tap("btn_close");
}
