/*
 * Plays the duel arena and the duel scene through their windows against a simulated server. Named
 * taps and waits move the client on, and the checks then read what is on show, which requests were
 * sent and what the player's record holds. The arena tests start from a prepared city and often
 * run a whole duel at a raised time scale. The scene tests open a duel or a replay directly and
 * steer it by drags. Time passes through the waits, so a tap has to follow a wait long enough for
 * its window to appear.
 */
#include <gtest/gtest.h>

#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "doors/arena.h"
#include "game/alliance/AlliancePlayerManageLayer.h"
#include "game/arena/FightResult.h"
#include "game/city/homeMapLayer.h"
#include "game/duel/playback.h"
#include "game/duel/tournament.h"
#include "stage/armature.h"
#include "state/ExpeditionData.h"
#include "state/PlayerBuildMode.h"
#include "tests/play/duels.h"
#include "tests/play/in_game.h"

namespace arena_test {

using duel::OperateState;
using duels::waitFor;
using Mischief = standin::World::Mischief;

// Starts from a player who has four counted duels and does not fight automatically. A test that
// needs other saved values sets them after construction and before the duel opens.
struct Duellist : InCity {
    explicit Duellist(PreparedWorld world = aGrownPlayer()) : InCity(std::move(world)) {
        // The first-duel test puts this back to 0 to get the lessons, and a finished duel raises
        // it by one.
        g_saveCache->set("tournament_count_save", 4);
        g_saveCache->set("tournament_auto", 0);
    }
    // Plays a stage to its end at 30 times the normal speed.
    bool playsOut(const char* name) {
        // The stage opens some time after the tap, so find may be asked for it only once it is
        // shown. A false result lets the caller's assertion stop the test.
        if (!waitFor(
                *this, [&] { return shows(name); }, 10))
            return false;
        find(name)->setTimeScale(30);
        // The end is recognised by the stage going away, so a duel that hangs shows up as false
        // when waitFor gives up.
        return waitFor(*this, [&] { return !shows(name); });
    }
    void tapAway() {
        // A failed assertion leaves only this helper, and the test that called it goes on.
        ASSERT_TRUE(waitFor(
            *this, [&] { return shows("tap_to_close"); }, 10));
        tapAt({640, 100}).wait(0.1);
    }
    // Plays a match that the player wins, and sends its result.
    void handInAWin() {
        // Asks for the match without the arena window, so that tests can reach the result
        // directly. The pk_id of this answer ties the result to its match.
        const Reply match = g_vhHttp->ask("pk/pkMatch");
        const auto me = match.data["me"].as<duel::PkLineup>(), target = match.data["target"].as<duel::PkLineup>();
        duel::StepLog log;
        // Tries seeds 0, 1, 2 and so on until A has two wins and no third bout follows. The
        // lineups must allow such a win, because nothing else ends the loop. A duel decided this
        // way is reported with 0, 0 for the target's first two generals and 2 for the third, who
        // did not fight.
        for (unsigned seed = 0; log.wins(duel::A) != 2 || log.testNextSeason(2); ++seed)
            log = duels::fought(me, target, seed);
        FightResult::show(duel::inputOf(me, target, match.data["pk_id"].integer()), log);
    }
    // Returns a reference, so a check after a wait sees the present values, and a caller could
    // also write through it.
    standin::Json& record() { return player()["PkPlayerInfo"]; }
};

TEST(Arena, StaysClosedToASmallCity) {
    Duellist play(aNewPlayer());
    // The refusal must come from show itself, since no building or menu is tapped on the way here.
    FightPrepare::show();
    EXPECT_FALSE(play.wait(0.3).shows("FightPrepare"));
}

TEST(Arena, IsPlayedFromPlacingToTheReplay) {
    // An empty second place makes the lineup incomplete, which the first attempt to save it must
    // report.
    Duellist play(aGrownPlayer([](standin::Player& player) { player["PkPlayerInfo"]["general_2"] = 0; }));
    // Nobody steers this duel, and it has to reach its end by itself for playsOut.
    g_saveCache->set("tournament_auto", 1);
    const int place = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::tournament)->position;
    homeMapLayer::moveToCenterForGuide(place);
    // A building's node is named after its position, so the map must first be moved to it to make
    // the tap possible.
    play.wait(1).tap(std::to_string(place));
    play.wait(0.5).tap("Button_3").wait(0.4).tap("Button_6").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("peripheral_prepare_general_error")));
    // The first tap takes 10001 out of the first place. Then 10006 fills that place and 10001 the
    // second, so 10017 finds the lineup full. The saved order below, 10006 before 10001, confirms
    // this path.
    for (const char* cell : {"general_10001", "general_10006", "general_10001", "general_10017"}) play.tap(cell);
    EXPECT_TRUE(play.sees(g_tr("peripheral_prepare_full")));
    play.tap("Button_6").wait(0.4);
    EXPECT_EQ(play.server.last("pk/pkPosition")["general_1"], 10006);
    EXPECT_EQ(play.server.last("pk/pkPosition")["general_2"], 10001);

    play.tap("Button_3");
    ASSERT_TRUE(play.playsOut("tournament"));
    play.tapAway();
    play.tap("Button_gb").wait(0.3);
    EXPECT_EQ(play.record()["current_day_match_times"], 2);
    // Four from the fixture and one for the duel just fought.
    EXPECT_EQ(g_saveCache->number("tournament_count_save"), 5);
    // This window need not come up after a match, so it is closed only if it is there.
    if (play.shows("middle")) play.tapAway();

    play.tap("Button_juntuan01").wait(0.4).tap("Button_1");
    ASSERT_TRUE(play.playsOut("tournament_backplay"));
    // The log breaks off in the middle of its JSON. The replay has to say that it is invalid and
    // must not open its preview.
    play.player().hidden["arena"]["records"][0]["log"] = R"({"A":{"hero_1":)";
    play.wait(1).tap("Button_1").wait(0.4);
    EXPECT_TRUE(play.sees(g_tr("peripheral_replay_invaild")));
    EXPECT_FALSE(play.shows("FightPreview"));
}

