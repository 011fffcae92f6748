#include <set>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/alliance.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/shop.h"
#include "doors/world.h"
#include "game/guide/GuideAnimaLayer.h"
#include "game/guide/guideNodes.h"
#include "host/clock.h"
#include "kit/msgBox.h"
#include "kit/openWindows.h"
#include "standin/rules.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "state/requestManager.h"
#include "tests/play/hand.h"
#include "tests/play/in_game.h"

namespace tutorial_test {

using Mischief = standin::World::Mischief;
// The progress saved at the end of the first guides. A pupil starting here skips them and meets
// the later ones, whose steps are numbered above 300000.
constexpr int lastGuide = 101001;

// Builds the given world first, then switches the tutorial on for its first player and sets the
// progress. The optional change runs last, so it can override these settings, as the excused
// player below does with skip_newbie. The arguments are captured as copies because the returned
// function runs after this call has ended.
PreparedWorld aPupil(int after, std::function<void(standin::Player&)> change = {}, PreparedWorld world = aNewPlayer()) {
    return [=](standin::World& server) {
        world(server);
        standin::Player& player = server.players.begin()->second;
        player["PlayerInfo"]["skip_newbie"] = 0;
        player.hidden["steps"] = {{"step", after}, {"step_set", standin::Json::array()}};
        if (change) change(player);
    };
}

struct Pupil : Play {
    explicit Pupil(PreparedWorld world = aPupil(0)) : Play(std::move(world)) { enter(); }

    // Called by the constructor and again after restart, which doesn't lead back into the game by
    // itself. The clock and the player are asked for before the guides resume and the scene is
    // set.
    void enter() {
        g_clock->ntpServerTime();
        g_requestManager->RequestPlayer();
        g_guideManager->resume();
        g_sceneManager->setScene(sceneMode::game);
        wait(0.1);
    }

    // Plays with the long frames of a slow device, which also saves time in long tests.
    Play& wait(double seconds) override {
        // A round is one slow and one quick frame, about 0.127 seconds, and the time is rounded up
        // to whole rounds: wait(0.1) takes one, wait(1) takes eight, about 1.01 seconds. The
        // host's clock moves before the client's frame, so the frame already sees the new time. As
        // wait is virtual, calls through a Play reference get the slow frames too.
        constexpr double slow = 0.11, quick = 1.0 / 60;
        for (; seconds > 0; seconds -= slow + quick) {
            host::clock::advance(slow);
            client().frame(slow);
            Play::wait(quick);
        }
        return *this;
    }

    // Follows the hand until `reached` is true, and records the steps.
    bool followUntil(const std::function<bool()>& reached, int patience = 500) {
        // Patience counts rounds of the hand, not seconds. The condition is asked before each
        // round, so nothing is touched if it holds at the start, and once more at the end, so that
        // success in the last round counts.
        for (; patience > 0 && !reached(); --patience) {
            // Step 0 means that none is shown. A step stays up for several rounds and is noted
            // once, but one that returns after another step is noted again.
            if (const int step = shownStep(); step && (seen.empty() || seen.back() != step)) {
                seen.push_back(step);
                // Remembers steps that speak while a window is open; the first case demands that
                // there are none.
                if (find("guide_tap") && windowIsOpen()) spokenOverWindows.push_back(step);
            }
            followTheHand(*this);
        }
        return reached();
    }
    bool followTo(int step) {
        return followUntil([step] { return shownStep() == step; });
    }
    // Reads the server's record and not the client's, so it tells what would survive a restart.
    long long saved() { return player().hidden["steps"]["step"]; }

