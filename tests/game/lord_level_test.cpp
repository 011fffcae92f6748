/*
 * Raises the lord's level and checks the window that celebrates it: what it shows, when a tap
 * closes it and that it opens once for each rise. The level rises in two ways: a finished task
 * brings experience through the server, or `give` puts a Player record straight into the game's
 * state. `Newcomer` prepares the task and the experience that the lord starts with.
 */
#include "core/localization.h"
#include "doors/lord.h"
#include "game/guide/guideHelper.h"
#include "kit/DropItemView.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace lord_level_test {

// A newcomer whose first task, worth 100 experience, waits for its reward.
struct Newcomer : Play {
    // The server's record is changed before GetData and the scene fetch it; later changes would
    // not be on the screen when the test begins.
    explicit Newcomer(int experience) : Play(aNewPlayer()) {
        standin::Player& player = server.players.begin()->second;
        player["Player"]["current_exp"] = experience;
        player["PlayerMission"][0]["status"] = TaskStatusType::COMPLETE;
        g_TaskMode->GetData();
        g_sceneManager->setScene(sceneMode::game);
        wait(0.5);
    }
    // Gives the first child of a named part. The cast to a reference throws when the child has
    // another type, so a wrong part can't pass unnoticed.
    template <class Look>
    const Look& on(const char* part) const {
        return dynamic_cast<const Look&>(*find(part)->children().at(0));
    }
};

TEST(LordLevel, IsCelebratedWithAllThatItBrings) {
    // The task adds 100, which makes 1550 and leads from level 1 to level 3.
    Newcomer play(1450);  // two levels at once
    EXPECT_FALSE(MasterLevelUpView::getViewIsOpen());
    const long long gems = g_PlayerMode->getDiamonds();
    play.tap("Image_12").wait(0.6);
    ASSERT_TRUE(MasterLevelUpView::getViewIsOpen());
    EXPECT_TRUE(g_sceneManager->root(SceneManager::ui)->children().back()->find("zhugong_GradePromotion"))
        << "the task's rewards cover it";
    const stage::Node& effects = *g_sceneManager->root(SceneManager::sceneEffect);
    EXPECT_FALSE(effects.visible()) << "coins fly across it";
    EXPECT_FALSE(play.shows("Panel_award"));
    play.tapAt({640, 360}).wait(1.5);
    ASSERT_TRUE(MasterLevelUpView::getViewIsOpen()) << "tapped before all was seen";

    EXPECT_EQ(play.on<Label>("Layer2").text(), "3");
    EXPECT_EQ(play.on<Label>("Layer19").text(), "+1,000");
    EXPECT_EQ(play.on<Label>("Layer20").text(), "+6");
    EXPECT_EQ(play.on<DropItemView>("Layer5").getCount(), 30);  // the gems of the new level alone
    EXPECT_TRUE(play.shows("Layer32"));
    EXPECT_FALSE(play.shows("Layer33"));
    // Both levels are paid, 20 for the second and 30 for the third, though the window shows the 30
    // alone. The 20 are told in Panel_award once the window has closed.
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems + 20 + 30);

    play.wait(3).tapAt({640, 360});
    EXPECT_FALSE(MasterLevelUpView::getViewIsOpen());
    EXPECT_TRUE(effects.visible());
    ASSERT_TRUE(play.wait(0.3).shows("Panel_award"));
    const stage::Node& told = *play.find("Panel_award")->children().front();
    EXPECT_EQ(dynamic_cast<const DropItemView&>(*told.children().front()).getCount(), 20) << "of the level between";
    EXPECT_TRUE(play.wait(2).shows("Panel_award")) << "the task's rewards were under it";
    EXPECT_TRUE(play.shows("Image_Ranking_0")) << "activities open with the third level";
    g_PlayerMode->RequestData();
    EXPECT_FALSE(MasterLevelUpView::getViewIsOpen()) << "once for each rise";
}

TEST(LordLevel, IsCelebratedOnceWhenAnOlderAnswerComesLate) {
    Newcomer play(0);
    const auto be = [id = g_PlayerMode->held()->id](int level) { give("Player", {{"id", id}, {"level", level}}); };
    be(2);
    play.wait(6).tapAt({640, 360});
    ASSERT_FALSE(MasterLevelUpView::getViewIsOpen());
    // Falling back to level 1 and returning to 2 is no new rise: the highest level already
    // celebrated counts, not the one held just before.
    be(1);
    be(2);
    EXPECT_FALSE(MasterLevelUpView::getViewIsOpen());
    be(3);
    EXPECT_TRUE(MasterLevelUpView::getViewIsOpen());
}

TEST(LordLevel, LetsTheTutorialFinishShowingANewButton) {
    Newcomer play(0);
    bool shown = false;
    guideHelper::playIconOpenEffect({play.find("Image_12")}, [&shown] { shown = true; });
    give("Player", {{"id", g_PlayerMode->held()->id}, {"level", 2}});
    play.wait(4);
    EXPECT_TRUE(MasterLevelUpView::getViewIsOpen());
    EXPECT_TRUE(shown);
}

TEST(LordLevel, ShowsNoLossAndNoGiftsThatTheTablesLack) {
    Newcomer play(0);
    // The level lies far beyond the tables, so no gift can be found, and the power falls to 1. The
    // loss is shown as +0.
    give("Player", {{"id", g_PlayerMode->held()->id}, {"level", 2'000'000'000}, {"power", 1}});
    play.wait(2);
    EXPECT_EQ(play.on<Label>("Layer19").text(), "+0");
    EXPECT_FALSE(play.shows("Layer5"));
    g_sceneManager->setScene(sceneMode::login);
    EXPECT_FALSE(MasterLevelUpView::getViewIsOpen());
}

}  // namespace lord_level_test
