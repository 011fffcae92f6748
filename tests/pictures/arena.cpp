/*
 * Stages moments of the arena and its duels for pictures: the code drives the game through a Play,
 * and the picture is of whatever stands on the screen when a body ends. Three helpers do the
 * shared work: inArena opens the preparation window, inDuel starts a duel and lets it run,
 * showResult fights a match out and shows its outcome. The waits choose the frame, so changing one
 * moves the animation to another moment. The last two pictures use a running duel only as a floor
 * for their own figures and effects.
 */
#include "doors/arena.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "game/arena/FightPreview.h"
#include "game/arena/FightRankLevelUpEffect.h"
#include "game/arena/FightResult.h"
#include "game/duel/tournament.h"
#include "state/GeneralMode.h"
#include "tests/pictures/gallery.h"
#include "tests/play/duels.h"

namespace arena_pictures {

// Data is fetched before the window is shown. The wait hands back a Person, so callers chain taps
// straight onto it.
Person& inArena(Play& play) {
    g_GeneralMode->GetData();
    FightPrepare::show();
    return play.wait(0.3);
}

// The two cache values are written before the duel opens. The count defaults to 4;
// arena_duel_lesson passes 0 instead, and its 3 further seconds put it 4 + 3 = 7 seconds into the
// scene.
duel::LiveDuel& inDuel(Play& play, int fought = 4) {
    g_saveCache->set("tournament_count_save", fought);
    g_saveCache->set("tournament_auto", 0);
    play.wait(0.01);
    duel::LiveDuel& scene = duels::open();
    play.wait(4);
    return scene;
}

void showResult(Play& play) {
    const Value match = g_vhHttp->ask("pk/pkMatch").data;
    // Both lineups come from one answer and go in the same order to inputOf and to fought, so the
    // outcome shown belongs to the match shown.
    const auto me = match["me"].as<duel::PkLineup>(), target = match["target"].as<duel::PkLineup>();
    FightResult::show(duel::inputOf(me, target, match["pk_id"].integer()), duels::fought(me, target, 1));
    play.wait(2);
}

SCREEN(arena) { inArena(play); }
SCREEN(arena_placing) { inArena(play).tap("Button_6_0").wait(0.4); }
SCREEN(arena_records) { inArena(play).tap("Button_juntuan01").wait(0.5); }
SCREEN(arena_rankings) { inArena(play).tap("Button_juntuan02").wait(1); }
SCREEN(arena_match_rewards) { inArena(play).tap("Button_jl").wait(0.3); }
SCREEN(arena_rank_rewards) { inArena(play).tap("Button_jl").wait(0.3).tap("Button_j1_0"); }
SCREEN(arena_season_rewards) { inArena(play).tap("Button_jl").wait(0.3).tap("Button_j2"); }
SCREEN(arena_versus) { inArena(play).tap("Button_3").wait(2); }

SCREEN(arena_score) { showResult(play); }

SCREEN(arena_result) {
    showResult(play);
    // This tap is all that parts the picture from arena_score.
    play.tapAt({640, 100}).wait(0.2);
}

SCREEN(arena_big_rank) {
    // The found row is dereferenced at once, so duel_rank must hold this id, as it must hold 27
    // and 28 for the small rank.
    FightRankLevelUpEffect::playBigRankLevelUp(*g_data->duel_rank.find(6));
    play.wait(2.5);
}

SCREEN(arena_small_rank) {
    FightRankLevelUpEffect::playSmallRankLevelUp(*g_data->duel_rank.find(27), *g_data->duel_rank.find(28));
    play.wait(2);
}

SCREEN(arena_duel_lesson) {
    inDuel(play, 0);
    play.wait(3);
}

SCREEN(arena_duel_banner) {
    // Opens the duel without inDuel, whose wait of 4 seconds would run past the moment wanted
    // here.
    duels::open();
    play.wait(1.85);
}

SCREEN(arena_duel_moving) {
    inDuel(play);
    play.wait(2.5);
}

SCREEN(arena_duel_aiming) {
    inDuel(play);
    duels::drag(play, {464, 480}, {600, 450});
    duels::drag(play, {700, 300}, {800, 470});
}

SCREEN(arena_duel_replay) {
    tournament_backplay::show(duels::fought(duels::lineup("红方", 10098, 10050, 10093), duels::blue(), 3),
                              {"S1 红方", "S1 蓝方"});
    // Waits for the effect itself instead of a fixed time, so the picture follows the replay if
    // the pace of the fight changes.
    duels::waitFor(play, [&] { return play.shows("WD_Skill_TongYongShouJi_Dst"); });
    play.wait(0.1);
}

// All figures in various views and with various buffs.
SCREEN(arena_duel_figures) {
    Node& floor = inDuel(play).effects();
    const data::Duel_buff* buff = g_data->duel_buff.begin();
    std::vector<duel::Figure*> attackers;
    // Three rows of eight, where i % 8 picks figure and column and i / 8 the row. For i = 10 that
    // is figure 2100003 of side B at x 150 + 2 * 140 = 430 and y 560 - 195 = 365, turned by 450
    // degrees, which is a quarter turn.
    for (int i = 0; i < 24; ++i) {
        play.wait(0.01);  // one figure a frame, as in a duel
        auto* figure = floor.make<duel::Figure>(2100001 + i % 8, i / 8 == 1 ? duel::B : duel::A);
        figure->stand({{150 + i % 8 * 140.0, 560 - i / 8 * 195.0}, i < 8 ? -45.0 : i * 45.0});
        // The pointer moves on only when a buff is given, so figures from the ninth on get
        // successive rows of the table, and none once it has run out.
        if (i >= 8 && buff != g_data->duel_buff.end()) figure->kel_AddBuffDisplay(buff++->id);
        if (i >= 16) attackers.push_back(figure);
    }
    // Attacks start after the loop so that the whole last row swings together, though its figures
    // were made frames apart.
    for (duel::Figure* figure : attackers) figure->kel_Play_Attack(figure->kel_getRotation(), {}, [] {});
    play.wait(0.25);
}

SCREEN(arena_duel_effects) {
    Node& floor = inDuel(play).effects();
    // Five effects to a row, with i raised only after its effect is placed. The last, i = 9, lands
    // at x 160 + 4 * 240 = 1120 and y 480 - 280 = 200.
    for (int i = 0; const char* name : {"slash", "stab", "fire", "thunder", "stones", "battle_cry", "gathering_light",
                                        "fire_ball", "talisman", "storm"})
        duel::playOnce(floor, std::string("tournament/skill/") + name, "Animation1",
                       {160 + i % 5 * 240.0, 480 - i / 5 * 280.0}),
            ++i;
    play.wait(0.15);
}

}  // namespace arena_pictures