TEST(Arena, WhoHasNotSavedTheLineupIsToldHow) {
    Duellist play(aGrownPlayer([](standin::Player& player) { player["PkPlayerInfo"]["general_2"] = 0; }));
    FightPrepare::show();
    // The general is placed, but Button_6, which sends the lineup, is not tapped. The server's
    // record therefore still has its empty place when the match is asked for.
    play.wait(0.5).tap("Button_3").wait(0.4).tap("general_10017").tap("Button_1").wait(0.4);
    play.tap("Button_3").wait(0.3);
    EXPECT_EQ(play.server.count("pk/pkMatch"), 1);
    EXPECT_TRUE(play.sees("再点「完成布阵」"));
}

TEST(Arena, AGeneralThatHasTurnedGodLeavesAnEmptyPlace) {
    // This is the common form of a general that the player owns as a god.
    Duellist play(aGrownPlayer([](standin::Player& player) { player["PkPlayerInfo"]["general_1"] = 20001; }));
    FightPrepare::show();
    play.wait(0.5).tap("Button_3").wait(0.4);
    // The client notices the gap by itself and opens the placing without asking for a match.
    EXPECT_EQ(play.server.count("pk/pkMatch"), 0);
    // The tap fills the first empty place, which is the one that 20001 held.
    play.tap("general_10001").tap("Button_6").wait(0.4);
    EXPECT_EQ(play.record()["general_1"], 10001);
}

TEST(Arena, AResultWhoseAnswerIsLostIsPaidOnceAndRaisesTheRank) {
    Duellist play;
    FightPrepare::show();
    // The path is just a part of the method's name, pk/pkResult. Two cut answers and one that
    // arrives make three posts.
    play.server.misbehave({.path = "pkResult", .times = 2, .kind = Mischief::cut});
    play.handInAWin();
    play.wait(3);
    EXPECT_EQ(play.server.count("pk/pkResult"), 3);
    EXPECT_EQ(play.server.last("pk/pkResult")["target_general_result"],
              (standin::Json{{"general_1_is_win", 0}, {"general_2_is_win", 0}, {"general_3_is_win", 2}}));
    // The result reached the server three times, but the score may count the win just once.
    EXPECT_EQ(play.record()["score"], 520);
    play.tapAway();
    EXPECT_TRUE(play.sees("+100"));
    play.tap("Button_gb");
    play.tapAway();
    EXPECT_EQ(play.record()["prev_duel_rank_id"], 6);
}

