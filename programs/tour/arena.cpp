// A duel in the arena some weeks later, and its replay.
#include "app/registry.h"
#include "core/Consts.h"
#include "game/duel/effects.h"
#include "programs/tour/road.h"

namespace {

// Takes a picture of the stage. Then the stage may hurry, because nobody watches.
void watch(Walk& walk, const std::string& stage) {
    walk.await(stage).until(
        "the first blow", [&] { return walk.shows(duel::hitSpark); }, 90);
    walk.picture(stage);
    walk.find(stage)->setTimeScale(12);
    walk.until(
        "the end of " + stage, [&] { return !walk.shows(stage); }, 180);
}

void tapAway(Walk& walk) { walk.await("tap_to_close").tapAt({640, 100}).wait(0.2); }

}  // namespace

void fightADuel(Walk& walk) {
    g_saveCache->set("tournament_count_save", 4);  // from the fifth duel on the generals may fight automatically
    g_saveCache->set("tournament_auto", 1);

    tapBuilding(walk, g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::tournament)->position);
    walk.tap("Button_3", "FightPrepare");
    watch(walk, "tournament");
    walk.await("Button_gb");
    tapAway(walk);
    walk.picture("duel-result");
    walk.tap("Button_gb").settle();
    if (walk.shows("middle")) tapAway(walk);  // the player has reached a higher rank

    walk.tap("Button_juntuan01").await("Text_n1").tap("Button_1");
    watch(walk, "tournament_backplay");
    walk.tap("close_btn").tap("Button_1", "FightPrepare");
}