    std::vector<int> seen, spokenOverWindows;
};

TEST(Tutorial, LeadsANewPlayerThroughEveryGuide) {
    Pupil play;
    ASSERT_TRUE(play.followUntil(hasLearntTheBasics)) << "stuck after " << play.seen.back();
    std::vector<int> all;
    // Joins the steps of the guides in table order. Comparing the whole list finds a step that is
    // left out, repeated or out of turn.
    for (const data::Guide& guide : g_data->guide) all.insert(all.end(), guide.steps.begin(), guide.steps.end());
    // Guides of later levels may already have begun by now and aren't part of this table's order.
    std::erase_if(play.seen, [](int step) { return step > 300000; });
    EXPECT_EQ(play.seen, all);
    EXPECT_EQ(play.spokenOverWindows, std::vector<int>());
    EXPECT_EQ(play.saved(), lastGuide);

    EXPECT_TRUE(g_PlayerBuildMode->FindBuild_Place(3002));
    EXPECT_EQ(g_PlayerBuildMode->getMainCityBuilding_lv(), 2);
    EXPECT_EQ(play.server.count("Soldier/recruit"), 1);
    EXPECT_EQ(play.player()["PlayerGeneral"].size(), 5u);
    EXPECT_GT(play.player()["PlayerArmyUnit"].at(1)["soldier_num"], 0);
    EXPECT_EQ(play.player().hidden["felled"].size(), 1u) << "the robbers are beaten";
    EXPECT_EQ(play.server.count("map/gotoCollection"), 1);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::home);
    // Compared by address: the current task must no longer be the first row of the mission table.
    EXPECT_NE(g_TaskMode->getGuideMainTask()->config, &*g_data->mission.begin()) << "the first reward is taken";
}

// The game is closed when a step shows for the first time. A guide that was saved with its action doesn't come again.
TEST(Tutorial, GoesOnAfterARestartAtAnyStep) {
    Pupil play;
    std::set<const void*> closedAt;
    // Steps are told apart by the address of their configuration, which must therefore stay the
    // same across restarts. A step has to be on show before the last one is asked for its
    // configuration, so shownStep is tested first.
    const auto isNew = [&] {
        return shownStep() && !closedAt.contains(&g_guideManager->getLastShowStep()->getConfig());
    };
    // Each round plays on to a step at which the game wasn't closed before, closes it there and
    // enters again. As closedAt grows with each round, the loop ends once the steps run out or the
    // last guide is saved.
    while (play.saved() < lastGuide) {
        ASSERT_TRUE(play.followUntil([&] { return isNew() || play.saved() == lastGuide; }, 100)) << shownStep();
        if (play.saved() == lastGuide) break;
        // The step has to come up without a failed try, even right after a restart.
        EXPECT_EQ(g_guideManager->getLastShowStep()->getGuideInfo().setbacks, 0) << shownStep();
        closedAt.insert(&g_guideManager->getLastShowStep()->getConfig());
        play.restart();
        play.enter();
    }
    // Counted over the whole run with its restarts: a deed done before the game was closed must
    // not be sent a second time.
    for (const char* deed : {"build/construct", "build/lvUp", "Soldier/recruit", "Army/setGeneral", "map/gotoAttackNpc",
                             "map/gotoCollection"})
        EXPECT_EQ(play.server.count(deed), 1) << deed;
}

class TutorialWithTrouble : public testing::TestWithParam<Mischief::Kind> {};

TEST_P(TutorialWithTrouble, ReachesItsEndThoughEachRequestFailsOnce) {
    Pupil play;
    constexpr const char* requests[] = {
        "build/construct", "build/lvUp",        "build/accelerate",        "Soldier/recruit",    "Pub/buyPrisoner",
        "Army/setGeneral", "Army/setSoldier",   "player/tutorialCheck",    "map/getNpcPosition", "map/getGotoTime",
        "data/index",      "map/gotoAttackNpc", "Map/getResourcePosition", "map/gotoCollection"};
    // Prepares one failure for each request before the play begins: a refusal with queueFull or a
    // lost answer, depending on the parameter.
    for (const char* request : requests)
        play.server.misbehave({.path = request, .kind = GetParam(), .number = standin::queueFull});
    // Failed requests cost extra rounds, so the patience is 900 instead of 500.
    ASSERT_TRUE(play.followUntil(hasLearntTheBasics, 900)) << "stuck after " << play.seen.back();
    EXPECT_EQ(play.saved(), lastGuide);
    EXPECT_TRUE(g_PlayerBuildMode->FindBuild_Place(3002));
    // The same number as in the undisturbed run, so trying again neither loses a general nor adds
    // one.
    EXPECT_EQ(play.player()["PlayerGeneral"].size(), 5u);
}
INSTANTIATE_TEST_SUITE_P(, TutorialWithTrouble, testing::Values(Mischief::code, Mischief::cut));

