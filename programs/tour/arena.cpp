// Some weeks later: a duel in the arena, and its replay.
#include "app/registry.h"
#include "core/versionConfig.h"
#include "game/arena/FightPrepare.h"
#include "host/http.h"
#include "programs/tour/road.h"

namespace {

// Nobody watches, so the stage may hurry once its picture is taken.
void watch(Walk& walk, const std::string& stage) {
    walk.until(
        "the first blow", [&] { return walk.shows("WD_Skill_TongYongShouJi_Dst"); }, 90);
    walk.picture(stage);
    walk.find(stage)->setTimeScale(12);
    walk.until(
        "the end of " + stage, [&] { return !walk.shows(stage); }, 120);
}

void tapAway(Walk& walk) {
    walk.until("the end of the celebration", [&] { return walk.shows("tap_to_close"); });
    walk.tapAt({640, 100}).wait(0.2);
}

}  // namespace

void fightADuel(Walk& walk) {
    // A newcomer's city is too small for the arena.
    const Json wish = {{"grown", g_vhHttp->getUUID().text}};
    require(host::http::ask({versionConfig().configHost + "/control", wish.dump()}).ok, "the account has grown");
    g_PlayerMode->forget();  // or thirty new levels would be celebrated
    require(g_PlayerMode->RequestData(), "the grown lord is known");
    require(g_playerInfoData->RequestData(), "the adviser has nothing to teach him");
    require(g_PlayerBuildMode->RequestData() && g_GeneralMode->RequestData(), "the grown city is known");
    g_saveCache->set("tournament_count_save", 4);
    g_saveCache->set("tournament_auto", 1);

    FightPrepare::show();
    walk.until("the arena", [&] { return walk.shows("Button_3"); });
    walk.wait(0.3).tap("Button_3");
    watch(walk, "tournament");
    walk.until("the result", [&] { return walk.shows("Button_gb"); });
    tapAway(walk);
    walk.tap("Button_gb").wait(0.3);
    if (walk.shows("middle")) tapAway(walk);

    walk.tap("Button_juntuan01");
    walk.until("the record", [&] { return walk.shows("Text_n1"); });
    walk.wait(0.3).tap("Button_1");
    watch(walk, "tournament_backplay");
    walk.tap("close_btn").wait(0.2).tap("Button_1").wait(0.2);
}