TEST(Arena, ALostResultIsPostedUntilTheServerIsBack) {
    Duellist play;
    // Eight cut answers and the ninth that arrives make nine posts.
    play.server.misbehave({.path = "pkResult", .times = 8, .kind = Mischief::cut});
    play.handInAWin();
    // The wait has to outlast all the pauses between the nine posts, or the count comes out too
    // low.
    EXPECT_EQ(play.wait(26).server.count("pk/pkResult"), 9);
    EXPECT_TRUE(play.shows("Button_gb"));
}

TEST(Arena, AChallengeMarksTheRecordsAndARobotHasItsNameThere) {
    Duellist play;
    g_gameCommon->vhNetInit();
    FightPrepare::show();
    // Opening and closing the records first leaves the button without its mark, so a mark seen
    // later belongs to the new challenge.
    play.wait(1).tap("Button_juntuan01").wait(0.4).tap("close_btn").wait(0.2);
    // The reference is used to the end of the test, so the arena window that owns the dot must
    // stay open until then.
    const Node& dot = play.find("Button_juntuan01")->get("Image_2");
    EXPECT_FALSE(dot.visible());
    // Brings the challenge on. The dot follows after a delay, so it is waited for.
    play.player().hidden["arena"]["challenge_at"] = 0;
    EXPECT_TRUE(waitFor(
        play, [&] { return dot.visible(); }, 5));

    standin::Json& records = play.player().hidden["arena"]["records"];
    // Both records are needed: the first is turned into a robot's, and copies of the second fill
    // the list up to seven.
    ASSERT_EQ(records.size(), 2u);
    const int nick = g_data->duel_robot.begin()->nick;
    records[0]["type"] = 0;
    // A robot's nick is the number of a text, not the name itself. With server 9 the row has to
    // show "S9 " and the translated text.
    records[0]["target"].update({{"nick", std::to_string(nick)}, {"server_id", 9}});
    while (records.size() < 7) records.push_back(standin::Json(records[1]));
    play.tap("Button_juntuan01").wait(0.4);
    // Opening the records takes the mark away.
    EXPECT_FALSE(dot.visible());
    EXPECT_TRUE(play.sees("S9 " + g_tr(nick)));
    EXPECT_EQ(dynamic_cast<ListView&>(*play.find("ListView_1")).count(), 7);
}

TEST(Arena, ARefusedResultEndsInAQuestion) {
    Duellist play;
    play.refuse("pk/pkresult");
    play.handInAWin();
    ASSERT_TRUE(waitFor(
        play, [&] { return play.sees(g_tr("peripheral_result_give_up")); }, 20));
    // Three refused posts lead to the question. While it stays open no further post goes out, so
    // the count is still 3 after six seconds.
    EXPECT_EQ(play.wait(6).server.count("pk/pkResult"), 3);
    // Takes the refusal away, so that the fourth post, which the player's answer sets off, can
    // succeed.
    play.server.answers.clear();
    play.tapAway();  // closes the final score, which covers the question
    play.tap("btn_ok2").wait(1);
    EXPECT_EQ(play.server.count("pk/pkResult"), 4);
    EXPECT_TRUE(play.shows("Button_gb"));
}

TEST(Arena, RewardsAreClaimedInOrderAndComeAgainNextDay) {
    Duellist play(
        aGrownPlayer([](standin::Player& player) { player["PkPlayerInfo"]["current_day_match_times"] = 12; }));
    FightPrepare::show();
    play.wait(0.3).tap("Button_jl").wait(0.3);
    // The first tap on bonus_3 sends nothing because bonus_2 is still unclaimed. After bonus_2 it
    // counts, which makes two requests for three taps. The button is looked up within its row
    // because the rows share its name.
    for (const char* row : {"bonus_3", "bonus_2", "bonus_3"})
        play.tapAt(play.find(row)->get("Button_2").toWorld({20, 20})).wait(0.3);
    EXPECT_EQ(play.server.count("pk/getTimesBonus"), 2);
    EXPECT_EQ(play.record()["current_day_gain_id"], 3);
    play.tap("Button_j1_0");
    EXPECT_TRUE(play.sees(g_tr("peripheral_settled_rank"))) << "not the present one";
    play.tap("Button_llq").wait(0.3);
    EXPECT_FALSE(g_expeditionData->IsHaveDailyRankReward());
    // One day in seconds. The client learns of the new reward through the fetch that follows.
    play.skip(86400);
    g_expeditionData->RequestData();
    EXPECT_TRUE(g_expeditionData->IsHaveDailyRankReward());
    EXPECT_EQ(g_expeditionData->held()->free_search_times_per_day, 5);
}