TEST(Tutorial, GivesUpAGuideWhoseTargetNeverComes) {
    Pupil play(aPupil(100601));
    play.server.answers["map/getnpcposition"] = [](standin::Call&) { throw standin::Refused{standin::targetGone}; };
    EXPECT_TRUE(play.followTo(100601));
    // Giving up also moves the saved progress from 100601 to 100701, so the tutorial goes on past
    // this guide.
    EXPECT_EQ(play.saved(), 100701);
    // Three tries of ten make 30 requests; the limit leaves three to spare.
    EXPECT_LE(play.server.count("map/getNpcPosition"), 33) << "once a second, in three tries of ten";
}

TEST(Tutorial, LetsOnlyTheTargetBeTouched) {
    Pupil play(aPupil(100101));
    play.wait(1.5);
    const stage::Vec2 hand = play.find("guide_hand")->position();
    // The hint is looked for before each tap, so six misses leave it hidden and the seventh brings
    // it up.
    for (int i = 0; i < 7; ++i) {
        EXPECT_FALSE(play.sees("手指所指"));
        play.tap("Button_dituanniu");
    }
    EXPECT_TRUE(play.wait(0.2).sees("手指所指"));
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::home);

    // The drag starts on the target itself, where touches are let through. It is cancelled instead
    // of ended, so that it can't count as a tap and complete the step.
    stage::director().touchBegin(0, hand);
    for (const double way : {50, 300}) stage::director().touchMove(0, hand + stage::Vec2{way, 0});
    stage::director().touchCancel(0);
    EXPECT_EQ(play.wait(0.5).find("guide_hand")->position(), hand) << "the city can't be dragged away";

    g_msgBox->show("?");
    EXPECT_FALSE(play.wait(3).shows("guide_hand")) << "a question can be answered";
    EXPECT_TRUE(play.tap("btn_ok").wait(0.5).shows("guide_hand"));
    EXPECT_EQ(shownStep(), 101702);
}

TEST(Tutorial, BeginsWhereTheServerSays) {
    // Pairs of saved progress and the step that must be on show after entering; 0 stands for none.
    const std::pair<int, int> firstSteps[] = {{100301, 101901}, {100501, 100401}, {100502, 0}, {lastGuide, 0}};
    for (const auto& [progress, step] : firstSteps) {
        Pupil play(aPupil(progress));
        EXPECT_EQ(shownStep(), step) << progress;
        // This reply has no step field, so the saved progress must stay as it was.
        g_guideData->takeProgress(*data::Value::parse(R"({"step_set": [200101]})"));
        EXPECT_EQ(g_guideData->getCurrentServerStepId(), progress) << "what a reply leaves out stays";
    }
    Pupil excused(aPupil(0, [](standin::Player& player) { player["PlayerInfo"]["skip_newbie"] = 1; }));
    EXPECT_EQ(shownStep(), 0);
}

TEST(Tutorial, LeavesAGrownAccountAlone) {
    Pupil play(aGrownPlayer());
    // shownStep serves as the condition itself: any step other than 0 would end the search and
    // fail the case.
    EXPECT_FALSE(play.followUntil(shownStep, 10));
}

TEST(Tutorial, IsFollowedByTasksThatRaiseTheLevelAndByTheGuidesOfEachLevel) {
    Pupil play(aPupil(0, [](standin::Player& player) { player["Player"]["server_id"] = 9; }));
    ASSERT_TRUE(play.followUntil(hasLearntTheBasics));
    EXPECT_EQ(g_PlayerMode->GetData()->level, 1) << "no celebration cuts into the first guides";

    const std::vector<int> stepsOfLevel[] = {
        {300301, 300302, 300303, 300801, 300802}, {300901, 300902}, {301001, 301002}, {301101, 301102}};
    // The level starts at 2 and goes up in the comparison at the end of the round, so the four
    // lists belong to levels 2 to 5.
    for (int level = 2; const auto& steps : stepsOfLevel) {
        play.seen.clear();
        for (int tasks = 0; tasks < 4 && g_PlayerMode->GetData()->level < level; ++tasks) {
            g_sceneManager->clearInterfaceForGuide();
            // The task is marked as complete on the server, and the client learns of it through
            // the request that follows. Up to four tasks may be needed for one level.
            play.player()["PlayerMission"][0]["status"] = TaskStatusType::COMPLETE;
            g_TaskMode->RequestData();
            play.wait(1).tap("Image_12").wait(0.5);
            EXPECT_TRUE(play.followUntil([&play] {  // the rewards of the task are shown first
                // Quiet means that neither the level-up view nor a step is on show. One look isn't
                // enough, since an open window holds the next guide back: the windows are cleared,
                // three seconds pass, and the second look decides.
                const auto silent = [] { return !MasterLevelUpView::getViewIsOpen() && shownStep() == 0; };
                if (!silent()) return false;
                g_sceneManager->clearInterfaceForGuide();  // guides begin only when no window is open
                return play.wait(3), silent();
            }));
        }
        EXPECT_EQ(g_PlayerMode->GetData()->level, level++);
        EXPECT_EQ(play.seen, steps);
    }
    for (const char* button : {"Image_cz1", "Image_xs", "Image_time"}) EXPECT_TRUE(play.shows(button)) << button;
}

