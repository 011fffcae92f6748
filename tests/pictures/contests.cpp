/*
 * Stages contest windows for the gallery by acting as a player: it opens a contest, often by its
 * number, taps through to the wanted page and pauses. Changes to the server's answers or to the
 * player's record come before the window opens, so that it starts out from them. The closing pause
 * decides which moment of an animation or reply the picture holds.
 */
#include "doors/contests.h"
#include "state/PlayerMode.h"
#include "tests/pictures/gallery.h"
#include "tests/play/contest_steps.h"

namespace contests_pictures {

// Taps run in list order with a pause of 0.5 after each, so the four taps of contest_aim take 2 in
// pauses. An empty list leaves the window as it stands once the archers are chosen.
void archery(Play& play, std::initializer_list<const char*> taps) {
    openContest(play, 1032);
    chooseArchers(play);
    for (const char* button : taps) play.tap(button).wait(0.5);
}

void betweenPeriods(Play& play) {
    // Set before the contest opens, or its first request would get the usual answer. The time is
    // counted from the call itself, so the next match lies ahead whenever the request comes.
    play.server.answers["limit_match/showlimitmatch"] = [](auto& call) {
        call.data["next_match_time"] = call.now + 4000;
    };
    openContest(play, 1002);
}

SCREEN(contest_archery) { archery(play, {}); }
SCREEN(contest_archers) { archery(play, {"btn_generals"}); }
SCREEN(contest_aim) { archery(play, {"btn_start", "btn_power", "btn_power", "btn_angle"}); }
SCREEN(contest_shot) {
    archery(play, {"CheckBox_ten", "btn_start"});
    shoot(play);
}
SCREEN(contest_arrows) { archery(play, {"btn_buy"}); }
SCREEN(contest_exchange) { archery(play, {"btn_exchange"}); }
SCREEN(contest_exchange_good) { archery(play, {"btn_exchange", "good_5"}); }
SCREEN(contest_ranks) { archery(play, {"btn_rank"}); }
SCREEN(contest_rank_awards) { archery(play, {"btn_rank", "btn_award"}); }
SCREEN(contest_board) {
    openContest(play, 1009);
    play.tap("Image_34").wait(1.2);
}
SCREEN(contest_square) {
    openContest(play, 1009);
    play.tap("Panel_2").wait(0.4);
}
SCREEN(contest_cards) { beginCards(play); }
SCREEN(contest_cards_open) {
    beginCards(play);
    play.tap("Button_3").wait(2.1).tap("card_5").wait(0.3).tap("btn_ok2").wait(0.9);
}
SCREEN(contest_cards_left) {
    beginCards(play);
    play.tap("Button_ck").wait(0.4);
}
SCREEN(contest_mission) { openContest(play, 1003); }
SCREEN(contest_mission_rewards) {
    openContest(play, 1003);
    play.tap("Button_5").wait(0.4);
}
SCREEN(contest_jade) {
    // This changes the server's record, so the client has to request its data again before the
    // layer opens.
    play.player()["Player"]["hsb"] = 4;
    g_PlayerMode->RequestData();
    ActivityJadeMainLayer::open();
    play.wait(0.4);
}
SCREEN(contest_invasion) {
    beginMissions();
    ActivityHuangJinQiYi::show();
    play.wait(0.4);
}
SCREEN(contest_invasion_log) {
    beginMissions();
    ActivityHuangJinQiYi::show();
    play.skip(125).tap("Button_yq2").wait(0.5);
}
SCREEN(contest_strongholds) {
    beginMissions();
    strongholdFindView::open();
    play.wait(0.5);
}
SCREEN(contest_match) { openContest(play, 1002); }
SCREEN(contest_match_ranking) {
    openContest(play, 1002);
    play.tap("btn_today").wait(0.5);
}
SCREEN(contest_match_prizes) {
    openContest(play, 1002);
    play.tap("btn_total").wait(0.5).tap("tab_award").wait(0.3);
}
SCREEN(contest_match_pause) { betweenPeriods(play); }
SCREEN(contest_match_history) {
    betweenPeriods(play);
    play.tap("btn_history").wait(0.5);
}

}  // namespace contests_pictures