TEST(Arena, TheResultOfAPracticeDuelIsNotSent) {
    Duellist play;
    // The practice duel runs by itself as well, so no result at the end can't be blamed on an
    // unfinished duel.
    g_saveCache->set("tournament_auto", 1);
    AlliancePlayerManageLayer::open();
    play.wait(0.6).tap("entry_4").wait(0.2).tap("member_1002107").wait(0.4).tap("btn_9");
    play.wait(0.5).tap("btn_ok2");
    ASSERT_TRUE(play.playsOut("tournament"));
    play.tapAway();
    EXPECT_EQ(play.server.count("pk/pkResult"), 0);
}

TEST(DuelScene, IsSteeredByDraggingAndAiming) {
    Duellist play;
    duel::LiveDuel& scene = duels::open();
    const duel::Figure& own = scene.figure(duel::A);
    ASSERT_TRUE(waitFor(play, [&] { return scene.getOperateState() == OperateState::move; }));
    // The last argument keeps the finger down, so the range is still on show for the check. The
    // cancelled touch then ends the gesture and must hide it.
    duels::drag(play, {848, 480}, {848, 480}, false);
    EXPECT_TRUE(play.shows("skill_range"));
    stage::director().touchCancel(0);
    EXPECT_FALSE(play.shows("skill_range"));

    // The figure stands at {464, 440} and is gripped 40 above its feet. The drag asks for 736 to
    // the right, but the figure stops at its move_range.
    duels::drag(play, {464, 480}, {1200, 480});
    EXPECT_NEAR(own.position().x, 464 + scene.duel().log().corners[duel::A].hero_1.move_range, 0.01);
    EXPECT_TRUE(play.shows("ghost"));
    play.tap("btn_skill").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("tournament_spNotFull")));
    play.tap("cancel");
    // Cancelling brings back the exact starting point, not merely a near one.
    EXPECT_EQ(own.position(), (Vec2{464, 440}));

    duels::drag(play, {464, 480}, {564, 480});
    // After the move a drag aims. The angle runs from the figure to the end of the drag: from
    // {564, 440} to {564, 600} is straight up, hence 90. The drag's own direction, 264 across and
    // 300 up, would give about 49.
    duels::drag(play, {300, 300}, {564, 600});
    play.tap("complete");
    // The choice exists once complete was tapped, so it must not be read earlier.
    const duel::Choice choice = *scene.duel().log().round(1, 1).a.operate;
    EXPECT_NEAR(choice.position.x, 564, 0.01);
    EXPECT_NEAR(choice.angle, 90, 0.01);
    EXPECT_TRUE(
        waitFor(play, [&] { return scene.duel().getRound() == 2 && scene.getOperateState() == OperateState::move; }));
}

TEST(DuelScene, AFirstDuelIsTaughtAndFoughtByHandWithSkills) {
    Duellist play;
    g_saveCache->set("tournament_count_save", 0);
    duel::LiveDuel& scene = duels::open();
    // The scene leaves the stage when the duel ends, but the loop and the checks still read it.
    // This shared pointer keeps it alive.
    const auto held = scene.shared_from_this();
    EXPECT_FALSE(play.shows("CheckBox_1"));
    scene.setTimeScale(30);
    int skills = 0;
    // The limit ends the test even if the duel never does.
    for (int step = 0; step < 2000 && scene.running(); ++step) {
        play.wait(0.05);
        const auto chest = [&](duel::Side side) { return scene.figure(side).position() + Vec2{0, 40}; };
        // The duel may have ended during the wait, so running is asked again before the state is
        // read. In waitPlay the scene is playing a round, and input has to wait.
        if (!scene.running() || scene.getOperateState() == OperateState::waitPlay) continue;
        if (scene.getOperateState() == OperateState::readying) {
            play.tapAt({640, 100});  // closes a lesson
            continue;
        }
        if (scene.getOperateState() == OperateState::move) duels::drag(play, chest(duel::A), chest(duel::B));
        // The comma runs the tap first and then compares the state, so the sum grows by one only
        // when the tap really led to the skill.
        skills += (play.tap("btn_skill"), scene.getOperateState() == OperateState::skill);
        // Aims at the opponent's present place. It is read anew in each step because the figures
        // move.
        duels::drag(play, {640, 700}, scene.figure(duel::B).position());
        play.tap("complete");
    }
    EXPECT_TRUE(scene.duel().over());
    EXPECT_GT(skills, 0);
    EXPECT_EQ(g_saveCache->number("tournament_count_save"), 1);
}

