/*
 * Tests what greets a player on entering the game: a chain of notices and, later, reminders of the
 * time played. The greeting runs when setFirstInGameFlag(true) precedes tryNoticeFirstInGame(),
 * and it uses the flag up. The notices come one after the other, so the tests close each window to
 * let the next one appear. Reminders are driven by moving the clock and the frames of the client
 * together.
 */
#include "doors/entry.h"

#include "core/localization.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "host/clock.h"
#include "state/ActivityData.h"
#include "state/AllianceMode.h"
#include "tests/play/in_game.h"

namespace gameStateManager_test {

TEST(Entry, GreetsThePlayerOnce) {
    Play play;
    g_sceneManager->setScene(sceneMode::game);
    g_gameStateManager->tryNoticeFirstInGame();
    EXPECT_EQ(g_saveCache->number("first_time_save"), 0);
    g_gameStateManager->setFirstInGameFlag(true);
    g_gameStateManager->tryNoticeFirstInGame();
    EXPECT_EQ(g_saveCache->number("first_time_save"), host::clock::seconds());
    // Putting the saved time back to 0 makes a second greeting visible, since it would write the
    // time again.
    g_saveCache->set("first_time_save", 0);
    g_gameStateManager->tryNoticeFirstInGame();  // another map
    EXPECT_EQ(g_saveCache->number("first_time_save"), 0);
}

TEST(Entry, ShowsOneWindowAfterTheOther) {
    InCity play;
    // A window is open already, and the greeting must wait for it instead of opening a second one
    // on top.
    openWindow<BaseLayer>();
    g_gameStateManager->setFirstInGameFlag(true);
    g_gameStateManager->tryNoticeFirstInGame();
    bool thanked = false;
    for (int closed = 0; closed < 6 && !thanked; ++closed) {
        play.wait(1);
        EXPECT_LE(g_sceneManager->root(SceneManager::ui)->children().size(), 1u);
        thanked = play.sees(g_tr("rmbChargeTips"));  // the last notice
        // Notices can be windows or message boxes, so both layers are emptied to let the next one
        // come. Six rounds are the limit in case the last notice never appears.
        g_sceneManager->clearAllNodeForUI();
        g_sceneManager->clearAllNodeForMsgBox();
    }
    EXPECT_TRUE(thanked);
}

// Whether one of the notices asks to sign up for the guild war.
bool askedToSignUp(Play& play) {
    // The flag is set again for each call because the greeting before has used it up.
    g_gameStateManager->setFirstInGameFlag(true);
    g_gameStateManager->tryNoticeFirstInGame();
    for (int greeting = 0; greeting < 6; ++greeting) {
        play.wait(0.6);
        // The 7 is the round that the test for managers puts into the server's answer.
        const bool asked = play.sees(g_tr("directAssign", {{"val", 7}}));
        g_sceneManager->clearAllNodeForUI();
        g_sceneManager->clearAllNodeForMsgBox();
        if (asked) return true;
    }
    return false;
}

TEST(Entry, AsksManagersToSignUpForAWarThatIsOpen) {
    struct Case {
        const char* what;
        standin::Json record;
        int flag;
        bool asks;
    };
    // The question needs an open sign-up, an alliance that hasn't signed up and a flag of 1. Each
    // further case breaks one of these conditions, and in the last one the alliance's own record
    // overrules the flag.
    const Case cases[] = {
        {"sign-up runs", {{"round_status", 0}, {"guild_status", 0}}, 1, true},
        {"signed up", {{"round_status", 0}, {"guild_status", 1}}, 1, false},
        {"fought already", {{"round_status", 3}, {"guild_status", 0}}, 1, false},
        {"closed", {{"round_status", 0}, {"guild_status", 0}}, 0, false},
        {"closed, says the alliance's record",
         {{"round_status", 0}, {"guild_status", 0}, {"first_king_status", 0}},
         1,
         false},
    };
    InCity play;
    ASSERT_TRUE(g_AllianceMode->isAllianceManager());
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        play.server.answers["cross/basicinfo"] = [&c](standin::Call& call) {
            call.data = {{"first_king_status", c.flag}, {"current_guild_info", c.record}};
            call.data["current_guild_info"]["current_round_id"] = 7;
        };
        // The client must have this case's answer before the greeting decides which notices to
        // show.
        g_activityData->crossBasicInfo.RequestData();
        EXPECT_EQ(askedToSignUp(play), c.asks);
    }
}

TEST(Entry, RemindsOfHoursPlayed) {
    Play play;
    g_gameStateManager->initAntiAddictionNotice();
    // The jump stops 2 seconds short and the 3 seconds of play then cross the mark in ordinary
    // frames. The clock and the client's frame get the same time, so that both ways of counting
    // agree. A reminder is closed, or the next call would still see it.
    const auto after = [&](double hours) {
        host::clock::advance(hours * 3600 - 2);
        play.client().frame(hours * 3600 - 2);
        play.wait(3);
        const bool told = play.sees("连续游戏");
        if (told) play.tap("btn_ok");
        return told;
    };
    g_gameStateManager->initAntiAddictionNotice();  // another entry doesn't restart the count
    // Counted from the start, the checks fall at 1, 2, 4, 6, 8 and 10 hours, and the reminder
    // comes at 2, 4 and 8.
    EXPECT_FALSE(after(1));
    EXPECT_TRUE(after(1));
    EXPECT_TRUE(after(2));
    EXPECT_FALSE(after(2));
    EXPECT_TRUE(after(2));
    EXPECT_FALSE(after(2));
}

}  // namespace gameStateManager_test
