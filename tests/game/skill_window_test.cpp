/*
 * Opens the window of the lord's active skills and taps the first skill's button in different
 * situations. Each test prepares one learnt skill, or none, and then counts the requests that
 * reach the server, so a tap that should be turned down is told apart from one that was carried
 * out. Texts and effects on the screen show in which state the window believes the skill to be.
 * The waits drive both the answers and the cooldown.
 */
#include "core/localization.h"
#include "doors/frame.h"
#include "doors/lord.h"
#include "host/clock.h"
#include "standin/marches.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace skill_window_test {

// Sent as talent ids. In the tests below the first brings in food, the second calls armies back
// and the third fills up the move points.
enum { tax = 203301, recall = 305501, rest = 306301 };

// The lord has learnt that skill alone.
struct WithSkill : Play {
    // Everything is prepared before the game starts, and the window opens only after the game
    // scene has had time to appear. A skill of 0 stands for none learnt and leaves the list empty.
    explicit WithSkill(int skill, std::function<void(standin::Player&)> change = {})
        : Play(aGrownPlayer([=](standin::Player& player) {
              player["PlayerMasterSkill"] = standin::Json::array();
              if (skill)
                  player["PlayerMasterSkill"].push_back(
                      {{"talent_id", skill}, {"enable", 1}, {"effect_time", 0}, {"next_time", 0}});
              // Runs last, so that a test can still change the skill record just added, for
              // example its cooldown.
              if (change) change(player);
          })) {
        g_sceneManager->setScene(sceneMode::game);
        wait(0.2);
        mianSkillView::createLayer();
        wait(0.5);
    }
    int used() const { return server.count("Player/talentUse"); }
};

TEST(ActiveSkills, AreLearntBeforeTheyAreUsed) {
    WithSkill play(0);
    EXPECT_TRUE(play.sees(g_tr("noGetSkill")));
    play.tap("Button_1").wait(0.2);
    EXPECT_EQ(play.used(), 0);
    EXPECT_FALSE(play.shows("ListView_2"));  // the talents open in its place
}

TEST(ActiveSkills, CoolDownAfterUse) {
    // The first tap fills the points and starts the cooldown. The second must be answered by the
    // client alone, so the count stays at 1.
    WithSkill play(rest);
    play.tap("Button_1").wait(0.2);
    EXPECT_EQ(play.used(), 1);
    EXPECT_EQ(g_PlayerMode->getMove().points, g_PlayerMode->getLimitMove());
    EXPECT_TRUE(play.sees(g_tr("CDtime")));
    play.tap("Button_1").wait(0.2);
    EXPECT_EQ(play.used(), 1);
    EXPECT_TRUE(play.sees(g_tr("CDing")));
}

TEST(ActiveSkills, AreReadyAgainWhileOneLooks) {
    WithSkill play(rest, [](standin::Player& player) {
        // The effect lasts 2 seconds and the cooldown 5. After the first wait of 3 the effect is
        // over but the cooldown isn't; after the second, more than 6 seconds have passed and both
        // are.
        player["PlayerMasterSkill"][0]["next_time"] = host::clock::seconds() + 5;
        player["PlayerMasterSkill"][0]["effect_time"] = host::clock::seconds() + 2;
    });
    EXPECT_TRUE(play.sees(g_tr("CDduration")));
    EXPECT_TRUE(play.shows("Effect_ZhuDongJiNengXuanWo"));
    play.wait(3);
    EXPECT_FALSE(play.shows("Effect_ZhuDongJiNengXuanWo"));
    EXPECT_TRUE(play.sees(g_tr("CDtime")));
    play.wait(3);
    EXPECT_FALSE(play.sees(g_tr("CDtime")));
}

TEST(ActiveSkills, AreNotWasted) {
    {
        // With 1000 points there is nothing to fill up, so the client explains that and keeps the
        // skill. The braces end this game before the next one starts.
        WithSkill play(rest, [](standin::Player& player) { player["Player"]["move"] = 1000; });
        play.tap("Button_1").wait(0.2);
        EXPECT_TRUE(play.sees(g_tr("noNeedAddMove")));
        EXPECT_EQ(play.used(), 0);
    }
    WithSkill play(recall, [](standin::Player& player) {
        for (auto& army : player["PlayerArmy"]) army["status"] = 0;
    });
    play.tap("Button_1").wait(0.2);
    EXPECT_TRUE(play.sees(g_tr("noOutArmy")));
    EXPECT_EQ(play.used(), 0);
    // A successful recall moves to the world map, as the next test shows. Staying at home confirms
    // that nothing was begun.
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::home);
}

TEST(ActiveSkills, CallTheArmiesBack) {
    WithSkill play(
        recall, [](standin::Player& player) { sendOut(player, 501, 301, 700, 650, 0, host::clock::seconds() - 10); });
    play.tap("Button_1").wait(13);
    EXPECT_EQ(play.used(), 1);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world);
    EXPECT_FALSE(play.shows("ListView_2"));
    EXPECT_TRUE(play.sees(g_tr("queue_destext_back")));
}

TEST(ActiveSkills, StayReadyWhenAllArmiesReturnAnyway) {
    WithSkill play(recall, [](standin::Player& player) {
        const auto now = static_cast<std::int64_t>(host::clock::seconds());
        // Other marches are removed, so that the only army outside is the one already on its way
        // home.
        player.hidden.erase("marches");
        turnBack(player, sendOut(player, 501, 301, 700, 650, 0, now - 60), now);
    });
    play.tap("Button_1").wait(13);
    EXPECT_EQ(play.used(), 1);
    // The request does go out, but a recall without effect must not start the cooldown on the
    // server: next_time keeps its 0.
    EXPECT_EQ(play.player()["PlayerMasterSkill"][0]["next_time"], 0);
}

TEST(ActiveSkills, BringInTheTax) {
    WithSkill play(tax);
    const long long before = g_PlayerMode->GetData()->food;
    play.tap("Button_1").wait(0.2);
    EXPECT_GT(g_PlayerMode->GetData()->food, before);
    EXPECT_FALSE(play.shows("ListView_2"));
}

}  // namespace skill_window_test