TEST(DuelScene, AFigureThatTurnsDuringABlowStillEndsIt) {
    Duellist play;
    duel::Figure& figure = duels::open().figure(duel::A);
    std::string heard;
    // The turn comes in the middle of the animation, from within the blow's own callback. The end
    // callback must still follow, and just once, or the duel would wait for it.
    figure.kel_Play_Skill(
        0, [&] { heard += "blow ", figure.kel_setRotation(135); }, [&] { heard += "end"; });
    play.wait(1.2);
    EXPECT_EQ(heard, "blow end");
}

TEST(DuelScene, TheReplayChangesSpeedAndIsSkipped) {
    Duellist play;
    tournament_backplay::show(duels::fought(duels::red(), duels::blue(), 1), {"甲", "乙"});
    // The speed goes from 1 to 2 and 3, and the third tap returns it to 1.
    for (const int speed : {2, 3, 1}) EXPECT_TRUE(play.tap("speed").sees(g_tr("tournament_speed", {{"speed", speed}})));
    play.wait(3).tap("skip").wait(2.5).tap("skip");
    EXPECT_FALSE(play.wait(0.7).shows("tournament_backplay"));
}

TEST(DuelScene, PlaysEverySkillToItsEnd) {
    Duellist play;
    std::vector<int> gods;
    for (const data::General& general : g_data->general)
        if (general.general_duel_skill) gods.push_back(general.general_original_id);
    // Each step puts four gods into the first two places of both sides, and these fight even when
    // the duel ends after two bouts. The third places borrow the next two, i + 4 and i + 5. With
    // ten gods the last step starts at 8, and the modulo fills up with 0 to 3.
    for (std::size_t i = 0; i < gods.size(); i += 4) {
        const auto god = [&](std::size_t next) { return gods[(i + next) % gods.size()]; };
        const auto left = duels::lineup("甲", god(0), god(1), god(4)),
                   right = duels::lineup("乙", god(2), god(3), god(5));
        tournament_backplay::show(duels::fought(left, right, 1), {"甲", "乙"});
        ASSERT_TRUE(play.playsOut("tournament_backplay")) << gods[i];
    }
}

TEST(DuelScene, HasPicturesForEverythingInTheTables) {
    Duellist play;
    const Size ellipse = Image("tournament/move_range.png").size();
    // The picture of the range must have exactly the proportion that the duel calculates with, or
    // figures would stop off its edge.
    EXPECT_EQ(ellipse.height / ellipse.width, duel::m_MoveSinDivCos);
    for (int octant = 0; octant < 8; ++octant) {
        const std::string view = duel::viewOf(octant).name;
        // A clip's name is the view followed by the action, so each figure needs all six actions
        // in the view of each octant.
        for (const auto& row : g_data->generalanims)
            for (const char* action : {"_daiji", "_zou", "_shouji", "_siwang", "_gongji", "_jineng"})
                EXPECT_TRUE(stage::armatureFile("tournament/role/" + row.path_1)->clip(view + action)) << row.path_1;
        // An id without a row in skillanims is passed over, so a skill may do without any of its
        // three pictures.
        for (const auto& skill : g_data->duel_skill)
            for (const int id : {skill.skill_src_res, skill.skill_orbit_res, skill.skill_dst_res})
                if (const auto* row = g_data->skillanims.find(id)) {
                    // Type 2 has a clip for each view, while the other types have a single one for
                    // all directions.
                    EXPECT_TRUE(stage::armatureFile("tournament/skill/" + row->path)
                                    ->clip(row->anims_type == 2 ? view : "Animation1"))
                        << row->path;
                }
    }
    for (const auto& row : g_data->buffanims)
        EXPECT_TRUE(stage::armatureFile("tournament/buff/" + row.path)->clip("Animation1")) << row.path;
}

}  // namespace arena_test
