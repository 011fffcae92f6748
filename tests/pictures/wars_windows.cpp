/*
 * Shows the windows of the guild war and the city war. The helpers page, formation and campMap
 * each open one starting window and return the Play, so a screen goes on from there in a chain of
 * taps. Results of earlier rounds are written into the server's round before the window opens and
 * asks for them.
 */
#include "doors/activity.h"
#include "game/wars/CityMap.h"
#include "game/wars/FormationView.h"
#include "game/wars/MapInfoView.h"
#include "game/wars/matchRecords.h"
#include "standin/siege/schedule.h"
#include "state/ActivityData.h"
#include "tests/pictures/gallery.h"

namespace wars_windows_pictures {

Play& page(Play& play, int activity) {
    g_activityData->RequestData();
    ActivityMainLayer::show(data::ActivityId{activity});
    return play.wait(0.6);
}

Play& formation(Play& play) {
    FormationView::open(War::guild);
    return play.wait(0.4);
}

// The map of the camps after the player's camp has won a city.
Play& campMap(Play& play) {
    standin::Json& round = standin::siege::roundOf(play.player(), War::city);
    // The owner and the entry in the history have to agree: city 2001 belongs to camp 1, and camp
    // 1 won the battle for it.
    round["owners"]["2001"] = 1;
    round["history"].push_back(
        {{"score", 40}, {"battleInfo", {{"city_id", 2001}, {"start_time", 1790000000}, {"win_camp", 1}}}});
    CityMap::open();
    return play.wait(0.5);
}

SCREEN(wars_guild_page) {
    standin::Json& round = standin::siege::roundOf(play.player(), War::guild);
    // The second round with one won battle in its history, so the page has a past result to show.
    // It must be set before page requests the data.
    round["number"] = 2;
    round["history"].push_back(
        {{"won", true},
         {"battleInfo",
          {{"guild_1_name", "函谷关"}, {"guild_2_name", "河西盟"}, {"guild_2_id", 2000012}, {"guild_2_avatar", 2}}}});
    page(play, 1025);
}
SCREEN(wars_members) { page(play, 1025).tap("Button_1").wait(0.4).tap("Button_2").wait(3); }
SCREEN(wars_records) {
    // The last record gives its first value alone and the rest keep their defaults, so one line
    // has no opponent.
    MatchRecordView::open({{3, 2000012, 2, "河西盟", 1}, {2, 3000040, 5, "云梦泽", 0}, {1}});
    play.wait(0.3);
}
SCREEN(wars_guild_rewards) {
    MatchRewardView::open();
    play.wait(0.3);
}
SCREEN(wars_battlefield) {
    MapInfoView::open();
    play.wait(0.3);
}
SCREEN(wars_plans) {
    MapInfoView::open();
    play.wait(0.3).tap("Button_ys").wait(0.3);
}
SCREEN(wars_plan) {
    MapInfoView::open();
    // The long wait at the end lets the plan play for about five seconds before the picture is
    // taken.
    play.wait(0.3).tap("Button_ys").wait(0.3).tap("JingGongA").wait(5.2);
}
SCREEN(wars_formation) { formation(play); }
SCREEN(wars_generals) { formation(play).tap("army_1").wait(0.5); }
SCREEN(wars_skills) { formation(play).tap("btn_skills").wait(0.3); }

SCREEN(wars_city_page) { page(play, 1029); }
SCREEN(wars_reference) { page(play, 1029).tap("Image_dt").wait(0.3); }
SCREEN(wars_camp_map) { campMap(play); }
// City 2001 is the one campMap gave to the player's camp; 2002 in the next screen has no owner set
// here.
SCREEN(wars_own_city) { campMap(play).tap("Button_2001").wait(0.4); }
SCREEN(wars_other_city) { campMap(play).tap("Button_2002").wait(0.4); }
SCREEN(wars_sign_up) { campMap(play).tap("Button_2003").wait(0.3).tap("Button_jr").wait(0.4); }
SCREEN(wars_shop) { campMap(play).tap("Button_2001").wait(0.4).tap("Shop").wait(0.4); }
SCREEN(wars_science) { campMap(play).tap("btn_science").wait(0.4); }
SCREEN(wars_occupation) { campMap(play).tap("Panel_ss").wait(0.4); }
SCREEN(wars_titles) { campMap(play).tap("Image_6").wait(0.4); }
SCREEN(wars_city_rewards) { campMap(play).tap("Image_3").wait(0.4); }

}  // namespace wars_windows_pictures
