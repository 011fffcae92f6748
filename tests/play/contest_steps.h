#pragma once
#include "doors/activity.h"
#include "state/ActivityData.h"
#include "state/AllianceMissionData.h"
#include "tests/play/play.h"

inline void openContest(Play& play, int activity, int para = 0) {
    g_activityData->RequestData();
    ActivityMainLayer::show(data::ActivityId{activity}, para);
    play.wait(0.8);
}

// Starts the alliance's missions. In the stand-in they begin when a player first asks for them.
inline void beginMissions() { g_allianceMissionData->RequestData(); }
constexpr int missionsLast = 1500, missionsPause = 600;  // seconds

// Chooses three archers and begins a turn. The archery page must be open, with no archer chosen yet.
inline void chooseArchers(Play& play) {
    play.tap("btn_start").wait(0.5);
    for (std::size_t i = 0; i < 3; ++i) play.tap("general_" + play.player()["PlayerGeneral"][i]["general_id"].dump());
    play.tap("btn_confirm").wait(0.3);
}

inline void shoot(Play& play) {
    for (const char* button : {"btn_power", "btn_power", "btn_angle", "btn_angle"}) play.tap(button).wait(0.4);
    play.wait(1.6);
}

inline void beginCards(Play& play) {
    play.player()["PlayerLotteryInfo"]["draw_card_id"] = 3;
    play.player()["PlayerDrawCard"]["chest_type_id"] = 3;
    openContest(play, 1009);
}