TEST(Tutorial, TheSpareAnimationHoldsTheScreenUntilItEnds) {
    InCity play;
    int ends = 0;
    g_sceneManager->root(SceneManager::guideDisplay)->make<GuideAnimaLayer>([&ends] { ++ends; })->play();
    // Asks which node a touch in the middle of the screen would reach. While the animation runs it
    // must be the layer itself, which keeps touches from what lies below.
    const auto isHeld = [] { return dynamic_cast<GuideAnimaLayer*>(stage::director().hit({640, 360})) != nullptr; };
    play.wait(0.2);
    EXPECT_TRUE(isHeld());
    play.wait(4);
    EXPECT_FALSE(isHeld());
    EXPECT_EQ(ends, 1);
}

TEST(Tutorial, SpeaksOfANewLevelAfterTheGainsWereShown) {
    Pupil play(aPupil(lastGuide, [](standin::Player& player) {
        // Close enough to the next level that the reward of one finished task reaches it.
        player["Player"]["current_exp"] = 450;
        player["PlayerMission"][0]["status"] = TaskStatusType::COMPLETE;
    }));
    const auto speaks = [&play] { return play.shows("guide_tap"); };
    play.wait(1).tap("Image_12").wait(6);
    ASSERT_TRUE(MasterLevelUpView::getViewIsOpen());
    EXPECT_TRUE(play.tapAt({640, 360}).wait(1).shows("task_Resources"));
    // Looks again after every short wait, so that the loop stops soon after the guide speaks. The
    // last check then tells whether the gains had gone by that moment; one long wait would hide an
    // overlap.
    for (int moments = 0; moments < 30 && !speaks(); ++moments) play.wait(0.1);
    EXPECT_TRUE(speaks());
    EXPECT_FALSE(play.shows("task_Resources"));
}

TEST(Tutorial, DoesntSpeakWhileThePlayerHasAWindowOpen) {
    Pupil play(aPupil(lastGuide));
    ShopLayer::open(Consts::ShopType::NORMAL);
    // The level rises on the server while the shop is open, so the guide for it is due but has to
    // wait until the windows are cleared.
    play.player()["Player"]["level"] = 2;
    g_PlayerMode->RequestData();
    EXPECT_FALSE(play.followUntil(shownStep, 10));
    g_sceneManager->clearAllNodeForUI();
    EXPECT_TRUE(play.followUntil([] { return shownStep() == 300303; }, 30));
}

TEST(Tutorial, AcceptsATapOnTheBubbleOverABuilding) {
    const std::pair<int, int> lessons[] = {{100101, 101705}, {100801, 100702}};
    for (const auto& [after, step] : lessons) {
        Pupil play(aPupil(after, [](standin::Player& player) {
            // Production began ten minutes ago, so the buildings have something to collect and
            // show their bubbles.
            for (auto& building : player["PlayerBuild"]) building["resource_start_time"] = host::clock::seconds() - 600;
        }));
        ASSERT_TRUE(play.followTo(step));
        play.wait(1);
        const int place =
            step == 101705 ? 1015 : g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::gold)->position;
        const Node* bubble = homeMapLayer::getBubbleWithPlace(place);
        ASSERT_TRUE(bubble) << step;
        // Touches a point 5 units from the bubble's edge and not its middle, so the bubble as a
        // whole has to accept the tap.
        play.tapAt(bubble->toWorld({bubble->width() / 2, bubble->height() - 5})).wait(0.5);
        EXPECT_NE(shownStep(), step);
    }
}

TEST(Tutorial, HidesTheHandWhileThePlayerChangesTheMap) {
    Pupil play(aPupil(100601));
    // Follows one change of the map through its stages: the step shows, the change begins, the
    // hand is hidden while it runs, and the new map is reached. The player must not be on the
    // target map already, or the last stage would prove nothing.
    const auto goes = [&](int step, int to) {
        EXPECT_TRUE(play.followTo(step));
        const int from = changeMapScene::getCurrentMapStatus();
        EXPECT_NE(from, to) << step;
        EXPECT_TRUE(play.followUntil(changeMapScene::isChanging, 10)) << step;
        EXPECT_FALSE(play.wait(0.2).shows("guide_hand")) << "the clouds have the screen for themselves";
        EXPECT_TRUE(play.followUntil([&] { return changeMapScene::getCurrentMapStatus() == to; }, 10)) << step;
    };
    goes(100502, m_MapEnum::world);
    goes(100605, m_MapEnum::home);
}

TEST(Tutorial, ShowsAFounderTheTerritoryInTheWindowOfTheAlliance) {
    Pupil play(aPupil(lastGuide));
    ASSERT_TRUE(
        g_vhHttp->ask("guild/createGuild", {{"create_guild_data", {{"name", "新盟会"}, {"short_name", "新"}}}}));
    g_guideManager->execute();
    EXPECT_FALSE(play.followUntil(shownStep, 10)) << "the window isn't open";
    AllianceMainLayer::open();
    EXPECT_TRUE(play.followTo(300403));
    // The step 300403 isn't in the list, because followUntil stops before noting the one it was
    // looking for.
    EXPECT_EQ(play.seen, (std::vector{300401, 300402}));
    play.wait(1);
    const stage::Node& button = *play.find("btn_field");
    EXPECT_EQ(play.find("guide_hand")->position(), button.toWorld({button.width() / 2, button.height() / 2}));
}

TEST(Tutorial, DarkensTheScreenWhileAStepChangesTheMap) {
    Pupil play(aPupil(lastGuide));
    // Made directly, without a guide. The target is a tile of the world map, so the step has to
    // change the map before the hand can point at it.
    guideNodes::guideNodes_create_with_bigTileIndex(worldMap().side().home, {});
    play.wait(0.2);
    ASSERT_TRUE(changeMapScene::isChanging());
    const Node& overlay = *g_sceneManager->root(SceneManager::guideMask)->children().front();
    EXPECT_TRUE(overlay.children().front()->visible()) << "the veil";
    EXPECT_FALSE(play.shows("guide_hand"));
    EXPECT_TRUE(play.wait(4).shows("guide_hand"));
}

TEST(Tutorial, ShowsEachWaitingGuideOnceWhenItsConditionHolds) {
    const auto young = [](standin::Player& player) {
        player["Player"].update({{"create_time", host::clock::seconds()}, {"server_id", 999}});
    };
    Pupil play(aPupil(lastGuide, young, aGrownPlayer()));
    // This condition also acts: with no step on show it clears the windows, so that a waiting
    // guide can begin. It holds when three more seconds bring no new step.
    EXPECT_TRUE(play.followUntil([&] {
        if (shownStep() == 0) g_sceneManager->clearAllNodeForUI();  // guides begin only when no window is open
        return shownStep() == 0 && (play.wait(3), shownStep() == 0);
    }));
    std::vector<int> firstSteps;
    // The first step of a guide ends in 01, as 300101 does, so this counts guides and not steps.
    for (const int step : play.seen)
        if (step % 100 == 1) firstSteps.push_back(step);
    EXPECT_EQ(firstSteps.size(), g_data->guide_tigger.size() - 1) << "a founder or a member, never both";
    // The same step is never noted twice in a row, so a sorted list also means that no step came
    // back later.
    EXPECT_TRUE(std::ranges::is_sorted(play.seen));
    for (const int step : {300103, 300303, 300503, 300602, 300702, 300802, 300902, 301002, 301102, 301202})
        EXPECT_TRUE(std::ranges::count(play.seen, step)) << step;

    // After a restart nothing may show, since the guides already seen have been saved.
    play.restart();
    play.enter();
    EXPECT_EQ(shownStep(), 0);
}

}  // namespace tutorial_test
